// The base of a vehicle's effects. They only read the simulation.
#pragma once

#include "game/vehicle/VehicleComponent.h"

namespace game {

class Effect : public VehicleComponent {
    DESCRIBED(Effect)
protected:
    Effect() = default;
};

} // namespace game
