// The developers' short cuts to the garage. Not built yet: there are none, so their button is never shown.
#pragma once

#include "game/Game.h"

namespace game {

class GarageCheats {
public:
    static bool IsGarageButtonVisible() { return false; }
};

} // namespace game
