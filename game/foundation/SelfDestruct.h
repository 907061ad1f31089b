// Destroys its object after a while, but lets a sound in it end first.
#pragma once

#include "game/Game.h"

namespace game {

class SelfDestruct : public Component {
    DESCRIBED(SelfDestruct)

    void OnFrame() override;

    float TimeToDestroy = 1; // s
    // The reverse of what the name suggests: set, it counts game time; clear, it also counts while time is frozen.
    bool UseRealtime = false;
};

} // namespace game
