// Wet things and the marsh's lights. Each covers little of a picture, and moves slowly enough not to flicker.
#include "engine/render/shaders/MeshPass.h"
#include "game/Game.h"

namespace game {
namespace {

constexpr const char* k_Handover = R"(
HANDED vec3 v_OnMesh;
HANDED vec3 v_World;
HANDED vec2 v_Pixel;
flat HANDED vec4 v_Lit; // the light on the face, and the fog
)";

constexpr const char* k_Vertex = R"(
void main() {
    v_OnMesh = a_Position;
    v_World = WorldPosition();
    gl_Position = worldToClip * vec4(v_World, 1.0);
    v_Pixel = (0.5 + 0.5 * gl_Position.xy / gl_Position.w) / pixel;
    v_Lit = vec4(skyLight + sunLight * (0.25 + 0.4 * max(dot(WorldNormal(), toSun), 0.0)), Fog(v_World, distance(v_World, eye)));
}
)";

constexpr const char* k_Shown = R"(
out vec4 o_Color;
vec3 Shown(vec3 light) { return Develop(mix(light, fogColor, v_Lit.a)); }
)";

// It lies over what was drawn in the same place.
ShaderPass Film(const char* fragment) {
    return MeshPass(k_OverlaidClosely, std::string("#define HANDED out") + k_Handover + k_Vertex,
                    std::string("#define HANDED in") + k_Handover + k_Shown + fragment);
}

// A wall that is wet from the height "_Top" down, softly, with thin gleams that slide along it.
const Shader k_Gleam("Effects/Gleam", RenderQueue::Transparent, {}, {Film(R"(
uniform float _Top;
uniform float _Reach; // metres to both sides

void main() {
    float x = v_OnMesh.x, runnel = sin(x * 2.3) * sin(x * 0.9 + 1.0) + 0.5 * sin(x * 5.1);
    float below = _Top * (1.0 - 0.8 * x * x / (_Reach * _Reach)) + 0.5 * runnel - v_OnMesh.y;
    float thread = smoothstep(0.8, 1.0, sin(x * 11.0 + 2.0 * sin(x * 2.9)));
    float gleam = 0.4 * thread * smoothstep(0.1, 1.0, sin(v_OnMesh.y * 1.4 + time * 1.8 + 3.0 * sin(floor(x * 1.75))));
    o_Color = vec4(Shown(v_Lit.rgb * mix(tint.rgb, vec3(0.8, 0.95, 1.1), gleam)), tint.a * smoothstep(0.0, 3.5, below));
}
)")});

// Water that runs down its mesh and out along z, in streaks of foam.
const Shader k_Spout("Effects/Spout", RenderQueue::Transparent, {}, {Film(R"(
void main() {
    float way = v_OnMesh.z - v_OnMesh.y, lane = sin(v_OnMesh.x * 7.0) + sin(v_OnMesh.x * 3.1 + 1.0);
    float foam = smoothstep(-0.6, 1.6, sin(way * 1.1 - time * 4.0 + 2.5 * lane) + 0.4 * lane);
    // The pool calms outwards.
    foam *= max(smoothstep(0.3, 0.6, v_OnMesh.y), 1.0 - smoothstep(1.0, 4.5, abs(v_OnMesh.x)));
    o_Color = vec4(Shown(v_Lit.rgb * mix(tint.rgb, vec3(1.0), foam)), tint.a);
}
)")});

// Small stars that swell and fade in the sun. They are laid out on the screen, so they stand upright on any face.
const Shader k_Glitter("Effects/Glitter", RenderQueue::Transparent, {}, {Film(R"(
uniform vec4 _ScreenTexCenter;

void main() {
    vec2 place = (v_Pixel - _ScreenTexCenter.xy + _ScreenTexCenter.zw) * pixel.y * 36.0;
    place.x += 0.37 * floor(place.y);
    vec2 arm = abs(fract(place) - 0.5);
    float swell = 2.2 * sin(time * 1.7 + dot(floor(place), vec2(2.4, 4.1))) - 1.4; // few at a time, and faint without light
    float shine = tint.a * min(1.2 * dot(v_Lit.rgb, vec3(1.0 / 3.0)), 1.0) * smoothstep(0.7, 1.1, max(sunLight.r, sunLight.b));
    o_Color = vec4(1.0, 1.0, 1.0, shine * smoothstep(0.0, 0.15, 0.75 * swell - sqrt(arm.x) - sqrt(arm.y)));
}
)")});

// "_MainTex" where the sun falls and "_ShadowTex" where it doesn't, both as displayed, across a mesh of 2 m.
const Shader k_Mood("Effects/Mood", RenderQueue::Transparent, {}, {Film(R"(
uniform sampler2D _MainTex;
uniform sampler2D _ShadowTex;
uniform sampler2DShadow _SunMap;

void main() {
    vec2 uv = 0.5 - 0.45 * v_OnMesh.zx;
    float sun = textureLod(_SunMap, (worldToSunMap * vec4(v_World + toSun * 2.0 * shadowTexel, 1.0)).xyz, 0.0);
    vec3 color = mix(textureLod(_ShadowTex, uv, 0.0).rgb, textureLod(_MainTex, uv, 0.0).rgb, sun);
    o_Color = vec4(min(color * pow(exposure, 0.45), 1.0), tint.a);
}
)")});

// A flame in a glow, on a square of 1 m. It hovers and sways, each in its own time.
const Shader k_Wisp("Effects/Wisp", RenderQueue::Transparent, {}, {Film(R"(
void main() {
    float own = time + 1.7 * toWorld[3].z;
    vec2 at = v_OnMesh.xy - vec2(0.08 * sin(own * 0.7), 0.1 * sin(own * 1.1) - 0.05);
    float tail = max(at.y, 0.0), glow = max(1.0 - length(at) * 2.9, 0.0);
    at.x -= 0.3 * tail * sin(own * 2.6 - 14.0 * at.y);
    float flame = 1.0 - smoothstep(0.04, 0.085, length(vec2(at.x * (1.0 + 8.0 * tail), at.y - 0.65 * tail)));
    o_Color = vec4(mix(sqrt(tint.rgb), vec3(1.0), 0.8 * flame * flame), tint.a * max(flame, 0.75 * glow * glow));
}
)")});

} // namespace
} // namespace game
