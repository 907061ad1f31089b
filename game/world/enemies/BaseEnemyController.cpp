/*
 * Describes the enemies' common base, which adds no fields.
 */
#include "game/world/enemies/BaseEnemyController.h"

namespace game {

DESCRIBE(BaseEnemyController) {
    BASE(Component);
}

} // namespace game
