/*
 * A use that the base skill accepts plays the glove sound and sends the enemy trucks found at that
 * moment into a charge cooldown as long as the setting's effect. Without a sound manager the
 * cooldown still applies.
 */
#include "game/truck/skills/boss/DizzyBossSkill.h"

#include "engine/scene/World.h"
#include "game/vehicle/sound/SoundManager.h"
#include "game/world/enemies/truck/AICarController.h"

namespace game {

DESCRIBE(DizzyBossSkill) {
    BASE(BaseSkill);
}

bool DizzyBossSkill::SkillUsed(Ref<SkillSetting> skillSetting) {
    if (!BaseSkill::SkillUsed(skillSetting))
        return false;
    if (SoundManager* sounds = CarSounds())
        sounds->gloveComponent.PlayGlove();
    for (const Ref<AICarController>& enemy : World::FindAll<AICarController>())
        enemy->EnterChargeCooldown(skillSetting->EffectDuration);
    return true;
}

} // namespace game
