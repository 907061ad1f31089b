// Lays running foam over a creek that has been drawn. The cook tells it in the vertices' colours where the water falls.
#include "engine/render/shaders/MeshPass.h"
#include "game/Game.h"

namespace game {
namespace {

constexpr const char* k_Vertex = R"(
out vec2 v_Flow;
out vec2 v_FoamAndFall;
out vec3 v_Color;

// Creeks run towards +x. Height counts little, which draws the streaks out and speeds them up where it is steep.
void main() {
    vec3 world = WorldPosition(), look = a_ColorAndSlot.rgb * (1.0 / 255.0);
    gl_Position = worldToClip * Bent(world);
    v_Flow = vec2(20.0 * look.g + 0.5 * world.z, 0.36 * world.x - 0.14 * world.y - 1.3 * mod(time, 1000.0));
    v_FoamAndFall = look.rb;
    vec3 light = tint.rgb * (skyLight + sunLight * max(toSun.y, 0.0));
    v_Color = Develop(mix(light, fogColor, Fog(world, distance(world, eye))));
}
)";

constexpr const char* k_Fragment = R"(
in vec2 v_Flow;
in vec2 v_FoamAndFall;
in vec3 v_Color;
out vec4 o_Color;

// Streaks in two strengths. Foam is thickest at the foot of a fall, where the water has just stopped falling.
void main() {
    float streaks = 0.6 * Noise(v_Flow) + 0.4 * Noise(v_Flow * vec2(2.3, 1.7) + vec2(0.0, -0.9 * mod(time, 1000.0)));
    float foam = v_FoamAndFall.x, cover = foam * (0.95 - 0.4 * v_FoamAndFall.y) - streaks;
    float alpha = 0.38 * smoothstep(-0.1, -0.06, cover) + 0.55 * smoothstep(0.06, 0.1, cover);
    o_Color = vec4(v_Color, alpha * min(1.0, 6.0 * foam));
}
)";

const Shader k_Whitewater("Effects/Whitewater", RenderQueue::Transparent, {},
                          {MeshPass(k_Overlaid, k_Vertex, std::string(glsl::k_Noise) + k_Fragment)});

} // namespace
} // namespace game
