// What shows the game's own lights. Each is a small draw over the finished surfaces, so the rest of a picture pays
// nothing for it.
#include "engine/render/shaders/MeshPass.h"
#include "game/Game.h"

namespace game {
namespace {

// Adds light, the less the brighter the pixel is already.
constexpr BlendState k_Lighten{BlendFactor::One, BlendFactor::OneMinusSrcColor, BlendFactor::Zero, BlendFactor::One};

ShaderPass LightPass(const RenderState& state, const char* vertex, const char* fragment) {
    return MeshPass(state, vertex, "out vec4 o_Color;\n" + std::string(fragment));
}

// Without depth: what is drawn last wins.
const Shader k_VolumeIndex("Effects/VolumeLightIndex", RenderQueue::Opaque, {},
                           {LightPass({.depth = {.writes = false, .comparison = Comparison::Disabled}}, R"(
void main() { gl_Position = worldToClip * vec4(WorldPosition(), 1.0); }
)",
                                      R"(
uniform vec4 _IndexColor;
void main() { o_Color = _IndexColor; }
)")});

// The colour of the volume light that holds at each pixel. With BEAM the mesh is a cone from z = 0 to 1, which fades
// towards its end and its outline as lit mist does.
const Shader k_VolumeLight("Effects/VolumeLight", RenderQueue::Transparent, {"BEAM"},
                           {LightPass({k_Lighten, k_BehindOrOn}, R"(
out vec3 v_Clip, v_OnMesh;
flat out vec2 v_ToEye;

void main() {
    gl_Position = worldToClip * vec4(WorldPosition(), 1.0);
    v_Clip = gl_Position.xyw;
    v_OnMesh = a_Position;
    v_ToEye = normalize((inverse(mat3(toWorld)) * (eye - toWorld[3].xyz)).xy + 1e-6);
}
)",
                                      R"(
uniform sampler2D _VolumeLightsTex;
uniform sampler2D _VolumeLightsEffects;
uniform float _VolumeLightCount;
in vec3 v_Clip, v_OnMesh;
flat in vec2 v_ToEye;

void main() {
    vec2 place = min(0.5 + 0.5 * v_Clip.xy / v_Clip.z, 0.9999) * vec2(textureSize(_VolumeLightsTex, 0));
    float slot = round(texelFetch(_VolumeLightsTex, ivec2(place), 0).r * _VolumeLightCount);
    vec4 light = texelFetch(_VolumeLightsEffects, ivec2(slot, 0), 0);
    float strength = min(slot, 1.0) * light.a;
#ifdef BEAM
    float facing = clamp(dot(normalize(v_OnMesh.xy + 1e-6), v_ToEye), 0.0, 1.0), left = 1.0 - v_OnMesh.z;
    strength *= facing * facing * left * left;
#endif
    o_Color = vec4(light.rgb * strength, 0.0);
}
)")});

// Faces are flat, and bevels run along every edge of the truck: those that the eye grazes are its rim.
const Shader k_Rimlight("Effects/Rimlight", RenderQueue::Transparent, {},
                        {LightPass({k_Lighten, k_BehindOrOn}, R"(
uniform vec4 _RimlightPosX;
uniform vec4 _RimlightPosY;
uniform vec4 _RimlightPosZ;
uniform vec4 _RimlightIntensity4;
uniform vec4 _RimlightInvRange4;
uniform vec4 _RimlightDirX;
uniform vec4 _RimlightDirY;
uniform vec4 _RimlightDirZ;
uniform vec4 _RimlightColor[4];
flat out vec3 v_Rim;

void main() {
    vec3 world = WorldPosition(), normal = WorldNormal(), back = cross(up, right);
    gl_Position = worldToClip * vec4(world, 1.0);

    vec4 x = _RimlightPosX - world.x, y = _RimlightPosY - world.y, z = _RimlightPosZ - world.z;
    vec4 away = sqrt(x * x + y * y + z * z) + 1e-4;
    vec4 aim = -(_RimlightDirX * (x * right.x + y * right.y + z * right.z) + _RimlightDirY * (x * up.x + y * up.y + z * up.z) +
                 _RimlightDirZ * (x * back.x + y * back.y + z * back.z)) / away;
    vec4 facing = clamp(0.6 * (x * normal.x + y * normal.y + z * normal.z) / away + 0.4, 0.0, 1.0);
    vec4 strength = _RimlightIntensity4 * smoothstep(0.0, 0.6, 1.0 - away * _RimlightInvRange4) * smoothstep(0.5, 0.95, aim) * facing;
    float grazing = 1.0 - max(0.0, dot(normal, normalize(eye - world)));
    vec3 color = mat4x3(_RimlightColor[0].rgb, _RimlightColor[1].rgb, _RimlightColor[2].rgb, _RimlightColor[3].rgb) * strength;
    v_Rim = min(color * grazing * grazing * grazing, 1.0);
}
)",
                                   R"(
flat in vec3 v_Rim;
void main() { o_Color = vec4(v_Rim, 0.0); }
)")});

// One colour that shines by itself: the texture's, at the height that an Offsetable chooses.
const Shader k_Window("Effects/Window", RenderQueue::Opaque, {},
                      {LightPass({}, R"(
uniform sampler2D _MainTex;
uniform float _MainTexOffsetY;
flat out vec3 v_Color;

// The look's alpha is how much it shines through fog.
void main() {
    vec3 world = WorldPosition();
    gl_Position = worldToClip * vec4(world, 1.0);
    vec4 look = textureLod(_MainTex, vec2(0.5, _MainTexOffsetY), 0.0);
    v_Color = mix(look.rgb, Develop(fogColor), Fog(world, distance(world, eye)) * (1.0 - 0.8 * look.a));
}
)",
                                 R"(
flat in vec3 v_Color;
void main() { o_Color = vec4(v_Color, 1.0); }
)")});

// The glow around such a window, on a square before it.
const Shader k_WindowGlow("Effects/WindowGlow", RenderQueue::Transparent, {},
                          {LightPass({k_Lighten, k_BehindOrOn}, R"(
uniform sampler2D _MainTex;
uniform float _MainTexOffsetY;
flat out vec3 v_Color;
out vec2 v_FromMiddle;

void main() {
    gl_Position = worldToClip * vec4(WorldPosition(), 1.0);
    vec4 look = textureLod(_MainTex, vec2(0.5, _MainTexOffsetY), 0.0);
    v_Color = look.rgb * look.a * tint.rgb;
    v_FromMiddle = 2.0 * a_Uv - 1.0;
}
)",
                                     R"(
flat in vec3 v_Color;
in vec2 v_FromMiddle;

void main() {
    float near = max(0.0, 1.0 - length(v_FromMiddle));
    o_Color = vec4(v_Color * near * near, 0.0);
}
)")});

// For a WorldText that shows only within the UVLightSphere.
const Shader k_HiddenPaint("Effects/HiddenPaint", RenderQueue::Transparent, {},
                           {LightPass(k_Overlaid, R"(
uniform vec4 _UVSpherePos;
uniform vec4 _UVSphereParams;
out vec2 v_Uv;
out vec4 v_Paint;

void main() {
    vec3 world = WorldPosition();
    gl_Position = worldToClip * vec4(world, 1.0);
    float beyond = (distance(world, _UVSpherePos.xyz) - _UVSphereParams.x) / max(_UVSphereParams.y, 1e-5);
    v_Uv = a_Uv;
    v_Paint = vec4(a_Blend.rgb, a_Blend.a * (1.0 - clamp(beyond, 0.0, 1.0)));
}
)",
                                      R"(
uniform sampler2D _MainTex;
in vec2 v_Uv;
in vec4 v_Paint;
void main() { o_Color = v_Paint * textureLod(_MainTex, v_Uv, 0.0); }
)")});

} // namespace
} // namespace game
