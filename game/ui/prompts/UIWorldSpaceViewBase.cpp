/*
 * Describes the view base to the engine, with no fields listed.
 */
#include "game/ui/prompts/UIWorldSpaceViewBase.h"

namespace game {

DESCRIBE(UIWorldSpaceViewBase) {
    BASE(Component);
}

} // namespace game
