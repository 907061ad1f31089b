/*
 * Writes the sphere to two shader globals in each late frame; OnDisable overwrites them with a far
 * position and almost no radius.
 */
#include "game/rendering/lights/UVLightSphere.h"

#include "engine/render/ShaderGlobals.h"

namespace game {

DESCRIBE(UVLightSphere) {
    BASE(Component);
    FIELD(InnerRadius);
    FIELD(OuterRadius);
}

namespace {

void Publish(const Vec4& position, float innerRadius, float fade) {
    ShaderGlobals::Properties().Set("_UVSpherePos", position);
    ShaderGlobals::Properties().Set("_UVSphereParams", Vec4(innerRadius, fade, 0, 0));
}

} // namespace

void UVLightSphere::SetShaderValues() const {
    // Radii of 4 and 10 are sent as 4 and a fade width of 6.
    Publish(Vec4(GetObject().Position(), 0), InnerRadius, OuterRadius - InnerRadius);
}

void UVLightSphere::SetNullShaderValues() {
    Publish(Vec4(1000000), 0, 0.00001f);
}

} // namespace game
