// Lays running foam over a creek that has been drawn. The cook tells it in the vertices' colours where the water falls.
#include "engine/render/shaders/MeshPass.h"
#include "game/Game.h"

namespace game {
namespace {

constexpr const char* k_Vertex = R"(
out vec4 v_Flow; // in two layers of noise
out vec2 v_FoamAndFall;
out vec3 v_Color;

// Creeks run towards +x. Height counts little, which draws the streaks out and speeds them up where it is steep.
void main() {
    vec3 world = WorldPosition(), look = a_ColorAndSlot.rgb * (1.0 / 255.0);
    gl_Position = worldToClip * Bent(world);
    vec2 place = vec2(20.0 * look.g + 0.5 * world.z, 0.36 * world.x - 0.14 * world.y);
    vec2 run = NOISE_ROWS * fract(time * vec2(1.3, 3.11) / NOISE_ROWS);
    v_Flow = vec4(place, place * vec2(2.3, 1.7)) - vec4(0.0, run.x, 0.0, run.y);
    v_FoamAndFall = look.rb;
    vec3 light = tint.rgb * (skyLight + sunLight * max(toSun.y, 0.0));
    v_Color = Develop(mix(light, fogColor, Fog(world, distance(world, eye))));
}
)";

constexpr const char* k_Fragment = R"(
in vec4 v_Flow;
in vec2 v_FoamAndFall;
in vec3 v_Color;
out vec4 o_Color;

// Streaks in two strengths. Foam is thickest at the foot of a fall, where the water has just stopped falling.
void main() {
    float streaks = 0.6 * Noise(v_Flow.xy) + 0.4 * Noise(v_Flow.zw);
    float foam = v_FoamAndFall.x, cover = foam * (0.95 - 0.4 * v_FoamAndFall.y) - streaks;
    float alpha = 0.38 * smoothstep(-0.1, -0.06, cover) + 0.55 * smoothstep(0.06, 0.1, cover);
    o_Color = vec4(v_Color, alpha * min(1.0, 6.0 * foam));
}
)";

// The foam runs on for hours, so it begins anew whenever its noise repeats.
const std::string k_Rows = "#define NOISE_ROWS 100.0\n";

const Shader k_Whitewater("Effects/Whitewater", RenderQueue::Transparent, {},
                          {MeshPass(k_OverlaidClosely, k_Rows + k_Vertex, k_Rows + glsl::k_Noise + k_Fragment)});

} // namespace
} // namespace game
