// Stands on the root of a cargo bed's model, and names the volume that holds the load.
#pragma once

#include "game/Game.h"

namespace game {

class CargoAreaMarker final : public Component {
    DESCRIBED(CargoAreaMarker)

    // Whether both are there, enabled and in each other.
    static bool StillOverlaps(Ref<Collider> volume, Ref<Collider> other);

    Ref<Collider> StickyCargoVolume;
    bool IsMarkedForDestruction = false; // its bed is being replaced
};

} // namespace game
