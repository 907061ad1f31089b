// Fills a camera's depth buffer from its depth texture, a little farther away, so that hidden pixels aren't shaded.
#include "engine/render/shaders/ScreenPass.h"

namespace engine {
namespace {

const Shader k_DepthCopy("Hidden/DepthCopy", RenderQueue::Opaque, {},
                         {ScreenPass("Copy", R"(
uniform sampler2D _CameraDepthTexture;
uniform float _DepthCopyBiasMeters;

// In the projection's terms, clip depth is slope * distance + offset, and w the distance.
void main() {
    float depth = texelFetch(_CameraDepthTexture, ivec2(gl_FragCoord.xy), 0).r * 2.0 - 1.0;
    vec3 forward = cross(right, up);
    vec2 slope = (worldToClip * vec4(forward, 0.0)).zw, offset = (worldToClip * vec4(eye, 1.0)).zw;
    float away = (offset.x - depth * offset.y) / (depth * slope.y - slope.x) + _DepthCopyBiasMeters;
    vec2 clip = slope * away + offset;
    gl_FragDepth = clip.x / clip.y * 0.5 + 0.5;
    o_Color = vec4(0.0);
}
)",
                                     {.comparison = Comparison::Always}, {.writeMask = 0})});

} // namespace
} // namespace engine
