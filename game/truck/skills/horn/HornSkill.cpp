/*
 * Follows the horn button each frame, announcing the press and the end of its effect when the
 * state changes, and sounds the horn for as long as it is held. Both fitting and frame work give
 * way to the modded horn.
 */
#include "game/truck/skills/horn/HornSkill.h"

#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/skills/horn/InputManagement.h"
#include "game/vehicle/sound/skills/HornComponent.h"

namespace game {

DESCRIBE(HornSkill) {
    BASE(HornSkillBase);
}

void HornSkill::SetActiveInSetup(bool isActiveInSetup, Ref<SkillSetting> setting, Ref<Object> skillInstance) {
    constexpr float k_Volume = 0.1f;
    // Returns before the base call, so a horn fitted earlier can stay marked as active; that is
    // why OnFrame asks again.
    if (IsModdedHornFitted())
        return;
    BaseSkill::SetActiveInSetup(isActiveInSetup, setting, skillInstance);
    if (isActiveInSetup)
        LendClips(setting, k_Volume);
}

void HornSkill::OnFrame() {
    if (!m_IsActiveInSetup || IsModdedHornFitted())
        return;
    if (const bool pressed = InputManagement::IsHornActive(); std::exchange(m_HornIsPressed, pressed) != pressed) {
        if (pressed)
            AnnouncePress();
        else
            InvokeOnSkillEffectFinished();
    }
    if (HornComponent* horn = Horn(); horn && PlayerCar::ActiveSetup()->Configuration.SkillsSetup.Horn)
        Sound(*horn);
    else
        isHoldingInput = false;
}

void HornSkill::Sound(HornComponent& horn) {
    const bool wasHolding = std::exchange(isHoldingInput, m_HornIsPressed);
    if (isHoldingInput) {
        if (!wasHolding)
            horn.PlayHorn();
        // Moved on in every held frame, so the horn sounds for m_MinDuration after the last of
        // them, 0.1 s by default.
        m_TimeToStop = Clock::UnscaledTime() + m_MinDuration;
    } else if (Clock::UnscaledTime() >= m_TimeToStop) {
        horn.StopHorn();
    }
}

} // namespace game
