// Stands on the root of a cargo bed's model, and names the volume that holds the load.
#pragma once

#include "game/Game.h"

namespace game {

class CargoAreaMarker final : public Component {
    DESCRIBED(CargoAreaMarker)

    Ref<Collider> StickyCargoVolume;
    bool IsMarkedForDestruction = false; // its bed is being replaced
};

} // namespace game
