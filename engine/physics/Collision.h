// What one side of a collision is told. It may be kept; it holds nothing that dangles.
#pragma once

#include "engine/core/Ref.h"
#include "engine/maths/Maths.h"

#include <array>
#include <span>

namespace engine {

class Collider;
class Object;
class RigidBody;

struct ContactPoint {
    Vec3 point{0};
    Vec3 normal{0}; // away from the other side
};

struct Collision {
    // Empty when the collision ends.
    std::span<const ContactPoint> Contacts() const { return {points.data(), size_t(pointCount)}; }

    // The other side. Its object is that of its body, or of the collider where there is no body.
    Ref<Object> object;
    Ref<RigidBody> body;
    Ref<Collider> collider; // of several, the one that took the hardest hit
    Ref<Collider> ownCollider;

    Vec3 impulse{0};          // N s on our side, in this step
    Vec3 relativeVelocity{0}; // the other side's against ours, from before the hit

    std::array<ContactPoint, 8> points;
    int pointCount = 0;
};

} // namespace engine
