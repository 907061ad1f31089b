/*
 * Measures its distance to the fitted detector each frame, reports it as a proximity and asks for
 * a beep when its own timer is due. The detector decides whether that beep is heard.
 */
#include "game/truck/skills/signals/DetectorEmitter.h"

#include "engine/scene/Validation.h"
#include "game/truck/skills/signals/DetectorEmissionType.h"
#include "game/truck/skills/signals/DetectorSkill.h"

namespace game {

DESCRIBE(DetectorEmitter) {
    BASE(Component);
    FIELD(CloseRange);
    FIELD(FarRange);
    FIELD(EmissionType);
    STATE(proximity);
}

void DetectorEmitter::OnFrame() {
    if (!s_CurrentReceiver)
        return;
    m_TimeSinceLastBeep += Clock::FrameTime();
    const float distance = Distance(GetObject().Position(), s_CurrentReceiver->GetObject().Position());
    if (distance > FarRange)
        return Unregister();

    // Stored before the report, because the receiver compares the emitters' stored values.
    proximity = InverseLerp(CloseRange, FarRange, distance);
    s_CurrentReceiver->ReportProximity(*this, proximity);
    m_RegisteredProximity = true;
    // By default 5.5 m gives a proximity of 0.5 and a beep every 1.625 s. The timer starts at 1000
    // s, so the first beep comes at once.
    if (m_TimeSinceLastBeep > Lerp(EmissionType->CloseBeepTime, EmissionType->FarBeepTime, proximity)) {
        s_CurrentReceiver->ShowDetection(*this);
        m_TimeSinceLastBeep = 0;
    }
}

void DetectorEmitter::Unregister() {
    constexpr float k_OutOfRange = 10000;
    // The flag is cleared as it is read, so leaving the range is reported once and not in every
    // frame.
    if (s_CurrentReceiver && std::exchange(m_RegisteredProximity, false))
        s_CurrentReceiver->ReportProximity(*this, k_OutOfRange);
}

void DetectorEmitter::Validate(Validation& validation) {
    if (!EmissionType)
        validation.Error("the emitter \"{}\" has no emission type", Name());
}

} // namespace game
