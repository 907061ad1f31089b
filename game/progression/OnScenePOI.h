// A point of interest in a scene. There are none yet, so no journey is ever pending.
#pragma once

#include "game/Game.h"

namespace game {

class OnScenePOI {
public:
    static void PromotePendingTeleportTarget(const std::string& sceneName) {}
};

} // namespace game
