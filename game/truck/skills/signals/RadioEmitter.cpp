/*
 * Times its own beeps against the distance to the fitted radio and has the radio play them. Unlike
 * the detector's emitters it reports no proximity, so several senders in range can sound side by
 * side.
 */
#include "game/truck/skills/signals/RadioEmitter.h"

#include "engine/scene/Validation.h"
#include "game/truck/skills/signals/RadioEmissionType.h"
#include "game/truck/skills/signals/RadioSkill.h"

namespace game {

DESCRIBE(RadioEmitter) {
    BASE(Component);
    FIELD(CloseRange);
    FIELD(FarRange);
    FIELD(EmissionType);
}

void RadioEmitter::OnFrame() {
    if (!s_CurrentReceiver)
        return;
    m_TimeSinceLastRadioBeep += Clock::FrameTime();
    const float distance = Distance(GetObject().Position(), s_CurrentReceiver->GetObject().Position());
    if (distance > FarRange)
        return;
    const float proximity = InverseLerp(CloseRange, FarRange, distance);
    // By default 2.8 m gives a proximity of 0.2 and so a beep every 0.8 s.
    if (m_TimeSinceLastRadioBeep > Lerp(EmissionType->CloseBeepTime, EmissionType->FarBeepTime, proximity)) {
        s_CurrentReceiver->PlayBeep(*EmissionType);
        // Restarted whether or not the radio played anything.
        m_TimeSinceLastRadioBeep = 0;
    }
}

void RadioEmitter::Validate(Validation& validation) {
    if (!EmissionType)
        validation.Error("the emitter \"{}\" has no emission type", Name());
}

} // namespace game
