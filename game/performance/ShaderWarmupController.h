// Compiles a scene's shaders behind the black cover. Not built yet: the warm-up itself doesn't exist.
#pragma once

#include "game/Game.h"

namespace game::Core {

class ShaderWarmupController {
public:
    static bool IsWarmingUp() { return false; }
    static int WarmedCount() { return 0; }
    static int TotalCount() { return 0; }
};

} // namespace game::Core
