/*
 * Describes the component by its base alone, as it has no fields.
 */
#include "game/input/adjusters/UIInputController.h"

namespace game {

DESCRIBE(UIInputController) {
    BASE(Component);
}

} // namespace game
