// Makes the truck cling to the ground for the length of the effect. The truck does the clinging; this says how hard.
#pragma once

#include "game/truck/driving/IStickyTiresEffect.h"
#include "game/truck/skills/BaseSkill.h"

namespace engine {
class Tween;
}

namespace game {

class PlayerCar;
class StickyCargoSkill;

class StickyTiresSkill final : public BaseSkill, public IStickyTiresEffect {
    DESCRIBED(StickyTiresSkill)

    StickyTiresSkill() : BaseSkill(SkillType::StickyTires) {}

    bool SkillUsed(Ref<SkillSetting> skillSetting) override;

    float EffectFactor() const override { return m_EffectFactor; }
    // Follows the count and not the factor, so it is already false while the factor is still
    // ramping down.
    bool IsEffectActive() const override { return m_ActiveCount > 0; }
    // True while the skill is fitted, even if no effect is running.
    bool IsEquipped() const override { return IsActiveInSetup(); }
    // Without any setting, this and the getters below return what changes nothing: 0 for damping
    // and stiffness, 1 for the scales.
    float SkyhookDamping() const override { return EffectValue(&SkillSetting::SkyhookDamping, 0); }
    float ReachTravelScale() const override { return EffectValue(&SkillSetting::ReachTravelScale, 1); }
    float ReachExtensionSpeedScale() const override { return EffectValue(&SkillSetting::ReachExtensionSpeedScale, 1); }
    float ReachPullStiffness() const override { return EffectValue(&SkillSetting::ReachPullStiffness, 0); }
    float SteerAngleScale() const override { return EffectValue(&SkillSetting::SteerAngleScale, 1); }

    void OnFirstFrame() override;
    void OnDestroy() override;

private:
    // Takes a pointer to the member, so that the getters share one choice of setting: the last
    // used, or else the current one.
    float EffectValue(float SkillSetting::* value, float withoutSetting) const;
    void StartStickyTires();
    void EndStickyTires();
    void RampTo(float target, float fullRampTime);

    Ref<StickyCargoSkill> m_StickyCargo;
    float m_DefaultRampInTime = 0.4f, m_DefaultRampOutTime = 0.6f; // s for the whole way

    int m_ActiveCount = 0; // effects may overlap
    // Moved by m_RampTween in physics steps, between 0 and 1.
    float m_EffectFactor = 0;
    Ref<Tween> m_RampTween;
    // Kept after the effect ends, so that the values do not change during the ramp down.
    Ref<SkillSetting> m_LastUsedSetting;
    Ref<PlayerCar> m_Car;
};

} // namespace game
