/*
 * Turns the train's hits on the player's truck into an impulse, and starts the kill procedure when
 * an attack has thrown the truck high and fast enough. The train's speed comes from the
 * DesiredSpeedKmh of its chassis and not from its physics bodies. The kill test reads the
 * acceleration that TrackPlayerKinematics stored last, so it depends on that method being called
 * regularly.
 */
#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"
#include "engine/physics/PhysicsQuery.h"
#include "engine/physics/RigidBody.h"
#include "game/session/CommonObjectReferences.h"
#include "game/truck/PlayerCar.h"
#include "game/vehicle/VehicleController.h"
#include "game/world/enemies/train/AITrainController.h"
#include "game/world/splines/SplineFollower.h"

namespace game {

namespace {

// A chassis already faces the way that its Direction says, so only a speed below 0 turns this round.
Vec3 VelocityOf(const SplineFollower& chassis) {
    return chassis.GetObject().Forward() * (chassis.DesiredSpeedKmh / k_KmhPerMetrePerSecond);
}

} // namespace

Vec3 AITrainController::GetImpactVelocity() const {
    return Locomotive() ? VelocityOf(*Locomotive()) : Vec3(0);
}

Ref<SplineFollower> AITrainController::GetNearestChassis(const Vec3& worldPoint) const {
    // An empty slot counts as infinitely far, so it wins only if no chassis is left, and the
    // result is then null.
    const auto nearest = std::ranges::min_element(ChassisSplineFollowers, {}, [&](const Ref<SplineFollower>& chassis) {
        return chassis ? Distance(chassis->GetObject().Position(), worldPoint) : k_Infinity;
    });
    return nearest == ChassisSplineFollowers.end() ? nullptr : *nearest;
}

void AITrainController::HandlePlayerImpact(const Collision& collision) const {
    constexpr float k_GlancingShare = 0.4f;
    const Ref<PlayerCar> player = PlayerCar::ActiveInstance();
    // The contacts must not be empty, since the first of them is read below.
    if (!EnableImpactImpulse || m_IsDying || !player || !collision.body || collision.body != player->CarRigidbody ||
        collision.Contacts().empty())
        return;
    const Vec3 point = collision.Contacts().front().point;
    const RigidBody* own = collision.ownCollider->Body();
    const Ref<SplineFollower> chassis = GetNearestChassis(point);
    // The absolute value lets a train that runs backwards hit as hard.
    if (!own || !chassis || std::abs(chassis->DesiredSpeedKmh) < ImpactMinTrainSpeedKmh)
        return;

    RigidBody& truck = *collision.body;
    const Vec3 velocity = VelocityOf(*chassis), along = Normalized(ProjectOnPlane(velocity, k_Up));
    const Vec3 toCenter = ProjectOnPlane(truck.WorldCenterOfMass() - point, k_Up);
    // A contact straight above or below the center of mass gives no sideways direction, so the
    // train's own way is taken.
    const Vec3 away = LengthSquared(toCenter) > 0.0001f ? Normalized(toCenter) : along;
    // The truck gets the train's share of the joint mass: 9000 kg against 1000 kg at 20 m/s gives
    // 18 m/s with a multiplier of 1.
    const float speed = ImpactForceMultiplier * Length(velocity) * own->Mass() / (own->Mass() + truck.Mass());
    const Vec3 kick = Normalized(away + along) * speed + k_Up * ImpactUpwardBoost;
    // A truck pushed straight ahead takes the whole kick, one pushed off at a right angle 0.4 of
    // it. Multiplying by its mass makes an impulse of the change in speed.
    truck.AddForceAtPoint(kick * (Lerp(k_GlancingShare, 1, Dot(along, away)) * truck.Mass()), point,
                          ForceKind::Impulse);
}

void AITrainController::TrackPlayerKinematics(const PlayerCar& car) {
    const float speed = Length(car.CarRigidbody->Velocity());
    // With no frame time the division is impossible, so the last acceleration stands.
    if (Clock::FrameTime() > 0)
        m_PlayerAcceleration = (speed - m_PlayerSpeedLastFrame) / Clock::FrameTime();
    m_PlayerSpeedLastFrame = speed;
}

void AITrainController::TryKillPlayerFromAttackTrigger() {
    const Ref<PlayerCar> player = PlayerCar::ActiveInstance();
    if (m_IsDying || m_KillProcedureStarted || !player || !IsAttackingOrJustAttacked() ||
        player->GetVehicleController()->IsGrounded())
        return;
    const RigidBody& truck = *player->CarRigidbody;
    const auto ground = PhysicsQuery::Ray(truck.WorldCenterOfMass(), -k_Up, KillTriggerGroundProbeDistance,
                                          {.layers = KillTriggerGroundMask});
    // A ray that finds no ground counts as high enough. Braking is not held against the truck: 20
    // m/s at -15 m/s² counts as 20, at +15 as 35.
    if ((ground && ground->distance < KillTriggerMinHeightAboveGround) ||
        Length(truck.Velocity()) + std::max(m_PlayerAcceleration, 0.0f) <= KillTriggerMinSpeedPlusAccel)
        return;
    m_KillProcedureStarted = true;
    if (const auto references = CommonObjectReferences::ActiveInstance())
        references->StartKillProcedure(KillTriggerReason);
}

} // namespace game
