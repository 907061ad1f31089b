// The cast of a wheel: exact at edges, and cheap enough for every wheel in every step.
#pragma once

#include "engine/physics/CastHit.h"
#include "engine/scene/Layers.h"

namespace engine {

class RigidBody;

class GroundProbe {
public:
    // Sweeps a sphere, or a ray at radius 0, along a direction of unit length. It passes through triggers and the
    // colliders of the own body, and through single triangles that face away or that it overlaps at its start. A miss
    // leaves the hit as it was.
    static bool Sweep(const Vec3& origin, const Vec3& direction, float radius, float distance, LayerMask layers,
                      const RigidBody* ownBody, CastHit& hit);
};

} // namespace engine
