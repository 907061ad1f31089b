// Switches objects on and off when something of the right layer enters.
#pragma once

#include "game/Game.h"

namespace game {

class Switcher final : public Component {
    DESCRIBED(Switcher)

    void OnTriggerEnter(Collider& other) override;

    std::vector<Ref<Object>> objectsToEnable, objectsToDisable; // what is in both ends up off
    LayerMask acceptedLayer;
};

} // namespace game
