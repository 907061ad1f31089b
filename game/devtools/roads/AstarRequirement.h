// Notes the area of the box on its object, to thousandths, for finding paths.
#pragma once

#include "game/Game.h"

namespace game {

class AstarRequirement final : public Component {
    DESCRIBED(AstarRequirement)

    void UseCurrentColliderStats();

    Vec3 Center{0}, Size{0}, Rotation{0};
};

} // namespace game
