// The modded horn, on the horn's button and that of its slot. It fades in and out, and when it is charged, a press
// also sounds the big horn.
#pragma once

#include "game/truck/skills/horn/HornSkillBase.h"

namespace game {

class HornModdedSkill final : public HornSkillBase {
    DESCRIBED(HornModdedSkill)

    HornModdedSkill() : HornSkillBase(SkillType::HornModded) {}

    void SetActiveInSetup(bool isActiveInSetup, Ref<SkillSetting> setting, Ref<Object> skillInstance) override;
    // Changes nothing: it tells whether a press would be a charged one.
    bool SkillUsed(Ref<SkillSetting> skillSetting) override;
    bool IsCharged() const { return IsChargedFor(m_CurrentSkillSetting); }

    int ExecutionOrder() const override { return -100; } // before those who listen for the horn
    void OnEnable() override;
    void OnDisable() override;

private:
    bool IsChargedFor(Ref<SkillSetting> setting) const;
    void OnSkillInputDetected(SkillSlot slot, bool isPressed);
    void OnFrame() override;
    void BeginPress();
    void ForgetPress();
    void FadeIn(HornComponent& horn);
    void FadeOut(HornComponent& horn);

    float fadeOutDuration = 0.2f; // s

    float fadeInDelay = 0.08f, fadeInDuration = 0.15f; // s, of the latest press
    float m_FadeInTime = -1, m_FadeOutTimeStop = -1;   // unscaled time
    float fadePercentage = 0;
    bool isFadingOut = false;
    double m_LastChargedUseTime = -k_Infinity; // game time
    bool m_SkillSlotPressed = false;
};

} // namespace game
