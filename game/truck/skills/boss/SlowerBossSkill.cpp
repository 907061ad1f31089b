/*
 * Publishes the fitted part's enemy speed multiplier, with 1 as the neutral value when it is
 * unfitted or has no setting.
 */
#include "game/truck/skills/boss/SlowerBossSkill.h"

namespace game {

DESCRIBE(SlowerBossSkill) {
    BASE(BaseSkill);
    STATE(EnemySpeedMultiplier);
}

void SlowerBossSkill::SetActiveInSetup(bool isActiveInSetup, Ref<SkillSetting> setting, Ref<Object> skillInstance) {
    BaseSkill::SetActiveInSetup(isActiveInSetup, setting, skillInstance);
    // All instances share this one value, so only one that speaks for the player may write it.
    if (SpeaksForThePlayer())
        EnemySpeedMultiplier = isActiveInSetup && setting ? setting->EnemySpeedMultiplier : 1;
}

} // namespace game
