/*
 * Simulates one wheel of a vehicle, step by step. The ground is probed first, the spring and
 * damper turn the contact into a load, the wheel is placed, and the speeds at the contact feed the
 * tyre model, whose forces go to the vehicle and in reverse to a movable ground. These stages
 * share the hit, the grounded flag and the load, so their order matters: MoveSpring may still
 * clear the flag that ProbeGround set. OnFirstFrame completes the setup, and until then Step does
 * nothing.
 */
#include "game/vehicle/wheel/WheelController.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Validation.h"
#include "game/vehicle/wheel/FrictionPreset.h"
#include "game/vehicle/wheel/StandardGroundDetection.h"
#include "game/vehicle/wheel/WheelControllerManager.h"

namespace game {

// Carries the body, the impulse in N s and the world point at which it was applied.
PerRun<Event<RigidBody&, Vec3, Vec3>> WheelController::BottomOutImpulseApplied;

namespace {

constexpr float k_Tiny = 1e-6f;
constexpr float k_BumpStopDepth = 0.12f; // m

// The mass that an impulse at a point feels along a direction, since part of it only turns the body.
float EffectiveMass(const RigidBody& body, const Vec3& point, const Vec3& direction) {
    // How strongly an impulse of 1 turns the body, brought into the axes in which the inertia
    // tensor is diagonal.
    const Vec3 lever =
        Inverse(body.Rotation() * body.InertiaRotation()) * Cross(point - body.WorldCenterOfMass(), direction);
    const Vec3 inertia = body.InertiaTensor();
    // With a mass of 1000 and a lever of 1 about an axis of inertia 1000, this becomes 0.001 +
    // 0.001, and the point feels like 500 kg. An axis with inertia 0 adds nothing and is not
    // divided by.
    float inverseMass = 1 / body.Mass();
    for (int axis = 0; axis < 3; ++axis)
        if (inertia[axis] > 0)
            inverseMass += Square(lever[axis]) / inertia[axis];
    return 1 / inverseMass;
}

// Most of these angles are 0 most of the time, and sines are the dearest part of placing a wheel.
Quat Turn(float degrees, const Vec3& axis) {
    return degrees == 0 ? Quat(1, 0, 0, 0) : glm::angleAxis(degrees * k_DegreesToRadians, axis);
}

} // namespace

DESCRIBE(WheelController) {
    BASE(WheelInterface);
    FIELD(wheel);
    FIELD(spring);
    FIELD(damper);
    FIELD(forwardFriction);
    FIELD(sideFriction);
    FIELD(activeFrictionPreset);
    FIELD(targetRigidbody);
    FIELD(layerMask);
    FIELD(meshColliderLayer);
    FIELD(loadRating);
    FIELD(rollingResistanceTorque);
    FIELD(frictionCircleStrength);
    FIELD(frictionCircleShape);
    FIELD(forceApplicationPointDistance);
    FIELD(antiSquat);
    FIELD(suspensionExtensionSpeedCoeff);
    FIELD(otherBodyForceScale);
    FIELD(otherBodyMaxAcceleration);
    FIELD(ApplyFrictionInFlight);
    FIELD(camber);
    FIELD(visualPositionOffset);
    FIELD(VisualMaxSpringLength);
    FIELD(damageMaxWobbleAngle);
    FIELD_AS("forcedTerrainIndex", _forcedTerrainIndex);
    STATE(s_BottomOutCount);
}

void WheelController::Step() {
    RigidBody* body = targetRigidbody.Get();
    if (!_initialized || !body || !IsActiveAndEnabled())
        return;
    // The step length, the radius and the inertia are all divided by later on, so none of them may
    // be 0.
    _dt = std::max(Clock::StepLength(), k_Tiny);
    wheel.radius = std::max(wheel.radius, k_Tiny);
    wheel.inertia = std::max(wheel.inertia, k_Tiny);
    // Has to be taken before Roll changes the spin, since ApplyChassisTorque works from the
    // difference.
    wheel.prevAngularVelocity = wheel.angularVelocity;
    // Catches a size that was written to the fields without the setters.
    if (!_colliders.HasSize(wheel.radius, wheel.width))
        UpdatePhysicalProperties();

    ProbeGround();
    UpdateSuspension(*body);
    PlaceWheel();
    MeasureContact(*body);
    UpdateFriction(*body);
    ApplyChassisTorque(*body);
    PushGroundBody();
}

void WheelController::UpdateHitPointNow() {
    _hold.Release(); // or it would pull towards the old place
    if (_initialized)
        ProbeGround();
}

void WheelController::ProbeGround() {
    _anchor = WheelAnchor(GetObject());
    const bool isSprung = spring.maxLength > 0;
    // With a spring of 0.35 m and a radius of 0.35 m the sweep starts 0.385 m above the anchor and
    // is 1.12 m long. It ends 0.735 m below, which is 1.1 radii past full extension. Starting high
    // finds ground that already reaches into the tyre.
    const WheelSweep sweep{.anchor = _anchor,
                           .origin = _anchor.position + _anchor.Up() * ((isSprung ? 1.1f : 0.1f) * wheel.radius),
                           .distance = isSprung ? spring.maxLength + 2.2f * wheel.radius : 0.12f * wheel.radius,
                           .radius = wheel.radius,
                           .width = wheel.width,
                           .steerAngle = steerAngle,
                           .layerMask = layerMask,
                           .ownBody = targetRigidbody.Get()};
    _isGrounded = _groundDetection->WheelCast(sweep, wheelHit);
    // After a miss the old local point stands, so it means something only together with the
    // grounded flag.
    if (_isGrounded)
        _hitLocalPoint = _anchor.ToLocal(wheelHit.point);
}

void WheelController::UpdateSuspension(RigidBody& body) {
    // What the spring can't follow is left to the bump stop, and its last forces stand.
    const bool fallsTooFast = spring.maxLength >= 1e-5f && Dot(body.Velocity(), _anchor.Up()) * _dt < -spring.maxLength;
    // The second case is a contact above the wheel's centre, such as a wall or a high kerb, which
    // the spring should not try to climb. The friction stage goes on with the load of the step
    // before.
    if (fallsTooFast || (_isGrounded && _hitLocalPoint.y > wheel.localPosition.y)) {
        _colliders.SetBumpStop(true);
        return;
    }

    MoveSpring();
    bool wasStopped = false;
    if (_isGrounded && spring.maxLength > 0) {
        const float sum = spring.force + damper.force;
        // With 2000 N from the spring and -2500 N from a fast rebound, the load is 2000 N.
        load = sum < 0 ? spring.force : sum; // a tyre can't pull at the ground
        _suspensionForce = wheelHit.normal * load;
        wasStopped = spring.extensionState == Spring::ExtensionState::BottomedOut && CancelBottomOut(body);
        body.AddForceAtPoint(_suspensionForce, _anchor.position);
    } else {
        // A wheel without suspension has no spring to measure its load, so on the ground it counts
        // as fully loaded.
        load = _isGrounded ? loadRating : 0;
        _suspensionForce = Vec3(0);
    }
    // The impulse and the solid bump stop answer the same event, so the collider stays off in a
    // step in which the impulse has done the work.
    _colliders.SetBumpStop(_bottomOutDepth > k_BumpStopDepth && !wasStopped);
}

void WheelController::MoveSpring() {
    // The wheel rises at once, but drops only so fast.
    float height = wheel.localPosition.y - spring.maxLength * suspensionExtensionSpeedCoeff * _dt;
    // The height is that of the wheel's centre over the anchor, negative while it hangs below.
    // Ground that lies lower than the wheel can drop in this step doesn't hold it yet.
    if (_isGrounded)
        height = std::max(height, CenterHeightOn(_hitLocalPoint, wheel.radius) + _bumps.height);
    // Above 0 the spring has no travel left, and this is how far the ground pushes beyond it.
    _bottomOutDepth = std::max(height, 0.0f);

    spring.MoveTo(-height, _dt);
    // The sweep reaches further than the spring, so it also finds ground that the tyre does not
    // touch. Without this, a wheel in the air would still get grip.
    if (spring.extensionState == Spring::ExtensionState::OverExtended)
        _isGrounded = false;
    // Both forces read what MoveTo has just set, the length and the compression velocity.
    spring.force = _isGrounded ? spring.ForceNow() : 0;
    damper.force = _isGrounded ? damper.ForceAt(spring.compressionVelocity) : 0;
}

// Takes the speed towards the ground out of the body with one impulse. Returns whether it did,
// which decides about the bump stop.
bool WheelController::CancelBottomOut(RigidBody& body) const {
    const Vec3& normal = wheelHit.normal;
    const float alignment = Dot(normal, _anchor.Up());
    Vec3 velocity = body.PointVelocity(_anchor.position);
    // On a moving ground the relative speed counts, or a rising platform would not be noticed.
    if (const RigidBody* ground = wheelHit.collider->Body())
        velocity -= ground->PointVelocity(wheelHit.point);
    const float inward = -Dot(normal, velocity);
    // 0.95 allows about 18 degrees between the ground's normal and the suspension axis. A body
    // that already moves away needs no impulse.
    if (alignment < 0.95f || inward <= 0)
        return false;

    // All of the fall is stopped, but little of the run into a ramp, which would throw the vehicle.
    const float fall = -Dot(velocity, _anchor.Up()) * alignment;
    // In a plain fall at 5 m/s both speeds are 5, and all 5 are cancelled. If 2 of 6 m/s come from
    // the fall and 4 from driving into a ramp, 2 + 1.5 = 3.5 are. The outer bound keeps the body
    // from being thrown back.
    const float change = std::min(std::max(0.0f, fall) + Clamp(inward - fall, 0, 1.5f), inward);
    const Vec3 impulse = normal * (change * EffectiveMass(body, _anchor.position, normal));
    body.AddForceAtPoint(impulse, _anchor.position, ForceKind::Impulse);
    ++s_BottomOutCount;
    BottomOutImpulseApplied.Raise(body, impulse, _anchor.position);
    return true;
}

void WheelController::PlaceWheel() {
    wheel.localPosition.y = -spring.length;
    wheel.worldPosition = _anchor.position - _anchor.Up() * spring.length;
    // Uses the spin from the end of the last step, as Roll comes later.
    wheel.axleAngle += wheel.angularVelocity * k_RadiansToDegrees * _dt;
    // Whole turns are dropped, 725 degrees becoming 5, because a growing float would lose
    // precision and make the tyre judder.
    wheel.axleAngle -= 360 * std::trunc(wheel.axleAngle / 360);

    // The sign depends on the side of the vehicle, so that one camber value leans both wheels of
    // an axle as mirror images.
    const Quat tilt = Turn(GetObject().LocalPosition().x < 0 ? camber : -camber, k_Forward);
    const Quat halfYaw = Turn(0.5f * (steerAngle + _damage * damageMaxWobbleAngle), k_Up);
    const Quat halfSteered = halfYaw * tilt;
    // Two half turns about the same axis make the full one: 30 degrees of steering are 15 here and
    // 15 in halfSteered. The colliders get by with the latter, and no second sine is needed.
    const Quat upright = halfYaw * halfSteered;
    // The columns of the matrix are the tyre's own axes in the world.
    const Mat3 axes = glm::mat3_cast(_anchor.rotation * upright);
    wheel.right = axes[0];
    wheel.up = axes[1];
    wheel.forward = axes[2];

    // A negative maximum means no limit. It shortens what is shown and where the colliders sit,
    // while forces and worldPosition keep the real length.
    const float shownLength =
        VisualMaxSpringLength < 0 ? spring.length : std::min(spring.length, VisualMaxSpringLength);
    wheel.PlaceVisuals(GetObject(), (visualPositionOffset - shownLength) * k_Up, upright);
    // Steered only half way, the colliders stick out less.
    _colliders.Place(-shownLength * k_Up, halfSteered);
}

void WheelController::MeasureContact(const RigidBody& body) {
    // Cleared in the air, so that PushGroundBody doesn't push a body that the wheel has left.
    _contact.groundBody = _isGrounded ? wheelHit.collider->Body() : nullptr;
    if (!_isGrounded) {
        forwardFriction.speed = sideFriction.speed = 0;
        return;
    }
    // At right angles to both the axle and the ground's normal, so this lies in the ground's plane
    // even on a slope or with camber.
    _contact.forward = Normalized(Cross(wheel.right, wheelHit.normal));
    _contact.sideways = Cross(wheelHit.normal, _contact.forward);
    _contact.surfaceVelocity = _contact.groundBody ? _contact.groundBody->PointVelocity(wheelHit.point) : Vec3(0);
    // Both velocities are taken at the same point, so a wheel parked on a moving platform has a
    // speed of 0.
    const Vec3 velocity = body.PointVelocity(wheelHit.point) - _contact.surfaceVelocity;
    forwardFriction.speed = Dot(velocity, _contact.forward);
    sideFriction.speed = Dot(velocity, _contact.sideways);
}

void WheelController::UpdateFriction(RigidBody& body) {
    const float combinedLoad = _wheelControllerManager->combinedLoad;
    // The wheel's share of the vehicle's weight. With 3000 of 12000 N it is 0.25, and of a 1500 kg
    // body it carries 375 kg. Without any load the wheel answers for the whole body.
    loadContribution = combinedLoad == 0 ? 1 : load / combinedLoad;
    TyreModel tyre({.dt = _dt,
                    .radius = wheel.radius,
                    .inertia = wheel.inertia,
                    .motorTorque = motorTorque,
                    .brakeTorque = brakeTorque,
                    .rollingResistanceTorque = rollingResistanceTorque,
                    .load = load,
                    .loadRating = loadRating,
                    .carriedMass = body.Mass() * loadContribution,
                    .isGrounded = _isGrounded},
                   *activeFrictionPreset, forwardFriction, sideFriction);

    counterTorque = tyre.Roll(wheel.angularVelocity);
    // A tyre on its side or upside down gets 0 and therefore no cornering force.
    tyre.Corner(std::max(0.0f, Dot(wheel.up, wheelHit.normal)));
    if (tyre.StandsStill()) {
        // The lowest point of the wheel is pinned, not the hit, which can jump between parts of
        // uneven ground.
        const Vec3 foot = wheel.worldPosition - _anchor.Up() * wheel.radius;
        const Vec3 way = _hold.WayBack(foot, _contact.surfaceVelocity * _dt);
        tyre.PullBack(Dot(way, _contact.forward), Dot(way, _contact.sideways));
    } else {
        // Any real movement drops the pin, so the next stop holds the tyre where it then stands.
        _hold.Release();
    }
    tyre.Limit(frictionCircleStrength, frictionCircleShape);

    _frictionForce = Vec3(0);
    if (_isGrounded || ApplyFrictionInFlight) {
        _frictionForce = _contact.sideways * sideFriction.force + _contact.forward * forwardFriction.force;
        // Raising the point shortens the lever to a centre of mass above it, so the body rolls and
        // pitches less. A distance of 0.8 and a spring of 0.35 m lift it by 0.28 m.
        const float lift = forceApplicationPointDistance * spring.maxLength;
        body.AddForceAtPoint(_frictionForce, wheelHit.point + _anchor.Up() * lift);
    }
    if (Object* indicator = SpinningDirection.Get())
        indicator->SetLocalRotation(Turn(wheel.angularVelocity <= -0.1f ? 180 : 0, k_Up));
}

void WheelController::ApplyChassisTorque(RigidBody& body) const {
    const float squat = forwardFriction.force * wheel.radius * antiSquat;
    // Whatever spins the wheel up turns the body the other way. From 10 to 12 rad/s with an
    // inertia of 1.225 in 0.02 s this is -122.5 N m.
    const float spinReaction = (wheel.prevAngularVelocity - wheel.angularVelocity) * wheel.inertia / _dt;
    body.AddTorque(wheel.right * (squat + spinReaction));
}

void WheelController::PushGroundBody() const {
    RigidBody* ground = _contact.groundBody;
    if (!ground)
        return;
    // The ground gets the counterpart of what the vehicle got from suspension and friction.
    Vec3 force = -(_frictionForce + _suspensionForce) * otherBodyForceScale;
    // The limit grows with the ground's mass, so light objects are not flung away: 10 kg at a
    // maximum of 50 m/s² take at most 500 N. At 0 or below there is no limit.
    if (otherBodyMaxAcceleration > 0)
        force = ClampLength(force, ground->Mass() * otherBodyMaxAcceleration);
    ground->AddForceAtPoint(force, wheelHit.point);
}

void WheelController::SetMass(float mass) {
    wheel.mass = NotNegative(mass);
    UpdatePhysicalProperties();
}

void WheelController::SetRadius(float radius) {
    wheel.radius = radius;
    UpdatePhysicalProperties();
}

void WheelController::SetWidth(float width) {
    wheel.width = width;
    UpdatePhysicalProperties();
}

void WheelController::SetVirtualBumpSurface(float amplitude, float frequency, float duration) {
    _bumps.SetSurface({amplitude, frequency, duration});
}

void WheelController::UpdatePhysicalProperties() {
    // A solid cylinder: 0.5 * 20 * 0.35² = 1.225 with the default wheel. This replaces the whole
    // inertia, including what a drivetrain has added.
    wheel.inertia = 0.5f * wheel.mass * Square(wheel.radius);
    _colliders.Resize(wheel.radius, wheel.width);
}

void WheelController::OnCreate() {
    if (!targetRigidbody)
        targetRigidbody = GetObject().FindInParents<RigidBody>();
    UpdatePhysicalProperties(); // the drivetrain reads the inertia before this wheel's first frame
}

void WheelController::OnEnable() {
    JoinManager();
}

void WheelController::OnFirstFrame() {
    if (!targetRigidbody)
        targetRigidbody = GetObject().FindInParents<RigidBody>();
    // A second try, since OnEnable may have run before a body was found to carry the manager.
    JoinManager();
    if (!activeFrictionPreset)
        activeFrictionPreset = Assets::Load<FrictionPreset>("DefaultFrictionPreset");
    // A curve without keys is replaced by the default straight line from 0 to full force.
    if (spring.forceCurve.keys.empty())
        spring.forceCurve = Spring().forceCurve;
    // A detection that is already on the object takes precedence over the standard one.
    _groundDetection = Get<GroundDetectionBase>();
    if (!_groundDetection)
        _groundDetection = GetObject().Add<StandardGroundDetection>();

    wheel.AdoptVisuals(GetObject(), spring.maxLength);
    // Starts the spring where the visual hangs, 0.175 m down for example, so that the first step
    // doesn't see a large sudden movement.
    if (spring.maxLength > 0)
        spring.length = -wheel.localPosition.y;
    // Must come before UpdatePhysicalProperties, whose Resize does nothing while there are no
    // colliders.
    _colliders.Create(GetObject(), meshColliderLayer);
    _colliders.Place(wheel.localPosition, Quat(1, 0, 0, 0));
    UpdatePhysicalProperties();
    _initialized = true;
}

void WheelController::OnPhysicsStep() {
    if (Physics::Mode() == PhysicsMode::Scripted || !targetRigidbody)
        return;
    if (_autoSimulate)
        Step();
    // Advances even if Step is left to another caller. It comes after Step, which therefore used
    // the height of the step before.
    _bumps.Advance(Length(targetRigidbody->Velocity()), Clock::StepLength());
}

void WheelController::OnDisable() {
    // Otherwise a wheel that is moved while disabled would be pulled back on its return.
    _hold.Release();
    if (_wheelControllerManager)
        _wheelControllerManager->Deregister(*this);
}

void WheelController::JoinManager() {
    // Looks above the wheel before it adds one to the body, so the wheels below one body come to
    // share a manager, whose combined load UpdateFriction needs.
    if (!_wheelControllerManager)
        _wheelControllerManager = GetObject().FindInParents<WheelControllerManager>();
    if (!_wheelControllerManager && targetRigidbody)
        _wheelControllerManager = targetRigidbody->GetObject().Add<WheelControllerManager>();
    if (_wheelControllerManager)
        _wheelControllerManager->Register(*this);
}

void WheelController::Validate(Validation& validation) {
    // Inactive parents count too, so a vehicle that is switched off is not reported.
    if (!targetRigidbody && !GetObject().FindInParents<RigidBody>(Search::IncludeInactive))
        validation.Error("The wheel has no RigidBody above it.");
    if (wheel.mass <= 0 || wheel.radius <= 0)
        validation.Error("The wheel lacks its mass or its radius.");
    // Radius and width are used as metres without regard to scale, so a scaled object would look
    // different from what is simulated.
    if (!Near(GetObject().Scale(), Vec3(1)))
        validation.Error("The wheel is scaled; give its size as radius and width.");
}

} // namespace game
