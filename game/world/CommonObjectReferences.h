// A scene's shared references, and the kill procedure.
#pragma once

#include "game/Game.h"

namespace game {

class CommonObjectReferences {
public:
    static bool IsKillPending() { return false; }
};

} // namespace game
