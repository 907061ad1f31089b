// A collider as the simulation sees it: a shape fixed to a body, or to the world.
#pragma once

#include "engine/physics/PhysicsMaterial.h"
#include "engine/physics/shapes/PlacedShape.h"
#include "engine/physics/simulation/Proxy.h"
#include "engine/scene/Layers.h"

#include <cstdint>
#include <memory>

namespace engine {
class Collider;
}

namespace engine::physics {

class SceneLink;

struct Fixture {
    Bounds bounds; // in the world
    bool isEnabled = false;
    bool isTrigger = false;
    Layer layer = Layer::Default;
    LayerMask takenLayers, leftOutLayers;
    Body* body = nullptr;
    const Shape* shape = nullptr;
    Pose pose;          // in the world
    Pose local;         // on the body
    Bounds reach;       // all that it may touch in the step under way
    float slack = 0.0f; // by how much the reach is wider than the straight way
    PhysicsMaterial material;
    std::uint32_t id = 0;       // never used twice in a world; orders the pairs
    std::uint32_t revision = 0; // grows when shape, body or place on the body change, which voids its contact points
    Proxy proxy;                // linked only while it is enabled and has no body
    Collider* collider = nullptr;
    std::shared_ptr<SceneLink> world; // null for the main one

    PlacedShape Placed() const { return {*shape, pose}; } // while it is enabled
    // Also between inner steps, and while it is switched off.
    PlacedShape PlacedNow() const;
    void Place(const Pose& worldPose) {
        pose = worldPose;
        reach = bounds = pose.ToWorld(shape->Extent());
    }
};

// Names two things regardless of their order.
inline std::uint64_t PairKey(std::uint32_t one, std::uint32_t other) {
    return std::uint64_t{std::min(one, other)} << 32 | std::max(one, other);
}

} // namespace engine::physics
