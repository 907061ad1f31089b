// The driver of the truck boss. It follows the player's trail, backs out of dead ends, charges, and sets the music by
// its distance. The sources are AICarController.cpp (its life and music), -Driving and -Charge.
#pragma once

#include "game/world/enemies/AIEnemyController.h"

namespace engine {
class SoundMixer;
class Tween;
} // namespace engine

namespace game {

class BossSpawner;
class SoundManager;
class VehicleController;

class AICarController final : public AIEnemyController {
    DESCRIBED(AICarController)

    struct SettingsPerEngine {
        DESCRIBED(SettingsPerEngine)
        float DesiredSpeed = 20; // km/h
        float PowerModifier = 1;
    };

    bool InChargingSequence() const { return bool(m_ChargingSeq); }
    bool InCooldown() const { return Clock::GameTime() <= m_ChargingCooldownUntil; }
    float EffectiveDesiredSpeedKMH() const;
    // It brakes, and neither steers nor reverses, for at least that long.
    void EnterChargeCooldown(float duration);
    void ChaseEnd() const;
    void PlayKillzone() const;
    SoundManager& Sounds() const;

    void OnFirstSpawnInScene() override;
    void OnTeleportedSpawn() override;
    void DestroyGracefully(bool immediate) override;
    bool IsDeadlyFogPossible() const override;

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnCollisionEnter(const Collision& collision) override;

    float DesiredSpeedKMH = 20;
    float MinVelocityToReverse = 4; // km/h
    float ReversingTime = 3, ReversingMaxDistance = 10, ReversingCooldown = 3;
    float Oversteering = 1, PowerOnReverse = 1.5f;
    float HelperWaypointMaxDist = 12, HelperWaypointDuration = 3, HelperWaypointReachedDist = 2;
    float DistanceFromPlayerToReposition = 30;
    float MinimumConservedSpeedOnImpact = 4.5f, SpeedReductionFactorOnImpact = 0.25f; // when it breaks through scenery

    bool EnableCharge = true;
    float ChargeDegrees = 15, ChargeMinDist = 5, ChargeMaxDist = 10;
    float ChargeMinSpeed = 4; // m/s
    float ChargeDesiredSpeedMultiplier = 1.25f;
    float ChargeDuration = 4, ChargeBoostDelay = 1, ChargeCooldown = 4;
    float ChargeBoostPower = 4; // m/s²
    float ChargeTurningLimit = 0.5f;
    float ChargeRocketBrake = 0.75f; // the share of its speed that it loses once it is level with the truck
    float ChargeCooldownEnginePower = 0.35f;
    WiredEvent<> OnChargeStarted, OnChargeEnded, OnChargeCooldownEnded;
    bool isCharging = false; // from the end of the wind-up
    bool chargeSuccesfull = false;

    Ref<SoundMixer> fadeoutMixerCopy;
    Ref<BossSpawner> bossSpawner; // takes over its sounds when it goes
    std::vector<std::string> exposedParameters{"CollisionVolume",  "engineVolume",
                                               "engineDistortion", "underwaterLowerFilterFrequency",
                                               "attenuation",      "underwaterUpperFilterFrequency",
                                               "lowPassCuttoff"};
    float closeProximityThreshold = 15, mediumProximityThreshold = 40;
    float farProximityThreshold = 60, veryFarProximityThreshold = 80;

private:
    void OnFrame() override;
    void FollowDistanceWithMusic(float distance);
    Routine FadeInAmbient();

    void SimulateInput();
    void WorkPedals();
    Vec3 ChooseAim();
    void SteerFor(const Vec3& aim);
    void ReverseIfStuck();
    float ComputeEffectiveEnginePower() const;
    bool IsBelowWantedSpeed() const; // and not made to brake

    void ChargeIfInLine(const Vec3& truck);
    void StartCharge();
    void StepCharge();
    void EndCharge();
    void ReportCooldownEnd();
    Routine ComplainIfStopped(float crashKmh);

    std::vector<SettingsPerEngine> m_EngineDependentSettings; // by the level of the player's engine
    float m_ExplosionForceOnCrash = 3;                        // in 100 kN

    Ref<VehicleController> m_VehicleController;
    bool m_IsStandaloneController = true;
    int m_PlayerEngineLevel = -1;
    float m_BasePower = -1;

    Ref<Tween> m_ReversingSequence, m_ChargingSeq;
    bool m_MinVelocityReached = false, m_IsReversing = false;
    std::optional<Vec3> m_HelperWaypoint;
    float m_HelperWaypointDuration = -1;
    bool m_CurrentSightIsClear = false;

    float m_ChargingCooldownUntil = -1000, m_ChargingBrakesUntil = -1000, m_ReversingForbiddenUntil = -1000;
    std::optional<float> m_LastFrameAngleToPlayer;
    bool m_CooldownEndNeedsReporting = false;

    float currentMusicPlaybackDistance = 0; // the threshold of the band chosen last
    bool isFirstSpawn = true;
};

} // namespace game
