// Hints to the platform around scene loads. No platform that the game runs on takes them.
#pragma once

#include "game/Game.h"

namespace game {

class PlatformPerformance {
public:
    static void BeginFastLoad() {}
    static void EndFastLoad() {}
};

} // namespace game
