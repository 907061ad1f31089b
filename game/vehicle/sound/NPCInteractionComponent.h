// The sound of a vehicle's dealings with people and animals.
#pragma once

#include "game/vehicle/VehicleComponent.h"

namespace game {

class NPCInteractionComponent : public VehicleComponent {
    DESCRIBED(NPCInteractionComponent)
};

} // namespace game
