// Stands on the root of a cargo bed's model with the trigger that holds the load, and tells packages when they leave
// it.
#pragma once

#include "game/Game.h"

namespace game {

class CargoAreaMarker final : public Component {
    DESCRIBED(CargoAreaMarker)

    // Whether both are there, enabled and in each other.
    static bool StillOverlaps(Ref<Collider> volume, Ref<Collider> other);

    void OnFirstFrame() override;
    void OnTriggerExit(Collider& other) override;

    Ref<Collider> StickyCargoVolume;
    bool IsMarkedForDestruction = false; // its bed is being replaced
};

} // namespace game
