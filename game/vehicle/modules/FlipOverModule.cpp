/*
 * A routine that runs while the module is enabled checks at intervals whether the vehicle lies
 * still and tilted. If so, and if the player asks or the activation is automatic, it is set
 * upright in one go or by a second routine that turns the body a little in each physics step. That
 * second routine changes the body's damping and constraints, and a guard object in its frame
 * restores them however it ends.
 */
#include "game/vehicle/modules/FlipOverModule.h"

#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"

namespace game {

namespace {

// Gives the body its freedom back, also when the recovery is cut short.
struct BodyAsItWas {
    explicit BodyAsItWas(Ref<RigidBody> body)
        : body(body), constraints(body->Constraints()), damping(body->LinearDamping()) {}
    // The body may be gone by the time the routine's frame is destroyed.
    ~BodyAsItWas() {
        if (!body)
            return;
        body->SetConstraints(constraints);
        body->SetLinearDamping(damping);
    }

    Ref<RigidBody> body;
    Freeze constraints;
    float damping;
};

} // namespace

DESCRIBE(FlipOverModule) {
    BASE(VehicleComponent);
    FIELD(flipOverType);
    FIELD(flipOverActivation);
    FIELD(allowedAngle);
    FIELD(maxDetectionSpeed);
    FIELD(timeout);
    FIELD(instantFlipOverVerticalOffset);
    FIELD(flipOverDuration);
    FIELD(holdsPosition);
    STATE(flippedOver);
    OPERATION(FlipOverInstantly);
}

DESCRIBE(FlipOverModuleWrapper) {
    BASE(Component);
    FIELD(module);
}

bool FlipOverModule::VC_Enable(bool calledByParent) {
    if (!VehicleComponent::VC_Enable(calledByParent))
        return false;
    // A check left from an earlier enabling is stopped first, so that two never run side by side.
    _check.Stop();
    _check = vehicleController->StartRoutine(CheckRepeatedly());
    return true;
}

bool FlipOverModule::VC_Disable(bool calledByParent) {
    if (!VehicleComponent::VC_Disable(calledByParent))
        return false;
    _check.Stop();
    return true;
}

Routine FlipOverModule::CheckRepeatedly() {
    while (true) {
        flippedOver = LiesStill();
        const bool isWanted =
            flipOverActivation == FlipOverActivation::Automatic || vehicleController->input->FlipOver();
        // While _recovery holds a gradual turn, no second one is begun.
        if (flippedOver && isWanted && !_recovery) {
            if (flipOverType == FlipOverType::Gradual) {
                _recovery = vehicleController->StartRoutine(FlipOverGradually());
            } else {
                FlipOverInstantly();
                co_await Seconds{1};
            }
        }
        // The request is cleared after each check, even if the vehicle wasn't lying down, so an
        // old key press can't flip it later.
        vehicleController->input->SetFlipOver(false);
        co_await Seconds{timeout};
    }
}

// One limit serves for both metres and radians a second. The tilt is measured against gravity:
// lying on its side is 90 degrees and exceeds the default 70, standing on a 30 degree slope
// doesn't.
bool FlipOverModule::LiesStill() const {
    const RigidBody& body = *vehicleController->vehicleRigidbody;
    return vehicleController->Speed() < maxDetectionSpeed && Length(body.AngularVelocity()) < maxDetectionSpeed &&
           Angle(body.Rotation() * k_Up, -Physics::Gravity()) > allowedAngle;
}

Quat FlipOverModule::UprightRotation() const {
    const Object& object = vehicleController->GetObject();
    // A nose that points steeply up or down gives hardly any heading. From 0.7, about 44 degrees,
    // the up axis is used instead, whose own y is then at most about 0.71.
    const bool standsOnEnd = std::abs(object.Forward().y) >= 0.7f;
    return LookRotation(standsOnEnd ? object.Up() : object.Forward());
}

void FlipOverModule::FlipOverInstantly() {
    if (!vehicleController)
        return;
    RigidBody& body = *vehicleController->vehicleRigidbody;
    body.TurnTo(UprightRotation());
    // The lift makes room for the wheels, which the turn alone could leave inside the ground.
    body.MoveTo(body.Position() + k_Up * instantFlipOverVerticalOffset);
}

Routine FlipOverModule::FlipOverGradually() {
    constexpr float k_Damping = 50, k_LongestTurn = 20, k_EasingOff = 1;
    const BodyAsItWas before(vehicleController->vehicleRigidbody);
    const Ref<RigidBody> body = before.body;
    const Quat from = body->Rotation(), to = UprightRotation();
    const float duration = flipOverDuration;
    // A duration of zero goes straight to the upright rotation instead of dividing by zero.
    const auto rotationAt = [&](float time) { return Slerp(from, to, duration > 0 ? time / duration : 1); };
    // What touches the truck must feel the turn: else the load is left behind and slips through the bed, and the
    // contacts wind up a spin that isn't seen until it throws the truck.
    const Quat turn = rotationAt(Clock::StepLength()) * Inverse(from);
    // For a small turn, the vector part of the quaternion is the axis times half the angle, hence
    // the factor 2. Turning 90 degrees in 5 s with steps of 0.02 s gives about 0.31 rad/s.
    const Vec3 spin = Vec3(turn.x, turn.y, turn.z) * 2.0f / Clock::StepLength();

    // Whoever is driven into is let go: held as it is, the truck would be carried along, not knocked away.
    auto isDrivenInto = [&body, &spin, place = body->Position(),
                         stride = Length(body->Velocity()) * Clock::StepLength()]() mutable {
        constexpr float k_Furthest = 0.2f, k_Push = 0.02f; // in a step; getting up takes less, and a slide gets slower
        constexpr float k_Blow = 4;                        // rad/s
        // The inner exchange yields the last position and stores the new one; the outer yields the
        // last stride and stores the new one. The function must therefore be called exactly once
        // per physics step.
        const float before = std::exchange(stride, Distance(std::exchange(place, body->Position()), body->Position()));
        // A stride must be both long and suddenly longer. After one of 0.25 m the limit is 0.27 m,
        // so a steady slide doesn't count as a blow; from rest the limit is 0.2 m.
        return stride > std::max(before + k_Push, k_Furthest) ||
               Length(body->AngularVelocity()) > Length(spin) + k_Blow;
    };

    body->SetLinearDamping(k_Damping);
    if (holdsPosition)
        body->SetConstraints(Freeze::PositionX | Freeze::PositionZ);
    for (float time = 0; time <= duration && time < k_LongestTurn; time += Clock::StepLength()) {
        body->TurnTo(rotationAt(time));
        // The last step gets no spin, so the body doesn't go on rolling once it is upright.
        body->SetAngularVelocity(time + Clock::StepLength() <= duration ? spin : Vec3(0));
        co_await NextPhysicsStep{};
        if (isDrivenInto())
            co_return;
    }
    // The body may move sideways again at once, but its damping fades over a second, so it settles
    // rather than shooting off. With no damping before, it is at 25 after half a second.
    body->SetConstraints(before.constraints);
    for (float time = 0; time < k_EasingOff; time += Clock::StepLength()) {
        body->SetLinearDamping(Lerp(k_Damping, before.damping, time / k_EasingOff));
        co_await NextPhysicsStep{};
        if (isDrivenInto())
            co_return;
    }
}

} // namespace game
