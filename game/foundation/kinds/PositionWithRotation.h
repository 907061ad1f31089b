// A pose in the truck's space.
#pragma once

#include "game/Game.h"

namespace game {

struct PositionWithRotation {
    Vec3 Position{0};
    Quat Rotation{1, 0, 0, 0};
};

} // namespace game
