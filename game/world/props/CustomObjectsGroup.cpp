/*
 * Registers the note and the list, and adds no behaviour.
 */
#include "game/world/props/CustomObjectsGroup.h"

namespace game {

DESCRIBE(CustomObjectsGroup) {
    BASE(Component);
    FIELD(DeveloperNote);
    FIELD(Objects);
}

} // namespace game
