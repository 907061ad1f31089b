// Two solid fixtures that may touch in this step, and the points at which they do.
#pragma once

#include "engine/physics/simulation/Body.h"

#include <BulletCollision/NarrowPhaseCollision/btPersistentManifold.h>

#include <array>

namespace engine::physics {

struct Contact {
    struct Point {
        Vec3 position;
        Vec3 normal; // towards the first fixture
    };

    // Starts a step. The points of the last one stay if both fixtures are as they were.
    void Begin(Fixture& one, Fixture& other, const btCollisionObject& fixedBody);
    // Around each inner step.
    void FindPoints();
    void CollectImpulse();
    // In place of those for a pair that the solver never sees: where they touch now.
    void FindVetoedPoints();

    // Valid from Begin until the fixtures next change.
    Fixture* first = nullptr;
    Fixture* second = nullptr;
    btPersistentManifold manifold;
    bool isVetoed = false; // in this step they pass through each other

    // Of the whole step.
    Vec3 impulse{0.0f}; // on the first
    std::array<Point, MANIFOLD_CACHE_SIZE> points;
    int pointCount = 0;
    float overlap = 0.0f; // m, the deepest

private:
    std::uint32_t m_Revisions = 0;
};

} // namespace engine::physics
