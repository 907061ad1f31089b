// A push away from a point, for one physics step. It acts where the body is nearest, and fades out towards the radius.
#pragma once

#include "game/Game.h"

namespace engine {
class RigidBody;
}

namespace game {

struct Blast {
    void Push(RigidBody& body) const;

    Vec3 center;
    float force;    // N at the centre
    float radius;   // m
    float lift = 0; // it seems to come from this many metres further down
};

} // namespace game
