// For drive files: reads the journal's open map as a player would, from where things lie on the screen.
#pragma once

#include "game/Game.h"

namespace game {

class MapProbe {
    DESCRIBED(MapProbe)

    // Metres from the truck to the place of the valley's picture on which its pin stands.
    static float TruckError();
    // Where that pin is, in canvas units.
    static Vec2 TruckPin();
};

} // namespace game
