/*
 * Each frame puts local y back to 0 and local z to FrozenZ, writing only when either has moved.
 */
#include "game/world/props/physical/ControlConstraint.h"

namespace game {

DESCRIBE(ControlConstraint) {
    BASE(Component);
    FIELD(FrozenZ);
}

void ControlConstraint::OnFrame() {
    if (const Vec3 position = GetObject().LocalPosition(); position.y != 0 || position.z != FrozenZ)
        GetObject().SetLocalPosition({position.x, 0, FrozenZ});
}

} // namespace game
