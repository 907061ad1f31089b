/*
 * Describes a component that adds no fields to its base.
 */
#include "game/foundation/saving/InitialCarSpawnPoint.h"

namespace game {

DESCRIBE(InitialCarSpawnPoint) {
    BASE(Component);
}

} // namespace game
