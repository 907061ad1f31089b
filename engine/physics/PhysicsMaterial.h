// How the surface of a collider grips and bounces.
#pragma once

#include "engine/core/Describe.h"

namespace engine {

struct PhysicsMaterial {
    DESCRIBED(PhysicsMaterial)

    static PhysicsMaterial Frictionless() { return {0, 0, true}; }

    float friction = 0.8f;         // a pair has the product of both
    float bounciness = 0.0f;       // a pair has the mean of both
    bool combineByMinimum = false; // a pair with this one has the lesser of both instead, for either number

    PhysicsMaterial With(const PhysicsMaterial& other) const {
        if (combineByMinimum || other.combineByMinimum)
            return {std::min(friction, other.friction), std::min(bounciness, other.bounciness)};
        return {friction * other.friction, (bounciness + other.bounciness) * 0.5f};
    }
};

} // namespace engine
