// A stretch of road that overrides the follow camera.
#pragma once

#include "game/Game.h"

namespace game {

class CameraLockingZone {
public:
    static void ResetForTeleport() {}
};

} // namespace game
