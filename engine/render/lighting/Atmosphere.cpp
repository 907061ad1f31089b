/*
 * Lists the described fields of an atmosphere and sets its fog's colour and distances together,
 * leaving the mode, fogMost and fogEnabled as they are.
 */
#include "engine/render/lighting/Atmosphere.h"

namespace engine {

DESCRIBE(Atmosphere) {
    BASE(Component);
    FIELD(skyColor);
    FIELD(skyIntensity);
    FIELD(groundColor);
    FIELD(groundIntensity);
    FIELD(isOpenAir);
    FIELD(fogEnabled);
    FIELD(fogMode);
    FIELD(fogColor);
    FIELD(fogStart);
    FIELD(fogEnd);
    FIELD(fogMost);
    FIELD(hollowStart);
    FIELD(hollowDepth);
}

void Atmosphere::SetFog(const FogSpan& fog) {
    fogColor = fog.color;
    fogStart = fog.start;
    fogEnd = fog.end;
}

} // namespace engine
