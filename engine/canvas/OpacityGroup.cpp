#include "engine/canvas/OpacityGroup.h"

namespace engine {

DESCRIBE(OpacityGroup) {
    BASE(Component);
    FIELD(alpha);
}

} // namespace engine
