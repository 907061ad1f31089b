/*
 * Registers the settings that graphics share, with the tint as state.
 */
#include "engine/canvas/Graphic.h"

namespace engine {

DESCRIBE(Graphic) {
    BASE(Component);
    FIELD(color);
    FIELD(isPointerTarget);
    FIELD(hitPadding);
    STATE(tint);
}

} // namespace engine
