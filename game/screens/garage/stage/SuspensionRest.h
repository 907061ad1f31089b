// How a truck would stand and swing on its springs, worked out without simulating it.
#pragma once

#include "game/Game.h"

namespace engine {
class RigidBody;
}

namespace game {

class CarParametersSetup;

struct SuspensionRest {
    // Without wheels the truck stays where it is.
    static SuspensionRest ComputeSuspension(const RigidBody& body, const CarParametersSetup& parameters,
                                            float floorHeight);

    float height = 0;    // of the body, in the world
    float frequency = 1; // Hz
    float dampingRatio = 0.3f;
};

} // namespace game
