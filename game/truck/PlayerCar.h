// The player's truck.
#pragma once

#include "game/Game.h"

namespace game {

class PlayerCar {
public:
    static inline bool UseFlyingStart = false;
};

} // namespace game
