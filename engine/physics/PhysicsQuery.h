// Questions to the physics world. They see every pose written so far, also while time is frozen, and allocate nothing.
// A cast ignores what it overlaps at its start; its direction may have any length.
#pragma once

#include "engine/physics/CastHit.h"
#include "engine/scene/Layers.h"

#include <optional>
#include <span>

namespace engine {

class RigidBody;

struct QueryFilter {
    LayerMask layers = LayerMask::All().Without(Layer::IgnoreCasts);
    bool hitTriggers = false;
    const RigidBody* leaveOutBody = nullptr;
    std::span<const Ref<Collider>> leaveOut = {};
};

// The first collider is clear of the second when it is moved this far in this direction.
struct Penetration {
    Vec3 direction;
    float depth;
};

class PhysicsQuery {
public:
    using Hit = std::optional<CastHit>;

    static Hit Ray(const Vec3& origin, const Vec3& direction, float distance, const QueryFilter& filter = {});
    static Hit Line(const Vec3& from, const Vec3& to, const QueryFilter& filter = {});
    // One hit for each collider, the nearest first, as many as the buffer holds. Returns the part that was filled.
    static std::span<CastHit> RayAll(const Vec3& origin, const Vec3& direction, float distance,
                                     std::span<CastHit> buffer, const QueryFilter& filter = {});
    static Hit Sphere(const Vec3& center, float radius, const Vec3& direction, float distance,
                      const QueryFilter& filter = {});
    static Hit Box(const Vec3& center, const Vec3& halfSize, const Quat& rotation, const Vec3& direction,
                   float distance, const QueryFilter& filter = {});
    // Between the centres of its two caps.
    static Hit Capsule(const Vec3& one, const Vec3& other, float radius, const Vec3& direction, float distance,
                       const QueryFilter& filter = {});
    // With all of the body's solid colliders, which don't count as hits themselves.
    static Hit Sweep(const RigidBody& body, const Vec3& direction, float distance, QueryFilter filter = {});

    // As many as the buffer holds. Returns the part that was filled.
    static std::span<Ref<Collider>> OverlapSphere(const Vec3& center, float radius, std::span<Ref<Collider>> buffer,
                                                  const QueryFilter& filter = {});
    // Whatever their layers, and also when they are triggers or switched off.
    static bool Overlap(const Collider& one, const Collider& other);
    static std::optional<Penetration> PenetrationOf(const Collider& one, const Collider& other);
};

} // namespace engine
