// Makes the boss appear less often while it is fitted.
#pragma once

#include "game/truck/skills/BaseSkill.h"

namespace game {

class RatioBossSkill final : public BaseSkill {
    DESCRIBED(RatioBossSkill)

    RatioBossSkill() : BaseSkill(SkillType::RatioBoss) {}

    void SetActiveInSetup(bool isActiveInSetup, Ref<SkillSetting> setting, Ref<Object> skillInstance) override;
    bool SkillUsed(Ref<SkillSetting>) override { return false; }

    static inline PerRun<float> BossSpawnChanceMultiplier = 1;
};

} // namespace game
