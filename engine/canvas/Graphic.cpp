#include "engine/canvas/Graphic.h"

namespace engine {

DESCRIBE(Graphic) {
    BASE(Component);
    FIELD(color);
}

} // namespace engine
