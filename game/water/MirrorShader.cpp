// Lays a reflection over water that has been drawn. As a pass of its own it costs nothing where it is left out.
#include "engine/render/shaders/MeshPass.h"
#include "game/Game.h"

namespace game {
namespace {

constexpr const char* k_Vertex = R"(
uniform mat4 _WorldToMirror;
out vec3 v_InMirror;
out vec2 v_Swell;

// Through the mirror's own camera, so that the picture also fits a view that is a cut-out of the screen.
void main() {
    vec3 world = WorldPosition();
    gl_Position = worldToClip * vec4(world, 1.0);
    v_InMirror = (_WorldToMirror * vec4(world, 1.0)).xyw;
    v_Swell = vec2(dot(world.xz, vec2(4.1, -1.5)), dot(world.xz, vec2(1.7, 0.6))) + time * vec2(1.7, -1.1);
}
)";

constexpr const char* k_Fragment = R"(
uniform sampler2D _MainTex;
uniform float _Sway;
in vec3 v_InMirror;
in vec2 v_Swell;
out vec4 o_Color;

void main() {
    vec2 swell = sin(v_Swell);
    vec2 uv = 0.5 + 0.5 * (v_InMirror.xy + _Sway * vec2(swell.x + swell.y, swell.y)) / v_InMirror.z;
    o_Color = vec4(textureLod(_MainTex, uv, 0.0).rgb * sqrt(tint.rgb), tint.a);
}
)";

const Shader k_Mirror("Effects/WaterMirror", RenderQueue::Transparent, {},
                      {MeshPass(k_Overlaid, k_Vertex, k_Fragment)});

} // namespace
} // namespace game
