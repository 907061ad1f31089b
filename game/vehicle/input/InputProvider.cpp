/*
 * Describes the base of the input sources and exposes their count.
 */
#include "game/vehicle/input/InputProvider.h"

namespace game {

DESCRIBE(InputProvider) {
    BASE(Component);
    OPERATION(InstanceCount);
}

} // namespace game
