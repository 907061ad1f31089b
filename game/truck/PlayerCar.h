// The player's truck: what the game adds to the simulated vehicle beside it, and what the rest of the game reads of it.
//
// The sources are PlayerCar.cpp (its life, controls and frame) and, in driving/, PlayerCarCustomization (the loadout's
// parameters), -Forces (the physics step), -StickyTires and -Teleport.
#pragma once

#include "engine/maths/Curve.h"
#include "game/foundation/kinds/SkillType.h"
#include "game/truck/driving/DirectionAssistant.h"
#include "game/truck/driving/IStickyTiresEffect.h"
#include "game/truck/loadout/CarParametersSetup.h"

#include <map>

namespace engine {
class ParticleSystem;
class RigidBody;
} // namespace engine

namespace game {

class CarBrain;
class PlayerSetup;
class VehicleController;
class WheelComponent;
class WheelInterface;
struct CarSettingsSetup;

class PlayerCar final : public Component {
    DESCRIBED(PlayerCar)

    static Ref<PlayerCar> ActiveInstance() { return s_ActiveInstance; } // never an enemy
    static Ref<VehicleController> ActiveVehicle() {
        return s_ActiveInstance ? s_ActiveInstance->m_VehicleController : nullptr;
    }
    static Ref<PlayerSetup> ActiveSetup() { return s_ActiveInstance ? s_ActiveInstance->m_PlayerSetup : nullptr; }

    Ref<VehicleController> GetVehicleController() const { return m_VehicleController; }
    Ref<PlayerSetup> Setup() const { return m_PlayerSetup; }
    bool PlayerSetupIsNull() const { return !m_PlayerSetup; }
    Ref<Object> CargoControllerTransform() const { return m_CargoControllerTransform; }
    Ref<Object> ShowerRoot() const { return m_ShowerRoot; }
    const std::vector<Ref<ParticleSystem>>& ShowerParticles() const { return m_ShowerParticleSystems; }

    // The loadout. There are no parameters until a configuration has been applied.
    const CarParametersSetup* CarParameters() const { return m_CarParameters ? &*m_CarParameters : nullptr; }
    void RefreshParameters(const CarSettingsSetup& carSettings); // doesn't apply them
    void ApplyCarCustomization();
    float GetBaseSpringMaxForce(const WheelComponent& wheel) const; // N, before the loadout scaled it
    bool IncludesComponentTag(std::string_view tag);                // whether a fitted skill carries it

    // The horn.
    bool HasHornSkill() const; // in the horn slot
    float HornRange() const;   // m
    bool BigHornChargedPressActive() const { return m_BigHornChargedPressActive; }
    void SetBigHornChargedPressActive(bool isActive);
    bool IsBigHornCurrentlyEffective() { return m_BigHornChargedPressActive && IncludesComponentTag("horn.large"); }

    // Holding it still. Forced braking is counted: every hold needs its release.
    bool HandbrakeLocked() const { return m_HandbrakeLocked; }
    bool HandbrakeActive() const;
    void ForceBraking() { ++m_ForcedBrake; }
    void ReleaseForcedBraking() { --m_ForcedBrake; }
    void SetFreezeState(bool isFrozen);

    // Both move the whole rig and give the displacement; see also CarTeleporter. The first keeps engine and lights
    // going; the second is for the start of a scene.
    Vec3 TeleportTo(const Vec3& worldPos, const Quat& worldRot);
    Vec3 RepositionOnSave(const Vec3& worldPos, const Quat& rotation);
    void UpdateWheelCollisionNow();
    Object& Rig() const;

    float IntakeDistanceToWater() const { return m_IntakeDistanceToWater; } // m
    float IntakeNormalizedWaterIndicator() const { return m_IntakeNormalizedWaterIndicator; }
    void SetIntakeDistanceToWater(float intakeDistanceToWater, float intakeNormalizedWaterIndicator);

    float StickyTiresFactor() const; // 0..1
    // The curve on the last 1/travelScale of the compression, led up to in a straight line. It reuses the room of
    // the result's keys, for a ramp builds one in every step.
    static void BuildReachSpringCurve(const Curve& baseCurve, float travelScale, Curve& curve);

