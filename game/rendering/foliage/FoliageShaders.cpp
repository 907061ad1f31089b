// The shaders of grass, and of the mask that bends it. The mask's alpha is how hard grass is pressed; red and green,
// multiplied by that, are the way along x and z, from 0 for -1 to 1 for +1. So transparent black leaves it upright.
#include "engine/content/FluffData.h"
#include "engine/render/shaders/MeshPass.h"
#include "engine/render/shaders/SurfaceShaders.h"
#include "game/Game.h"

namespace game {
namespace {

constexpr const char* k_Pressed = R"(
uniform sampler2D _FoliageBendTex;
uniform vec4 _FoliageCameraPosAndSize;

// xy: the way, z: how far down, from 0 to 1.
vec3 Pressed(vec3 foot) {
    vec2 place = (foot.xz - _FoliageCameraPosAndSize.xz) / max(_FoliageCameraPosAndSize.w, 1e-3);
    vec4 mask = textureLod(_FoliageBendTex, 0.5 + 0.5 * place, 0.0);
    float within = clamp(6.0 - 6.0 * max(abs(place.x), abs(place.y)), 0.0, 1.0);
    return vec3((2.0 * mask.rg - mask.a) / max(mask.a, 0.1), smoothstep(0.05, 0.6, mask.a) * within);
}

// Which way a stalk stands there.
vec3 Stalk(vec3 pressed) { return mix(vec3(0.0, 1.0, 0.0), vec3(pressed.x, 0.16, pressed.y), pressed.z); }
)";

// Other plants keep their own meshes.
constexpr const char* k_SoftlyMoved = R"(
vec3 Moved(vec3 world) {
    float height = max(world.y - (toWorld * vec4(a_PlaceAndScale.xyz, 1.0)).y, 0.0);
    return world + height * (Stalk(Pressed(world)) - vec3(0.0, 1.0, 0.0));
}
)";

// A blade covers a dozen pixels, of which a software rasteriser shades a hundred: so all is worked out here. It is lit
// as level ground is, and grows out of the ground's colour.
constexpr const char* k_BladeVertex = R"(
layout(location = 8) in vec3 a_Ground;
uniform sampler2DShadow _SunMap;
uniform float _Splay;
uniform float _RootShade;
uniform float _TipShade;
uniform float _OwnColor;
uniform float _OwnLight;
uniform float _Bruise;
uniform float _Shadowless;
out vec3 v_Color;

vec3 LightAt(vec3 place, float away) {
    float lit = textureLod(_SunMap, (worldToSunMap * vec4(place + toSun * 2.0 * shadowTexel, 1.0)).xyz, 0.0);
    lit = max(lit, max(_Shadowless, smoothstep(0.85 * shadowDistance - 0.01, shadowDistance, away)));
    vec3 light = _OwnLight + skyLight + sunLight * toSun.y * min(lit, Sunshine(InClouds(place)));
#ifdef LAMPS // even a loop that never runs costs a third of the blade
    for (int i = 0; i < lampCount; ++i) {
        vec3 ray = place - lamps[i].position;
        float far = length(ray) + 1e-4, fade = max(0.0, 1.0 - far * lamps[i].perRange);
        float cone = clamp((dot(ray, lamps[i].direction) / far - lamps[i].cosOuter) * lamps[i].perPenumbra, 0.0, 1.0);
        light += lamps[i].color * (0.5 * fade * fade * cone * cone);
    }
#endif
    return light;
}

