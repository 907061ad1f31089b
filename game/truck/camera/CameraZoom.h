// The follow camera.
#pragma once

#include "game/Game.h"

namespace game {

class CameraZoom {
public:
    static void ResetUserOffset() {}
};

} // namespace game
