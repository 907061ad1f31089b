// Finds the surface under each wheel.
#pragma once

#include "game/vehicle/VehicleComponent.h"

namespace game {

class GroundDetection : public VehicleComponent {
    DESCRIBED(GroundDetection)
};

} // namespace game
