/*
 * Keeps a list of the emitters in range, fed by their own reports, and picks the nearest as the
 * signal. Gaining or losing a signal starts or finishes the skill's effect, and only the chosen
 * emitter's requests become beeps.
 */
#include "game/truck/skills/signals/DetectorSkill.h"

#include "engine/core/Lists.h"
#include "game/truck/skills/signals/DetectorEmissionType.h"
#include "game/truck/skills/signals/DetectorEmitter.h"
#include "game/vehicle/sound/SoundManager.h"

namespace game {

DESCRIBE(DetectorSkill) {
    BASE(BaseSkill);
    OPERATION(DetectorIsWorking);
    OPERATION(HasSignal);
    OPERATION(StrongestSignalIndicator);
}

void DetectorSkill::SetActiveInSetup(bool isActiveInSetup, Ref<SkillSetting> setting, Ref<Object> skillInstance) {
    BaseSkill::SetActiveInSetup(isActiveInSetup, setting, skillInstance);
    DetectorEmitter::s_CurrentReceiver = isActiveInSetup ? this : nullptr;
    if (!isActiveInSetup) {
        m_NonZeroEmitters.clear();
        // Clearing the list alone would keep the old best emitter; choosing again drops it and
        // finishes the effect.
        ChooseBestEmitter();
    }
}

float DetectorSkill::StrongestSignalIndicator() const {
    return m_BestEmitter ? 1 - m_BestEmitter->proximity : 0;
}

void DetectorSkill::ReportProximity(DetectorEmitter& emitter, float proximity) {
    const Ref<DetectorEmitter> reporter = &emitter;
    // The limit sits just under 1, so an emitter right at its far range already counts as gone.
    if (proximity > 0.9999f)
        std::erase(m_NonZeroEmitters, reporter);
    else
        AddOnce(m_NonZeroEmitters, reporter);
    // ChooseBestEmitter reads through every entry, so empty references have to go first.
    std::erase_if(m_NonZeroEmitters, [](const Ref<DetectorEmitter>& listed) { return !listed; });
    ChooseBestEmitter();
}

// Among equals the first one listed wins, then the last.
void DetectorSkill::ChooseBestEmitter() {
    // Proximities of 0.6, 0.3 and 0.3 pick the third, while 0.3, 0.6 and 0.3 keep the first, as
    // only a strictly smaller value replaces it.
    m_BestEmitter = m_NonZeroEmitters.empty() ? nullptr : m_NonZeroEmitters.front();
    for (auto other = m_NonZeroEmitters.rbegin(); other != m_NonZeroEmitters.rend(); ++other)
        if ((*other)->proximity < m_BestEmitter->proximity)
            m_BestEmitter = *other;

    // Passing from one emitter to another is no change here; only going between none and some
    // raises an event.
    if (std::exchange(m_SignalActive, HasSignal()) == HasSignal())
        return;
    if (m_SignalActive)
        InvokeOnSkillEffectStarted();
    else
        InvokeOnSkillEffectFinished();
}

void DetectorSkill::ShowDetection(const DetectorEmitter& emitter) {
    // A request during a running beep is dropped, not queued; the emitter restarts its timer all
    // the same.
    if (!m_IsActiveInSetup || m_BestEmitter.Get() != &emitter || Clock::GameTime() < m_ShowDetectionUntil)
        return;
    m_ShowDetectionUntil = Clock::GameTime() + emitter.EmissionType->BeepDuration;
    if (SoundManager* sounds = CarSounds())
        sounds->metalDetectorComponent.PlayBeep(emitter.proximity);
    // The routine takes the proximity by value, so it can end the beep even if the emitter is gone
    // by then.
    StartRoutine(StopBeepWhenOver(emitter.proximity));
}

Routine DetectorSkill::StopBeepWhenOver(float proximity) {
    while (Clock::GameTime() < m_ShowDetectionUntil)
        co_await EndOfFrame{};
    if (SoundManager* sounds = CarSounds())
        sounds->metalDetectorComponent.StopBeep(proximity);
}

} // namespace game
