// Makes every enemy truck stop charging for the length of the effect.
#pragma once

#include "game/truck/skills/BaseSkill.h"

namespace game {

class DizzyBossSkill final : public BaseSkill {
    DESCRIBED(DizzyBossSkill)

    DizzyBossSkill() : BaseSkill(SkillType::DizzyBoss) {}

    bool SkillUsed(Ref<SkillSetting> skillSetting) override;
};

} // namespace game
