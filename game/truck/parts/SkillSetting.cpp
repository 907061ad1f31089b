/*
 * Describes skill parts, the winch's values and named lists of skills, and checks each skill part
 * for two authoring mistakes: a cooldown that doesn't fit the way the skill is fired, and a
 * missing button icon. The checks only report errors and change no value.
 */
#include "game/truck/parts/SkillSetting.h"

#include "engine/render/Mesh.h"
#include "engine/scene/Validation.h"
#include "engine/sound/SoundClip.h"

namespace game {

DESCRIBE(WinchSetup) {
    FIELD(PullPower);
    FIELD(PullMultiplierIfStuck);
    FIELD(TorquePower);
    FIELD(TorqueCurve);
    FIELD(MoveIfFacedTargetCurve);
    FIELD(Detector_VisibleRange);
    FIELD(Detector_VisibleAngle);
    FIELD(Detector_MinDistance);
    FIELD(Detector_ObstaclesLayerMask);
    FIELD(Drawer_CollisionFromTopDistance);
    FIELD(Drawer_CollisionRadius);
    FIELD(Drawer_CollisionLayerMask);
    FIELD(Drawer_WinchTargetHeadPrefab);
}

DESCRIBE(SkillSetting) {
    BASE(ScriptableCarObject);
    FIELD(GrantedSkill);
    FIELD(Meshes);
    FIELD(HornStart);
    FIELD(HornLoop);
    FIELD(HornEnd);
    FIELD(CustomClipVolume);
    FIELD(HornRange);
    FIELD(BoostPowerLevel1);
    FIELD(BoostPowerLevel2);
    FIELD(BoostPowerLevel3);
    FIELD(BoostPowerLevel4);
    FIELD(EffectDuration);
    FIELD(SkyhookDamping);
    FIELD(ReachTravelScale);
    FIELD(ReachExtensionSpeedScale);
    FIELD(ReachPullStiffness);
    FIELD(SteerAngleScale);
    FIELD(WinchSetup);
    FIELD(EnemySpeedMultiplier);
    FIELD(BossSpawnChanceMultiplier);
    FIELD(Cooldown);
    FIELD(AddedModifierTags);
    FIELD(AutoEquipOnUnlock);
}

void SkillSetting::Validate(Validation& validation) {
    // A held button fires in every frame. The winch is meant to.
    const bool needsCooldown = IsActiveSkill() && !IsPredefinedSkill() && GrantedSkill != SkillType::Winch;
    // Works in both directions: a missing cooldown is an error where one is needed, and a present
    // one is an error where none is. The default of -1 counts as missing, so an active skill that
    // is neither predefined nor the winch must be given a value above 0.
    if (needsCooldown != HasCooldown())
        validation.Error(needsCooldown ? "{0} is fired by a button, and so needs a Cooldown"
                                       : "{0} has a Cooldown, but SkillType.h doesn't have its kind fired by a button",
                         Name());
    // IconForUI() falls back to m_Icon, so equal results mean that m_IconForUI is unset or is the
    // same sprite. A part with neither icon is reported too.
    if (IconForUI() == Icon())
        validation.Error("{} needs an m_IconForUI, the white drawing on its button", Name());
}

DESCRIBE(CarComponentList) {
    BASE(Asset);
    FIELD(CarComponents);
}

} // namespace game
