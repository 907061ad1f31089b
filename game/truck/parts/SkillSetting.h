// A part that gives the truck a skill. Each kind of skill reads its own few of the values.
#pragma once

#include "engine/maths/Curve.h"
#include "game/foundation/kinds/SkillType.h"
#include "game/truck/parts/ScriptableCarObject.h"

namespace engine {
class Mesh;
class SoundClip;
} // namespace engine

namespace game {

struct WinchSetup {
    DESCRIBED(WinchSetup)
    float PullPower = 3;
    float PullMultiplierIfStuck = 100;
    float TorquePower = 10;
    Curve TorqueCurve, MoveIfFacedTargetCurve;
    float Detector_VisibleRange = 20; // m
    float Detector_VisibleAngle = 45; // degrees
    float Detector_MinDistance = 1;   // m
    std::vector<LayerMask> Detector_ObstaclesLayerMask;
    float Drawer_CollisionFromTopDistance = 10, Drawer_CollisionRadius = 0.5f; // m
    LayerMask Drawer_CollisionLayerMask;
    Ref<Object> Drawer_WinchTargetHeadPrefab;
};

class SkillSetting final : public ScriptableCarObject {
    DESCRIBED(SkillSetting)

    bool IsPredefinedSkill() const { return TraitsOf(GrantedSkill).isPredefined; }
    bool IsMeshBasedSkill() const { return TraitsOf(GrantedSkill).isMeshBased; }
    bool IsActiveSkill() const { return TraitsOf(GrantedSkill).isActive; }
    bool IsToggleSkill() const { return TraitsOf(GrantedSkill).isToggle; }
    bool HasCooldown() const { return Cooldown > 0; }

    bool ShowMeshes() const { return IsMeshBasedSkill(); }
    bool ShowAsset() const override { return true; }

    void Validate(Validation& validation) override;

    SkillType GrantedSkill = SkillType::None;
    std::vector<Ref<Mesh>> Meshes; // for the truck's places of this skill, in their order

    Ref<SoundClip> HornStart, HornLoop, HornEnd;
    float CustomClipVolume = 0.1f;
    float HornRange = 10; // m within which animals and people react

    float BoostPowerLevel1 = 200, BoostPowerLevel2 = 300, BoostPowerLevel3 = 400, BoostPowerLevel4 = 500;
    float EffectDuration = 0; // s

    // Sticky tyres.
    float SkyhookDamping = 4000; // N s/m
    float ReachTravelScale = 2, ReachExtensionSpeedScale = 3;
    float ReachPullStiffness = 15000; // N/m
    float SteerAngleScale = 1;

    game::WinchSetup WinchSetup;
    float EnemySpeedMultiplier = 0.75f;
    float BossSpawnChanceMultiplier = 0.5f;

    float Cooldown = -1;                        // s; 0 or less is none
    std::vector<std::string> AddedModifierTags; // see PlayerCar::IncludesComponentTag
    bool AutoEquipOnUnlock = false;
};

// A named list of skills.
class CarComponentList final : public Asset {
    DESCRIBED(CarComponentList)
    std::vector<Ref<SkillSetting>> CarComponents;
};

} // namespace game
