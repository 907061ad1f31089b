/*
 * Plays the train's attack and its return. On the rails the train speeds up, and the attack is
 * over when the truck is behind it. In flight, a tween from Jump moves the offset and angles, and
 * FollowAttack copies them to the chassis each frame. After the landing it calls JumpBack once the
 * truck has passed or rock is ahead. m_OffsetForFlight holds a value from take-off to return,
 * which marks the flight as active.
 */
#include "engine/animation/Tween.h"
#include "engine/physics/PhysicsQuery.h"
#include "engine/scene/SplineContainer.h"
#include "game/truck/PlayerCar.h"
#include "game/world/enemies/train/AITrainController.h"
#include "game/world/splines/SplineFollower.h"

namespace game {

bool AITrainController::CanStartAttack() const {
    // EnableFlight bars both attacks, not only the flight. The locomotive is required because the
    // trigger methods dereference it.
    return !m_IsDying && EnableFlight && !m_AlreadyAttacked && !m_WasScared && Locomotive();
}

bool AITrainController::IsAttackingOrJustAttacked() const {
    // The stored time starts at minus infinity, so this is false until an attack has begun.
    return IsAttackActive() || Clock::GameTime() - m_LastAttackActiveTime <= KillTriggerPostAttackWindow;
}

// Needs a locomotive. Both directions are flattened first, so a difference in height doesn't
// change the angle. More than 90 either way means that the truck is behind the nose.
float AITrainController::ComputeAttitudeTowardsCar(const PlayerCar& car) const {
    const Object& locomotive = Locomotive()->GetObject();
    return SignedAngle(ProjectOnPlane(locomotive.Forward(), k_Up),
                       ProjectOnPlane(car.GetObject().Position() - locomotive.Position(), k_Up), k_Up);
}

void AITrainController::TriggerOnRailsAttack() {
    if (!CanStartAttack())
        return;
    m_AlreadyAttacked = m_IsAttackingOnRails = true;
    Animate("AttackingOnRails");
    SetSpeed(DesiredSpeedKmh() * AttackOnRailsSpeedModifier);
    OnRailsAttackStarted.Raise();
}

void AITrainController::TriggerFlightAttack() {
    constexpr float k_TurnGain = 1.5f, k_MostTurn = 30;
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    if (!CanStartAttack() || !truck)
        return;
    m_AlreadyAttacked = true;
    Animate("Attacking");

    const SplineContainer& rails = *Locomotive()->TargetSpline;
    const int index = Locomotive()->SplineContainerIndex;
    const Vec3 prey = truck->GetObject().Position(), beside = rails.Point(rails.NearestT(prey, index), index);
    // A truck 10 degrees to the right gives a turn of 15; one at 25 would give 37.5 and is held to
    // 30.
    m_MaxAngleForFlight = {0, Clamp(k_TurnGain * ComputeAttitudeTowardsCar(*truck), -k_MostTurn, k_MostTurn), 0};
    SetSpeed(DesiredSpeedKmh() * FlightSpeedModifier);
    // The landing is the level offset from the rails to the truck, cut to the limit: a truck 5 m
    // to the side makes the train land 2 m out.
    Jump(ClampLength(ProjectOnPlane(prey - beside, k_Up), FlightMaxSplineOffset), m_MaxAngleForFlight)
        .OnComplete([this] {
            for (const Ref<SplineFollower>& chassis : ChassisSplineFollowers)
                chassis->SampleTerrainHeight = true;
            OnOffRailsAttackEnded.Raise();
        });
    // Raised after Jump has filled m_OffsetForFlight, so listeners already find IsAttackActive
    // true.
    OnOffRailsAttackStarted.Raise();
}

void AITrainController::JumpBack() {
    Animate("ReturningToNormal");
    // Copied, because Jump sets m_OffsetForFlight back to zero.
    const Vec3 offset = *m_OffsetForFlight;
    for (const Ref<SplineFollower>& chassis : ChassisSplineFollowers) {
        // The landed offset moves into the extra one, so the chassis stay put while the animated
        // one runs from zero to its opposite: 2 m plus -2 m ends on the rails.
        chassis->AnimOffsetInWorld = Vec3(0);
        chassis->ExtraOffsetInWorld = offset;
    }
    Jump(-offset, -m_MaxAngleForFlight).OnComplete([this] {
        // Emptied before OnAttackEnded, so listeners find the attack over and FollowAttack stops
        // writing the offsets cleared here.
        m_OffsetForFlight.reset();
        for (const Ref<SplineFollower>& chassis : ChassisSplineFollowers) {
            chassis->AnimOffsetInWorld = chassis->ExtraOffsetInWorld = chassis->ExtraRotationInWorld = Vec3(0);
            chassis->AnimOffsetImpact = 0;
            chassis->SampleTerrainHeight = false;
        }
        OnAttackEnded.Raise();
    });
}

Tween& AITrainController::Jump(const Vec3& landing, const Vec3& turn) {
    const float up = JumpUpDuration, down = JumpDownDuration;
    // The tween writes into the optional's own storage, so the optional must not be emptied while
    // the tween runs.
    Vec3& offset = m_OffsetForFlight.emplace(0);
    m_AngleForFlight = Vec3(0);
    Tween& jump = Tween::Start(*this);
    // With the default times the offset peaks at 0.4 s and reaches the landing at 1.4 s.
    jump.To(offset, k_Up * FlightJumpHeight, up).To(offset, landing, down);
    jump.At(0).To(m_AngleForFlight, turn, 0.75f * up).At(up).To(m_AngleForFlight, Vec3(0), 0.75f * down);
    jump.At(0).To(m_LocomotiveAngle, m_FlightLocoAnimRotation, up / 2).To(m_LocomotiveAngle, Vec3(0), up / 2);
    jump.To(m_LocomotiveAngle, m_FlightLocoAnimRotation * -0.5f, down / 2);
    // The locomotive settles after the landing, until 1.9 s with the default times, so OnComplete
    // comes half a second after touchdown.
    jump.At(up + down).To(m_LocomotiveAngle, Vec3(0), down / 2);
    m_JumpSeq = jump;
    return jump.OnUpdate([this] {
        if (m_LocomotiveAnimTransform)
            m_LocomotiveAnimTransform->SetLocalEuler(m_LocomotiveAngle);
    });
}

void AITrainController::FollowAttack(const PlayerCar& truck) {
    constexpr float k_WagonLag = 0.33f; // of the jump's length
    const bool hasPassed = std::abs(ComputeAttitudeTowardsCar(truck)) > 90;
    if (m_IsAttackingOnRails && hasPassed) {
        Animate("ReturningToNormal");
        m_IsAttackingOnRails = false;
        OnAttackEnded.Raise();
    }
    if (!m_OffsetForFlight)
        return;

    // The locomotive leads by two lags and each chassis behind it has one less: at a progress of
    // 0.2 the first three get 0.86, 0.53 and 0.2.
    float impact = (m_JumpSeq ? m_JumpSeq->Progress() : 1) + 2 * k_WagonLag;
    Vec3 turn = m_AngleForFlight;
    for (const Ref<SplineFollower>& chassis : ChassisSplineFollowers) {
        chassis->AnimOffsetInWorld = *m_OffsetForFlight;
        chassis->AnimOffsetImpact = Clamp01(impact);
        chassis->ExtraRotationInWorld = turn;
        impact -= k_WagonLag;
        // Each chassis turns half as far as the one before it: 20, 10, 5 degrees.
        turn /= 2;
    }
    // m_JumpSeq is empty once a jump is over, so this waits for the landing and can't begin a
    // second return during the first.
    if (!m_JumpSeq && (hasPassed || IsRockAhead()))
        JumpBack();
}

// Where a jump back that begins now would end. In the pass there is no room beside the rails.
bool AITrainController::IsRockAhead() const {
    constexpr float k_HalfWidth = 1.1f, k_Step = 1.5f, k_Reach = 12; // m
    const SplineFollower& engine = *Locomotive();
    const SplineContainer& rails = *engine.TargetSpline;
    const int index = engine.SplineContainerIndex;
    // The way covered until touchdown: 60 km/h for 1.4 s is about 23 m.
    const float way = DesiredSpeedKmh() / k_KmhPerMetrePerSecond * (JumpUpDuration + JumpDownDuration);
    const float end = rails.Advance(engine.CurrentSplinePos, way * engine.Direction, index);
    const Vec3 sky = rails.Point(end, index) + *m_OffsetForFlight + k_Up * k_Reach;
    // The sphere starts 12 m up and sinks 9.4 m, so its underside stops 1.5 m above the landed
    // height. Ground lower than that doesn't count as rock.
    return PhysicsQuery::Sphere(sky, k_HalfWidth, -k_Up, k_Reach - k_HalfWidth - k_Step,
                                {.layers = LayerMask::Of(Layer::Ground)})
        .has_value();
}

} // namespace game
