// A cargo bed: the grid on which packages are packed.
#pragma once

#include "game/Game.h"

namespace game {

class CargoSpaceSettings : public Asset {
    DESCRIBED(CargoSpaceSettings)

    int MaxHeight() const { return std::max(MaxStackHeight, CargoSize.y); }
    int TotalSlots() const { return CargoSize.x * CargoSize.y * CargoSize.z; }

    Vec3i CargoSize{2, 3, 2}; // cells
    int MaxStackHeight = 0;
};

} // namespace game
