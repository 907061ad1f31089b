/*
 * Registers BlurSource as a component, with no fields or operations.
 */
#include "game/rendering/BlurSource.h"

namespace game {

DESCRIBE(BlurSource) {
    BASE(Component);
}

} // namespace game
