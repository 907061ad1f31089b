/*
 * Connects the turning wheel with the objects that show it. AdoptVisuals runs once and records how
 * the non-rotating visual sits relative to the tyre; PlaceVisuals then applies these offsets to
 * the pose that the suspension gives.
 */
#include "game/vehicle/wheel/Wheel.h"

namespace game {

namespace {

void PlaceRelativeTo(const Object& frame, Object& object, const Vec3& position, const Quat& rotation) {
    // The non-rotating visual may hang under another object, whose local frame is not the
    // controller's, so it is placed through the world.
    if (object.Parent() == &frame)
        object.SetLocalPose(position, rotation);
    else
        object.SetPose(frame.PointToWorld(position), frame.Rotation() * rotation);
}

} // namespace

DESCRIBE(Wheel) {
    FIELD(mass);
    FIELD(radius);
    FIELD(width);
    FIELD(visual);
    FIELD(nonRotatingVisual);
    STATE(inertia);
    STATE(angularVelocity);
}

void Wheel::AdoptVisuals(Object& controller, float springMaxLength) {
    if (!visual) {
        visual = Object::Create(controller.Name() + "_emptyVisual", &controller);
        visual->SetLocalPosition(-0.5f * springMaxLength * k_Up);
    }
    visual->SetParent(&controller, KeepPose::World);

    // Only the height is kept, which puts the wheel straight below the controller.
    localPosition = visual->LocalPosition().y * k_Up;
    worldPosition = controller.PointToWorld(localPosition);
    right = visual->Right();
    up = visual->Up();
    forward = visual->Forward();
    if (nonRotatingVisual) {
        nonRotatingVisualPositionOffset =
            Inverse(visual->Rotation()) * (nonRotatingVisual->Position() - visual->Position());
        // Position is kept relative to the tyre, but rotation relative to the controller, because
        // PlaceVisuals multiplies it by a rotation in the controller's frame.
        nonRotatingVisualRotationOffset = Inverse(controller.Rotation()) * nonRotatingVisual->Rotation();
    }
}

void Wheel::PlaceVisuals(Object& controller, const Vec3& position, const Quat& upright) const {
    // The spin stands on the right, so it turns the tyre about its own axle before camber and
    // steering tilt that axle.
    if (Object* tyre = visual.Get())
        PlaceRelativeTo(controller, *tyre, position, upright * glm::angleAxis(axleAngle * k_DegreesToRadians, k_Right));
    if (Object* follower = nonRotatingVisual.Get())
        PlaceRelativeTo(controller, *follower, position + upright * nonRotatingVisualPositionOffset,
                        upright * nonRotatingVisualRotationOffset);
}

} // namespace game
