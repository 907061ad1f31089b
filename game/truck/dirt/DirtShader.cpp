// Dirt on bodywork: thick below, and thinning out upwards along an uneven edge.
#include "engine/render/shaders/SurfaceShaders.h"
#include "game/truck/dirt/DirtGrid.h"

namespace game {

namespace {

static_assert(DirtGrid::k_Across == 12 && DirtGrid::k_Along == 24, "the text below has these numbers");

// The slices lie along v in a texture 12 wide and 288 high, so the sampler can't blend between
// them. Painted reads two slices 1/24 of v apart and mixes them: at cell.z = 5.25 it takes three
// quarters of slice 5 and a quarter of slice 6. The limit of 22.999 keeps the second read inside
// the texture, and the limit of 11 on y keeps a read from bleeding into the next slice. Coat
// divides by the alpha because the stored colours are multiplied by it; 0.004 avoids a division by
// zero.
constexpr const char* k_Coat = R"(
uniform mat4 _WorldToTruck;
uniform mat4 _TruckToCells;
uniform sampler2D _DirtTex;
uniform float _AlphaModifier;
uniform float _DirtHeight;
uniform vec4 _DirtTint;

vec4 Painted(vec4 onTruck) {
    vec3 cell = clamp((_TruckToCells * onTruck).xyz, vec3(0.0), vec3(11.0, 11.0, 22.999));
    vec2 uv = (cell.xy + vec2(0.5, 0.5 + 12.0 * floor(cell.z))) / vec2(12.0, 288.0);
    return mix(textureLod(_DirtTex, uv, 0.0), textureLod(_DirtTex, uv + vec2(0.0, 1.0 / 24.0), 0.0), fract(cell.z));
}

// From -1 to 1.
float Blotches(vec3 p) { return dot(sin(p + 1.7 * sin(p.yzx * 1.3 + 2.0)), vec3(1.0 / 3.0)); }

vec4 Coat() {
    vec4 onTruck = _WorldToTruck * vec4(v_World, 1.0), painted = Painted(onTruck);
    float fine = Blotches(v_OnMesh * 13.0);
    float height = onTruck.y / _DirtHeight + 0.14 * Blotches(v_OnMesh * 3.1) + 0.05 * fine;
    float cover = _AlphaModifier * painted.a * (1.0 - smoothstep(0.3, 1.0, height));
    vec3 color = Linear(painted.rgb / max(painted.a, 0.004)) * _DirtTint.rgb;
    return vec4(color * (1.0 + 0.12 * fine), cover);
}
)";

const Shader k_Dirt("Effects/Dirt", RenderQueue::Transparent, {"LAMPS"}, {shaders::CoatPass(k_Coat)});

} // namespace

} // namespace game
