/*
 * Copies the fields into shader globals on every frame while enabled, so a changed field shows at
 * the next update. Disabling clears only the keyword; the values stay behind.
 */
#include "game/rendering/lights/CustomShaderLights.h"

#include "engine/render/ShaderGlobals.h"
#include "engine/render/shaders/SurfaceShaders.h"

namespace game {

DESCRIBE(CustomShaderLights) {
    BASE(Component);
    FIELD(DistanceMultiplier);
    FIELD(ColorMultiplier);
    FIELD(EngineLightsStrength);
    FIELD(IntensityThresholds);
    FIELD(ColorForThreshold1);
    FIELD(ColorForThreshold2);
    FIELD(ColorForThreshold3);
}

void CustomShaderLights::UpdateCommandBuffer() const {
    // Without this, a call from outside could switch the keyword back on after OnDisable.
    if (!IsActiveAndEnabled())
        return;
    const auto band = [this](const Color& color) { return Vec4(color.r, color.g, color.b, color.a * ColorMultiplier); };
    PropertyBlock& globals = ShaderGlobals::Properties();
    // A threshold of 0.8 with a DistanceMultiplier of 2 becomes 0.4, so weaker light already
    // reaches the band.
    globals.Set("_CustomLightParams", Vec4(IntensityThresholds / DistanceMultiplier, EngineLightsStrength));
    globals.Set("_CustomLightColors",
                VectorArray{band(ColorForThreshold1), band(ColorForThreshold2), band(ColorForThreshold3)});
    ShaderGlobals::SetKeyword(shaders::k_CustomLights, true);
}

void CustomShaderLights::OnDisable() {
    ShaderGlobals::SetKeyword(shaders::k_CustomLights, false);
}

} // namespace game
