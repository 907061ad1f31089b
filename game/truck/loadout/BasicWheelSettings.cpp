/*
 * Describes the fields of a wheel's neutral damper rates and spring length.
 */
#include "game/truck/loadout/BasicWheelSettings.h"

namespace game {

DESCRIBE(BasicWheelSettings) {
    BASE(Component);
    FIELD(DamperBumpRate);
    FIELD(DamperReboundRate);
    FIELD(SpringLength);
}

} // namespace game
