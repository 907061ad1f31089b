/*
 * Registers the two heights that a row can wish for.
 */
#include "engine/canvas/LayoutElement.h"

namespace engine {

DESCRIBE(LayoutElement) {
    BASE(Component);
    FIELD(minHeight);
    FIELD(preferredHeight);
}

} // namespace engine
