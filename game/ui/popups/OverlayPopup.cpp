/*
 * Describes the type as a Component with no fields of its own.
 */
#include "game/ui/popups/OverlayPopup.h"

namespace game {

DESCRIBE(OverlayPopup) {
    BASE(Component);
}

} // namespace game
