// The shaders that a material's shading stands for. One text serves the lit ones; they are kept apart so that each
// has few variants to compile.
//
// The view chooses their keywords. FINE_SHADING: soft shadows, and fog for each pixel in place of each vertex.
// LAMPS: some shine on the draw; ONE_LAMP or TWO_LAMPS if no more do; LAMP_SHADOW if the first has a shadow map.
//
// In the open air the alpha of the global "_WorldTexture" lets the sun through: the shadows of clouds.
// "_WorldTextureScaling" holds its tiles in 100 m along x and z, the metres a second that it drifts along
// "_WorldTextureAxis", and the share of the sun that it can take. "_WorldTextureColor" tints the sun; with alpha 1 the
// texture also counts indoors.
#pragma once

#include "engine/render/shaders/Shader.h"

namespace engine::shaders {

extern const Shader k_Lit, k_Reflective, k_SeeThrough, k_Water, k_Blended, k_Halo;
// A global keyword. While it is on, the view gives k_Lit LAMP_BANDS wherever lamps shine: their light is then cut into
// the three "_CustomLightColors", at the thresholds in "_CustomLightParams".
inline constexpr std::string_view k_CustomLights = "CUSTOM_LIGHTS";
// Writes only the stencil, where a surface that was drawn before it shows.
extern const Shader k_StencilMask;

// A lit film over a mesh that has been drawn before. The text defines "vec4 Coat()", its linear colour and its cover,
// from v_World and v_OnMesh.
ShaderPass CoatPass(const char* coat);

// Lit, with its vertices moved, in its shadow too. The text defines "vec3 Moved(vec3 world)".
Shader LitAndMoved(std::string name, const std::string& move);

} // namespace engine::shaders
