// Makes the pass of a shader that draws a mesh with texts of its own.
#pragma once

#include "engine/render/shaders/Shader.h"
#include "engine/render/shaders/ShaderLibrary.h"

namespace engine {

// For what is laid over surfaces that have been drawn. The last also wins against a face that is a hair nearer.
inline constexpr DepthState k_BehindOrOn{.writes = false, .comparison = Comparison::LessEqual};
inline constexpr RenderState k_Overlaid{k_BlendByAlpha, k_BehindOrOn};
inline constexpr RenderState k_OverlaidClosely{k_BlendByAlpha, k_BehindOrOn, {.offsetFactor = -1, .offsetUnits = -2}};

// The vertex text follows glsl::k_MeshVertex.
inline ShaderPass MeshPass(const RenderState& state, const std::string& vertex, std::string fragment) {
    return {"Forward", PassType::ForwardBase, state, glsl::k_MeshVertex + vertex, std::move(fragment)};
}

} // namespace engine
