/*
 * Publishes the fitted part's boss spawn multiplier, and goes back to the neutral 1 when it is
 * unfitted or has no setting.
 */
#include "game/truck/skills/boss/RatioBossSkill.h"

namespace game {

DESCRIBE(RatioBossSkill) {
    BASE(BaseSkill);
    STATE(BossSpawnChanceMultiplier);
}

void RatioBossSkill::SetActiveInSetup(bool isActiveInSetup, Ref<SkillSetting> setting, Ref<Object> skillInstance) {
    BaseSkill::SetActiveInSetup(isActiveInSetup, setting, skillInstance);
    // The value is static, so an instance that does not speak for the player must leave it alone.
    if (SpeaksForThePlayer())
        BossSpawnChanceMultiplier = isActiveInSetup && setting ? setting->BossSpawnChanceMultiplier : 1;
}

} // namespace game
