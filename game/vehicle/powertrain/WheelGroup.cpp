/*
 * Gathers the wheels that name this axle by index and applies what they share: anti-roll force,
 * solid-axle camber, caster and toe. Initialize needs the vehicle controller set and finds the
 * wheels first, since the geometry is applied to that list. Update then works on a pair, taking
 * the first wheel as left and the second as right. The axle doesn't own its wheels, but each one
 * points back to it.
 */
#include "game/vehicle/powertrain/WheelGroup.h"

#include "engine/physics/RigidBody.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(WheelGroup) {
    FIELD(name);
    FIELD(steerCoefficient);
    FIELD(addAckerman);
    FIELD(brakeCoefficient);
    FIELD(handbrakeCoefficient);
    FIELD(antiRollBarForce);
    FIELD(isSolid);
    FIELD(trackWidth);
    FIELD(applyCasterAngle);
    FIELD(CasterAngle);
    FIELD(applyToeAngle);
    FIELD(ToeAngle);
}

void WheelGroup::Initialize() {
    FindBelongingWheels();
    ApplyGeometryValues();
}

void WheelGroup::Update() {
    // Both effects compare two sides, so an axle with any other number of wheels has neither.
    if (wheels.size() != 2)
        return;
    WheelInterface& left = *wheels[0]->wheelInterface;
    WheelInterface& right = *wheels[1]->wheelInterface;

    if (antiRollBarForce > 0 && left.IsGrounded() && right.IsGrounded())
        ApplyAntiRollBar(left, right);

    if (isSolid && trackWidth != 0) {
        // With the right spring 0.05 m longer and a track of 1.5 m, the axle tilts by about 1.9
        // degrees: the left wheel gets -1.9 and the right 1.9.
        const float camber = std::atan2(right.SpringLength() - left.SpringLength(), trackWidth) * k_RadiansToDegrees;
        left.SetCamber(-camber);
        right.SetCamber(camber);
    }
}

void WheelGroup::ApplyAntiRollBar(const WheelInterface& left, const WheelInterface& right) const {
    // The side with the longer spring is pushed down and the other lifted by the same amount: 0.1
    // m at 5000 N/m gives 500 N each.
    const float force = (left.SpringLength() - right.SpringLength()) * antiRollBarForce;
    left.ParentRigidbody()->AddForceAtPoint(left.GetObject().Up() * -force, left.GetObject().Position());
    right.ParentRigidbody()->AddForceAtPoint(right.GetObject().Up() * force, right.GetObject().Position());
}

void WheelGroup::ApplyGeometryValues() {
    if (!applyCasterAngle && !applyToeAngle)
        return;
    for (const WheelComponent* wheel : wheels) {
        Object& object = wheel->wheelInterface->GetObject();
        Vec3 angles = ToEuler(object.LocalRotation());
        if (applyCasterAngle)
            angles.x = -CasterAngle;
        // Mirrored by the side the wheel sits on, so one toe angle turns both wheels
        // symmetrically. Angles that aren't applied keep their present value.
        if (applyToeAngle)
            angles.y = object.LocalPosition().x < 0 ? ToeAngle : -ToeAngle;
        object.SetLocalRotation(FromEuler(angles));
    }
}

void WheelGroup::FindBelongingWheels() {
    const Powertrain& powertrain = *vc->powertrain;
    // The index is this object's place in the powertrain's vector, so the call is valid only on an
    // element of that vector, not on a copy.
    SetWheels(FindWheelsBelongingToGroup(powertrain.wheels, static_cast<int>(this - powertrain.wheelGroups.data())));
    if (wheels.size() == 2)
        trackWidth = Distance(wheels[0]->wheelInterface->GetObject().Position(),
                              wheels[1]->wheelInterface->GetObject().Position());
}

// Keeps the powertrain's order, in which left comes before right; Update relies on that.
WheelGroup::WheelList WheelGroup::FindWheelsBelongingToGroup(std::span<const std::unique_ptr<WheelComponent>> wheels,
                                                             int thisGroupIndex) {
    WheelList found;
    for (const auto& wheel : wheels)
        if (wheel->wheelGroupSelector.index == thisGroupIndex)
            found.push_back(wheel.get());
    return found;
}

void WheelGroup::AddWheel(WheelComponent& wheel) {
    wheels.push_back(&wheel);
    // Stores this object's address, so the axles must stay where they are in memory once wheels
    // are assigned.
    wheel.wheelGroup = this;
}

// The list is taken by value, so clearing the member can't empty it, even when the caller passes
// this axle's own wheels.
void WheelGroup::SetWheels(WheelList list) {
    wheels.clear();
    for (WheelComponent* wheel : list)
        AddWheel(*wheel);
}

} // namespace game
