/*
 * Describes the plain marker, which adds nothing to its base view.
 */
#include "game/ui/prompts/UIDroppedPackage_DefaultContent.h"

namespace game {

DESCRIBE(UIDroppedPackage_DefaultContent) {
    BASE(UIWorldSpaceViewBase);
}

} // namespace game
