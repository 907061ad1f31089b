#include "engine/render/lighting/Atmosphere.h"

namespace engine {

DESCRIBE(Atmosphere) {
    BASE(Component);
    FIELD(skyColor);
    FIELD(skyIntensity);
    FIELD(groundColor);
    FIELD(groundIntensity);
    FIELD(fogColor);
    FIELD(fogStart);
    FIELD(fogEnd);
    FIELD(fogMost);
    FIELD(hollowStart);
    FIELD(hollowDepth);
}

} // namespace engine
