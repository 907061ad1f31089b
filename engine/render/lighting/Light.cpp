#include "engine/render/lighting/Light.h"

namespace engine {

DESCRIBE(Light) {
    BASE(Component);
    FIELD(kind);
    FIELD(color);
    FIELD(intensity);
    FIELD(range);
    FIELD(spotAngle);
    FIELD(shadows);
}

} // namespace engine
