// One strong push in the direction that the wheels are steered.
#pragma once

#include "game/truck/skills/BaseSkill.h"

namespace game {

class StickyCargoSkill;

class BoostSkill final : public BaseSkill {
    DESCRIBED(BoostSkill)

    BoostSkill() : BaseSkill(SkillType::Boost) {}

    bool SkillUsed(Ref<SkillSetting> skillSetting) override;

private:
    void Push(float power) const;

    Ref<StickyCargoSkill> m_StickyCargo;
    float m_StickyCargoDuration = 2;        // s
    float m_LowSpeedThreshold = 5;          // m/s from which the push is the plain one
    float m_LowSpeedBoostMultiplier = 1.2f; // at a standstill
};

} // namespace game
