/*
 * Describes the wishes as fields; LayoutGroup reads them whenever it measures its children.
 */
#include "engine/canvas/layout/LayoutElement.h"

namespace engine {

DESCRIBE(LayoutElement) {
    BASE(Component);
    FIELD(minWidth);
    FIELD(preferredWidth);
    FIELD(minHeight);
    FIELD(preferredHeight);
    FIELD(flexible);
    FIELD(shrinks);
    FIELD(ignoresLayout);
}

} // namespace engine
