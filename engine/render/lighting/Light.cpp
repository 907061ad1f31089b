/*
 * Describes a light's fields and finds the sun that counts.
 */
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

Ref<Light> Light::Sun() {
    Light* sun = nullptr;
    // No stop at the first match: the last enabled sun wins.
    for (Light* light : AllEnabled())
        if (light->kind == LightKind::Sun)
            sun = light;
    return sun;
}

} // namespace engine
