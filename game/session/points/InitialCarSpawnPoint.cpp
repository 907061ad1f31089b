/*
 * Describes the component to the engine by its base alone, as it has no fields to set.
 */
#include "game/session/points/InitialCarSpawnPoint.h"

namespace game {

DESCRIBE(InitialCarSpawnPoint) {
    BASE(Component);
}

} // namespace game
