/*
 * Runs the train boss from its first frame to its destruction. Each frame OnFrame lets the handler
 * update, then looks at the end of the rails, the big horn and the progress of an attack, in that
 * order. The chassis share one desired speed, which Scare turns negative to send the train back.
 * DestroyGracefully sets m_IsDying, which stops this work, and then either ends the train at once
 * or leaves that to Die.
 */
#include "game/world/enemies/train/AITrainController.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SplineContainer.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/camera/CameraShakeEffect.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/truck/skills/boss/SlowerBossSkill.h"
#include "game/world/enemies/BossSpawner.h"
#include "game/world/enemies/train/TrainImpactForwarder.h"
#include "game/world/enemies/train/ZombieTrainAudioController.h"
#include "game/world/splines/SplineFollower.h"

namespace game {

DESCRIBE(AITrainController) {
    BASE(AIEnemyController);
    FIELD(ChassisSplineFollowers);
    FIELD(EnableFlight);
    FIELD(FlightMaxSplineOffset);
    FIELD(FlightSpeedModifier);
    FIELD(AttackOnRailsSpeedModifier);
    FIELD(FlightJumpHeight);
    FIELD(JumpUpDuration);
    FIELD(JumpDownDuration);
    FIELD(OnOffRailsAttackStarted);
    FIELD(OnOffRailsAttackEnded);
    FIELD(OnRailsAttackStarted);
    FIELD(OnAttackEnded);
    FIELD(OnTrainScared);
    FIELD(OnScaredEscape);
    FIELD(OnDestruction);
    FIELD(m_Animator);
    FIELD(m_LocomotiveAnimTransform);
    FIELD(m_FlightLocoAnimRotation);
    FIELD(m_DeathAnimationDuration);
    FIELD(m_SpawnShakeEffect);
    FIELD(EnableImpactImpulse);
    FIELD(ImpactForceMultiplier);
    FIELD(ImpactUpwardBoost);
    FIELD(ImpactMinTrainSpeedKmh);
    FIELD(KillTriggerGroundMask);
    FIELD(KillTriggerMinHeightAboveGround);
    FIELD(KillTriggerMinSpeedPlusAccel);
    FIELD(KillTriggerPostAttackWindow);
    FIELD(KillTriggerGroundProbeDistance);
    FIELD(KillTriggerReason);
    STATE(m_AlreadyAttacked);
    STATE(m_IsAttackingOnRails);
    STATE(m_WasScared);
    STATE(m_IsDying);
    OPERATION(DesiredSpeedKmh);
    OPERATION(IsAttackActive);
    OPERATION(PlayOnRailsAttack);
    OPERATION(PlayOffRailsAttack);
    OPERATION(TryKillPlayerFromAttackTrigger);
}

// Null when there are no chassis; OnFrame and CanStartAttack test for that before work that
// dereferences it.
Ref<SplineFollower> AITrainController::Locomotive() const {
    return ChassisSplineFollowers.empty() ? nullptr : ChassisSplineFollowers.front();
}

float AITrainController::DesiredSpeedKmh() const {
    return Locomotive() ? Locomotive()->DesiredSpeedKmh : 0;
}

// A train with a negative speed runs backwards, so the sign turns the nose's direction round while
// it flees.
Vec3 AITrainController::FacingDirection() const {
    return Locomotive() ? Locomotive()->GetObject().Forward() * Sign(DesiredSpeedKmh()) : GetObject().Forward();
}

void AITrainController::SetSpeed(float kmh) {
    for (const Ref<SplineFollower>& chassis : ChassisSplineFollowers)
        chassis->DesiredSpeedKmh = kmh;
}

void AITrainController::SetFollowerSplines(Ref<SplineContainer> spline, int splineIndex, float normalizedPos,
                                           int direction, float speedInKMH) {
    for (const Ref<SplineFollower>& chassis : ChassisSplineFollowers) {
        chassis->TargetSpline = spline;
        chassis->SplineContainerIndex = splineIndex;
        chassis->CurrentSplinePos = normalizedPos;
        chassis->Direction = float(direction);
    }
    // The skill's factor goes in once, here, and the attacks multiply the reduced speed: 40 km/h
    // with a factor of 0.8 is 32, and 48 with an attack modifier of 1.5.
    SetSpeed(speedInKMH * SlowerBossSkill::EnemySpeedMultiplier);
}

void AITrainController::Animate(std::string_view trigger) const {
    if (m_Animator)
        m_Animator->SetTrigger(trigger);
}

void AITrainController::OnFirstFrame() {
    StartHandler();
    for (const Ref<Collider>& collider : BossRootObject->FindAllInChildren<Collider>()) {
        // Several colliders can belong to one body. Taking the body's object, and testing it for a
        // forwarder, keeps this to one forwarder for each body.
        Object& owner = collider->Body() ? collider->Body()->GetObject() : collider->GetObject();
        if (!collider->IsTrigger() && !owner.Get<TrainImpactForwarder>())
            owner.Add<TrainImpactForwarder>()->Owner = this;
    }
    if (m_SpawnShakeEffect)
        m_SpawnShakeRoutine = StartRoutine(KeepShaking());
}

void AITrainController::OnFrame() {
    if (!m_IsDying)
        UpdateHandler();
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    if (m_IsDying || !truck || !Locomotive())
        return;
    // This comes first, since a train that begins to die here must not be scared or go on
    // attacking in the same frame.
    if (IsAtEndOfRails())
        return DestroyGracefully(false);
    // CanStartAttack refuses a scared train and this refuses one that has attacked, so the horn
    // works only before an attack.
    if (!m_WasScared && !m_AlreadyAttacked && truck->IsBigHornCurrentlyEffective())
        Scare();
    FollowAttack(*truck);
    TrackPlayerKinematics(*truck);
    // Noted after FollowAttack, so it holds the last frame in which an attack was still going on.
    // IsAttackingOrJustAttacked counts from it.
    if (IsAttackActive())
        m_LastAttackActiveTime = Clock::GameTime();
}

// One chassis at its end is enough. Within 0.0001 counts as there: 0.99995 when travelling
// forwards, 0.00005 when travelling back.
bool AITrainController::IsAtEndOfRails() const {
    return std::ranges::any_of(ChassisSplineFollowers, [](const Ref<SplineFollower>& chassis) {
        return chassis->TravelSign() > 0 ? chassis->CurrentSplinePos > 0.9999f : chassis->CurrentSplinePos < 0.0001f;
    });
}

void AITrainController::Scare() {
    constexpr float k_Creep = 0.01f, k_BrakingSeconds = 1, k_TurningMoment = 1.2f;
    Log::Info("Zombie train scared by big horn!");
    OnTrainScared.Raise();
    m_WasScared = true;
    // Read before the braking starts, since the tween overwrites the speed and the turn needs it
    // again.
    const float speed = (Locomotive()->MasterFollower ? Locomotive()->MasterFollower : Locomotive())->DesiredSpeedKmh;
    // From 30 km/h the train slows to 0.01 in one second, creeps until 1.2 s and then flees at
    // -30. Staying just above zero keeps the sign that FacingDirection reads until the turn.
    m_OffsetForScaredReturn =
        Tween::Start(*this)
            .Drive([this, speed](float share) { SetSpeed(Lerp(speed, k_Creep, share)); }, k_BrakingSeconds)
            .At(k_TurningMoment)
            .Call([this, speed] {
                SetSpeed(-speed);
                OnScaredEscape.Raise();
            });
}

Routine AITrainController::KeepShaking() {
    // Each request comes before the last shake begins to fade: 2 s with a fade of 0.5 s gives 1.4
    // s. The floor of 0.1 s keeps a very short effect from leaving the loop without a real wait.
    const float period =
        std::max(0.1f, m_SpawnShakeEffect->EffectDuration - m_SpawnShakeEffect->FadeInOutDuration - 0.1f);
    while (true) {
        if (const Ref<CameraZoom> camera = CameraZoom::ActiveInstance())
            camera->RequestCameraShake(m_SpawnShakeEffect, Locomotive() ? &Locomotive()->GetObject() : &GetObject());
        co_await Seconds{period};
    }
}

void AITrainController::StopShaking() {
    // The routine goes first, or it could ask for the shake again.
    m_SpawnShakeRoutine.Stop();
    if (const Ref<CameraZoom> camera = CameraZoom::ActiveInstance(); camera && m_SpawnShakeEffect)
        camera->StopCameraShake(m_SpawnShakeEffect);
}

void AITrainController::DestroyGracefully(bool immediate) {
    // Only the first call goes through; even an immediate one is ignored once a slow death has
    // begun.
    if (std::exchange(m_IsDying, true))
        return;
    // Set before OnDestruction is raised, so that a fade started in answer to it finds the right
    // setting.
    for (const auto& sounds : BossRootObject->FindAllInChildren<ZombieTrainAudioController>(Search::IncludeInactive))
        sounds->UseRealtimeFade = immediate;
    OnDestruction.Raise();
    BossSpawner::ClearActiveBoss();
    StopShaking();
    // Scare's tween would send the dying train off again and the jump's would go on moving its
    // offsets, so both are killed before the speed is set to zero.
    for (const Ref<Tween>& sequence : {m_JumpSeq, m_OffsetForScaredReturn})
        if (sequence)
            sequence->Kill();
    SetSpeed(0);
    if (immediate)
        AIEnemyController::DestroyGracefully(true);
    else
        StartRoutine(Die());
}

Routine AITrainController::Die() {
    // With its colliders off, the train can't hit anything while the animation plays.
    for (const Ref<Collider>& collider : BossRootObject->FindAllInChildren<Collider>())
        collider->SetEnabled(false);
    if (m_Animator)
        m_Animator->SetBool("Dying", true);
    co_await Seconds{m_DeathAnimationDuration};
    // The base class does the removal, put off until the animation has had its time.
    AIEnemyController::DestroyGracefully(false);
}

void AITrainController::OnDestroy() {
    // One that was dying has stopped its shake, and the next train may have begun its own.
    if (!m_IsDying)
        StopShaking();
    DestroyHandler();
}

} // namespace game
