// Slows every enemy truck while it is fitted.
#pragma once

#include "game/truck/skills/BaseSkill.h"

namespace game {

class SlowerBossSkill final : public BaseSkill {
    DESCRIBED(SlowerBossSkill)

    SlowerBossSkill() : BaseSkill(SkillType::SlowerBoss) {}

    void SetActiveInSetup(bool isActiveInSetup, Ref<SkillSetting> setting, Ref<Object> skillInstance) override;
    bool SkillUsed(Ref<SkillSetting>) override { return false; }

    static inline PerRun<float> EnemySpeedMultiplier = 1;
};

} // namespace game