    void OnSkillRequested(SkillSlot skillSlot, bool isActive) const;
    void PlayCarBodyFast() const;

    static void ResetStatics() { RunStatic::ResetAllOf<PlayerCar>(); }
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void Validate(Validation& validation) override;

    Ref<RigidBody> CarRigidbody;
    Ref<CarBrain> AutoBrain;
    bool IsEnemy = false;

    // Published every frame.
    float EngineRPM = 0;
    bool EngineIsStarting = false, EngineIsRunning = false;
    float VehicleSpeedms = 0;
    int GearNumber = 0; // below 0 in reverse
    bool BrakeLightsActive = false, FrontLightsActive = false, HornActive = false;

    // Written by skills.
    Ref<IStickyTiresEffect> StickyTiresEffect;
    bool IsModdedHornPressActive = false;

    static inline PerRun<bool, PlayerCar> UseFlyingStart = false;            // the scene was entered through a gate
    static inline PerRun<float, PlayerCar> LastBigHornUseTime = -k_Infinity; // game time
    static inline PerRun<bool, PlayerCar> SkillInputSuppressed = false;      // the horn too
    // True while the button belongs to an interaction.
    static inline PerRun<Delegate<bool()>, PlayerCar> PrimarySkillSuppressor;

private:
    // A wheel as it was authored.
    struct WheelReachBase {
        float ExtensionSpeedCoeff;
        float ForceApplicationPointDistance;
        Curve SpringCurve;
    };

    void Initialization();
    void OnCarConfigurationUpdated(const CarSettingsSetup& configuration);
    void OnAverageStuckValueChanged(float averageStuckValue);
    void OnDrivingAssistChanged(bool isEnabled);
    void ModifyControllerInput();

    void OnFrame() override;
    void PublishState();
    void RequestSkills();
    void SqueakUnderBraking();

    void CustomizeWheel(const WheelComponent& wheel);
    void FadePowerWithSpeed();
    void UpdateCarComponents();
    float LoadoutSpringLength(const WheelInterface& wheel) const;

    void OnPhysicsStep() override;
    void LimitMudDeceleration();
    void LevelInTheAir();
    void SwaySuspension();

    void ApplyStickyTiresReach();
    void ApplyStickyTiresSteering();
    void ApplyStickyTiresSkyhook(float factor);

    Ref<Object> m_CargoControllerTransform, m_ShowerRoot;
    DirectionAssistant m_DirectionAssistant;
    float m_HeavyBrakingAngle = 0.1f;        // rad/s about the world's x axis, above which braking squeaks
    float m_SuspensionSwayCooldown = 0.125f; // s
    float m_SuspensionSwayStrength = 1200;   // N m s
    float m_AirborneFlattenStrength = 0.5f;
    float m_AirborneFlattenMinSpeed = 3, m_AirborneFlattenFullSpeed = 5; // m/s over the ground

    static inline Ref<PlayerCar> s_ActiveInstance;
    Ref<VehicleController> m_VehicleController;
    Ref<PlayerSetup> m_PlayerSetup;
    std::vector<Ref<ParticleSystem>> m_ShowerParticleSystems;
    bool m_IsInitialized = false;

    std::optional<CarParametersSetup> m_CarParameters;
    std::map<const WheelComponent*, float> m_WheelToInitialSpringForce;
    std::map<const WheelComponent*, WheelReachBase> m_WheelToReachBase;
    float m_AppliedReachFactor = 0;
    std::vector<std::string> m_CarTags;
    bool m_ComponentUpdateRequired = true;

    int m_ForcedBrake = 0;
    bool m_HandbrakeLocked = false, m_IsSqueaking = false, m_BigHornChargedPressActive = false;
    bool m_PrimarySkillHeldForInteraction = false, m_PrimarySkillSuppressedLastFrame = false;
    float m_IntakeDistanceToWater = 20, m_IntakeNormalizedWaterIndicator = 0;
    float m_PrevMudForwardSpeed = 0, m_SuspensionSwayTimeLeft = 0;
};

} // namespace game
