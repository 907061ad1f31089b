// What any part of the game may do to the whole.
#pragma once

#include "game/Game.h"

namespace game {

class GameUtilities {
public:
    static void QuitGame();
};

} // namespace game