void main() {
    float scale = a_PlaceAndScale.w, share = a_Normal.y;
    vec3 outwards = Turn(vec3(a_Position.x, 0.0, a_Position.z)), foot = a_PlaceAndScale.xyz + outwards * scale;
    vec3 pressed = Pressed(foot), toEye = eye - foot;
    vec3 along = Stalk(pressed) + outwards * _Splay;
    vec3 aside = normalize(cross(along, toEye) + right * 1e-3);
    gl_Position = worldToClip * Bent(foot + (along * a_Position.y + aside * a_Normal.x * WIDEST) * scale);

    vec3 ground = Linear(a_Ground), own = Linear(a_ColorAndSlot.rgb * (1.0 / 255.0));
    vec3 tip = mix(ground * _TipShade, own, _OwnColor) * a_TurnAndBrightness.z;
    vec3 albedo = mix(ground * _RootShade, tip, share * (1.0 - 0.8 * pressed.z)) * tint.rgb * (1.0 - _Bruise * pressed.z);
    float away = length(toEye);
    v_Color = Develop(mix(albedo * LightAt(foot + vec3(0.0, 0.3, 0.0), away), fogColor, Fog(foot, away)));
}
)";

constexpr const char* k_BladeFragment = R"(
in vec3 v_Color;
out vec4 o_Color;

void main() { o_Color = vec4(v_Color, 1.0); }
)";

// Both draws are of a square. That of the last mask is the mask's size; that of a stamp lies along its top.
constexpr const char* k_MaskVertex = R"(
uniform mat4 _ToPrevMatrix;
out vec2 v_Before, v_OnSquare;
flat out vec4 v_Axes;

void main() {
    gl_Position = worldToClip * vec4(WorldPosition(), 1.0);
    v_Before = 0.5 + (_ToPrevMatrix * vec4(a_Position, 1.0)).xy;
    v_OnSquare = 2.0 * a_Position.xy;
    v_Axes = vec4(normalize(toWorld[0].xz + 1e-6), normalize(toWorld[1].xz + 1e-6));
}
)";

// What fades by 2 of 255 is gone after 128 updates, of which a headless game keeps enough.
constexpr const char* k_MaskFragment = R"(
uniform sampler2D _PrevPosTex;
uniform vec4 _TopDownVelocity;
uniform vec4 _MaskImpact;
in vec2 v_Before, v_OnSquare;
flat in vec4 v_Axes;
out vec4 o_Color;

vec4 Mask(vec2 way, float strength) { return vec4(0.5 + 0.5 * way, 0.0, 1.0) * strength; }

// What has just been pressed is combed the way that the truck goes.
vec4 Faded() {
    vec4 before = textureLod(_PrevPosTex, v_Before, 0.0);
    vec2 way = (2.0 * before.rg - before.a) / max(before.a, 0.01);
    way += _TopDownVelocity.xz * step(0.97, before.a);
    bool wasWithin = max(abs(v_Before.x - 0.5), abs(v_Before.y - 0.5)) < 0.5;
    return Mask(way / max(length(way), 1.0), wasWithin ? max(before.a - 2.0 / 255.0, 0.0) : 0.0);
}

// Away from its middle.
vec4 Stamp() {
    vec2 way = v_Axes.xy * v_OnSquare.x * 2.0 + v_Axes.zw * v_OnSquare.y * 0.5, squared = v_OnSquare * v_OnSquare;
    return Mask(way / max(length(way), 1.0), 1.0 - smoothstep(0.35, 1.0, dot(squared, squared)));
}

void main() { o_Color = Faded() * _MaskImpact.x + Stamp() * _MaskImpact.y; }
)";

const Shader
    k_Fluff("Effects/Fluff", RenderQueue::Opaque, {"LAMPS"},
            {MeshPass({.raster = {CullMode::Off}},
                      "#define WIDEST " + std::to_string(k_WidestBlade) + glsl::k_Clouds + k_Pressed + k_BladeVertex,
                      k_BladeFragment)});

const Shader k_Soft = shaders::LitAndMoved("Surface/Soft", std::string(k_Pressed) + k_SoftlyMoved);

const Shader k_Mask("Effects/FoliageMask", RenderQueue::Transparent, {},
                    {{"Mask",
                      PassType::Normal,
                      {k_BlendPremultiplied, {false, Comparison::Disabled}, {CullMode::Off}},
                      std::string(glsl::k_MeshVertex) + k_MaskVertex,
                      k_MaskFragment}});

} // namespace
} // namespace game
