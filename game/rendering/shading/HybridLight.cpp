/*
 * Sets a zero shadow matrix on the lamp in every frame, and takes it off again when disabled.
 */
#include "game/rendering/shading/HybridLight.h"

#include "engine/render/lighting/Light.h"

namespace game {

DESCRIBE(HybridLight) {
    BASE(Component);
    FIELD(LightToControl);
}

void HybridLight::UpdateLightCulling() const {
    if (LightToControl)
        LightToControl->shadowMatrix = Mat4(0);
}

void HybridLight::OnDisable() {
    if (LightToControl)
        LightToControl->shadowMatrix.reset();
}

} // namespace game
