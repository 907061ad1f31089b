// Makes the pass of a shader that works on a whole target, such as a step of post-processing.
#pragma once

#include "engine/render/shaders/Shader.h"
#include "engine/render/shaders/ShaderLibrary.h"

namespace engine {

// The text has v_Uv, and writes o_Color. "pixel" is the size of one in the target.
inline ShaderPass ScreenPass(std::string name, const std::string& fragment,
                             const DepthState& depth = {.writes = false, .comparison = Comparison::Disabled},
                             const BlendState& blend = {}) {
    return {std::move(name),
            PassType::Normal,
            {blend, depth, {CullMode::Off}},
            glsl::k_ScreenVertex,
            "in vec2 v_Uv;\nout vec4 o_Color;\n" + fragment};
}

} // namespace engine
