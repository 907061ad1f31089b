// The turning part of a wheel: its size and spin, and the objects that show it.
#pragma once

#include "game/Game.h"

namespace game {

struct Wheel {
    DESCRIBED(Wheel)

    // Hangs the visual below the controller's object; makes an empty one where there is none.
    void AdoptVisuals(Object& controller, float springMaxLength);
    // In the controller's frame. `upright` is the tyre's rotation without its spin.
    void PlaceVisuals(Object& controller, const Vec3& position, const Quat& upright) const;

    float mass = 20;               // kg
    float radius = 0.35f;          // m
    float width = 0.25f;           // m
    Ref<Object> visual;            // must carry no collider
    Ref<Object> nonRotatingVisual; // optional, such as a brake calliper

    float inertia = 1.225f;                               // kg m²; a drivetrain adds its own in every step
    float angularVelocity = 0, prevAngularVelocity = 0;   // rad/s
    float axleAngle = 0;                                  // degrees
    Vec3 localPosition{}, worldPosition{};                // of the centre
    Vec3 right = k_Right, up = k_Up, forward = k_Forward; // world; they follow steering and camber
    Vec3 nonRotatingVisualPositionOffset{};
    Quat nonRotatingVisualRotationOffset{};
};

} // namespace game
