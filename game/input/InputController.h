// The input hub.
#pragma once

#include "game/Game.h"

namespace game {

class InputController {
public:
    static void ClearInput() {}
};

} // namespace game
