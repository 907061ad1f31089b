/*
 * Registers the opacity and the two switches of a group.
 */
#include "engine/canvas/OpacityGroup.h"

namespace engine {

DESCRIBE(OpacityGroup) {
    BASE(Component);
    FIELD(alpha);
    FIELD(interactable);
    FIELD(blocksPointer);
}

} // namespace engine
