/*
 * Describes the component to the engine, with no fields to set.
 */
#include "game/rendering/helpers/HideInPlay.h"

namespace game {

DESCRIBE(HideInPlay) {
    BASE(Component);
}

} // namespace game
