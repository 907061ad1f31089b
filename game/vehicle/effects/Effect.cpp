/*
 * Registers Effect as a VehicleComponent, without fields of its own.
 */
#include "game/vehicle/effects/Effect.h"

namespace game {

DESCRIBE(Effect) {
    BASE(VehicleComponent);
}

} // namespace game
