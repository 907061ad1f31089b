// The train boss. It never steers and attacks once: along its rails, or by jumping off them. The big horn sends it
// home. The sources are AITrainController.cpp (its life), -Attacks and -Impact.
#pragma once

#include "game/foundation/kinds/KillReason.h"
#include "game/world/enemies/AIEnemyController.h"

namespace engine {
class Animator;
class SplineContainer;
class Tween;
} // namespace engine

namespace game {

class CameraShakeEffect;
class PlayerCar;
class SplineFollower;

class AITrainController final : public AIEnemyController {
    DESCRIBED(AITrainController)

    float DesiredSpeedKmh() const;
    Vec3 FacingDirection() const override;
    void SetFollowerSplines(Ref<SplineContainer> spline, int splineIndex, float normalizedPos, int direction,
                            float speedInKMH);
    Ref<SplineFollower> GetNearestChassis(const Vec3& worldPoint) const;
    Vec3 GetImpactVelocity() const;
    // Degrees from the locomotive's nose to the truck, seen from above; to the right is positive.
    float ComputeAttitudeTowardsCar(const PlayerCar& car) const;

    bool CanStartAttack() const;
    void TriggerFlightAttack();
    void TriggerOnRailsAttack();
    bool IsAttackActive() const { return m_IsAttackingOnRails || m_OffsetForFlight; }
    bool IsAttackingOrJustAttacked() const;
    void PlayOnRailsAttack() const {}
    void PlayOffRailsAttack() const {}

    void HandlePlayerImpact(const Collision& collision) const;
    // Ends the run if the train has thrown the truck high and fast.
    void TryKillPlayerFromAttackTrigger();

    void DestroyGracefully(bool immediate) override;
    void OnFirstFrame() override;
    void OnDestroy() override;

    std::vector<Ref<SplineFollower>> ChassisSplineFollowers; // the locomotive first
    bool EnableFlight = true;                                // whether it attacks at all
    float FlightMaxSplineOffset = 2, FlightJumpHeight = 1.5f;
    float FlightSpeedModifier = 1.5f, AttackOnRailsSpeedModifier = 1.5f;
    float JumpUpDuration = 0.4f, JumpDownDuration = 1;
    WiredEvent<> OnOffRailsAttackStarted, OnOffRailsAttackEnded, OnRailsAttackStarted, OnAttackEnded;
    WiredEvent<> OnTrainScared, OnScaredEscape, OnDestruction;

    bool EnableImpactImpulse = true;
    float ImpactForceMultiplier = 1;
    float ImpactUpwardBoost = 3; // m/s
    float ImpactMinTrainSpeedKmh = 5;

    LayerMask KillTriggerGroundMask = LayerMask::Of(Layer::Default, Layer::Ground, Layer::HidesTruck, Layer::Obstacles);
    float KillTriggerMinHeightAboveGround = 2, KillTriggerGroundProbeDistance = 100;
    float KillTriggerMinSpeedPlusAccel = 15; // m/s
    float KillTriggerPostAttackWindow = 1;   // s
    KillReason KillTriggerReason = KillReason::Zombietruck;

private:
    Ref<SplineFollower> Locomotive() const;
    void OnFrame() override;
    bool IsAtEndOfRails() const;
    void Scare();
    void SetSpeed(float kmh);
    void Animate(std::string_view trigger) const;
    Routine KeepShaking();
    void StopShaking();
    Routine Die();

    void FollowAttack(const PlayerCar& truck);
    Tween& Jump(const Vec3& landing, const Vec3& turn);
    void JumpBack();
    bool IsRockAhead() const;
    void TrackPlayerKinematics(const PlayerCar& car);

    Ref<Animator> m_Animator;
    Ref<Object> m_LocomotiveAnimTransform;
    Vec3 m_FlightLocoAnimRotation{-7, 0, 2};
    float m_DeathAnimationDuration = 2;
    Ref<CameraShakeEffect> m_SpawnShakeEffect;

    std::optional<Vec3> m_OffsetForFlight; // from the take-off until it is back on its rails
    Vec3 m_AngleForFlight{0}, m_MaxAngleForFlight{0}, m_LocomotiveAngle{0};
    Ref<Tween> m_JumpSeq, m_OffsetForScaredReturn;
    RoutineHandle m_SpawnShakeRoutine;
    bool m_AlreadyAttacked = false, m_IsAttackingOnRails = false, m_WasScared = false, m_IsDying = false;

    float m_PlayerSpeedLastFrame = 0, m_PlayerAcceleration = 0;
    float m_LastAttackActiveTime = -k_Infinity;
    bool m_KillProcedureStarted = false;
};

} // namespace game
