/*
 * Registers a component that has no fields or behaviour of its own.
 */
#include "game/performance/cuts/OptimizeHierarchy.h"

namespace game {

DESCRIBE(OptimizeHierarchy) {
    BASE(Component);
}

} // namespace game
