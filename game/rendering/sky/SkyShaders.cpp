// The sky around the truck's cab, and the glass that shows it.
#include "engine/render/shaders/MeshPass.h"
#include "game/Game.h"

namespace game {
namespace {

// A small ball around the views, drawn behind everything: from outside, the cab hides it.
constexpr const char* k_DomeVertex = R"(
out vec3 v_Direction;

void main() {
    vec3 world = WorldPosition();
    v_Direction = world - toWorld[3].xyz;
    gl_Position = worldToClip * vec4(world, 1.0);
    gl_Position.z = 0.99999 * gl_Position.w;
}
)";

constexpr const char* k_DomeFragment = R"(
uniform sampler2D _MainTex;
uniform sampler2D _OldTex;
uniform vec4 _MainTexOffset;
uniform vec4 _OldTexOffset;
uniform float _OldTexImpact;
in vec3 v_Direction;
out vec4 o_Color;

void main() {
    vec2 uv = vec2(atan(v_Direction.x, v_Direction.z) / 3.14159, 1.6 * normalize(v_Direction).y);
    vec4 sky = mix(textureLod(_MainTex, uv + _MainTexOffset.xy, 0.0), textureLod(_OldTex, uv + _OldTexOffset.xy, 0.0), _OldTexImpact);
#ifdef CLOUDS
    o_Color = vec4(min(sky.rgb * 1.25 + max(sky.r, max(sky.g, sky.b)) * 0.3, 1.0), sky.a * smoothstep(0.0, 0.2, uv.y));
#else
    o_Color = vec4(sky.rgb, 1.0);
#endif
}
)";

const Shader k_Sky("Effects/Sky", RenderQueue::LastOpaque, {"CLOUDS"},
                   {MeshPass({k_BlendByAlpha, k_BehindOrOn, {CullMode::Front}}, k_DomeVertex, k_DomeFragment)});

// Flat panes would mirror one spot each to so long a lens. The view is spread over the cab as over one round pane.
constexpr const char* k_GlassVertex = R"(
out vec2 v_Uv;
flat out vec2 v_GlintAndFog;

void main() {
    vec3 world = WorldPosition();
    v_Uv = 0.5 + vec2(-dot(world - toWorld[3].xyz, right) / 2.0, a_Position.y / 0.5);
    v_GlintAndFog = vec2(0.3 * (a_Blend.r - 1.0), Fog(world, distance(world, eye)));
    gl_Position = worldToClip * Bent(world);
}
)";

// The limit's y is 3 less the least that the three channels of a reflection add up to.
constexpr const char* k_GlassFragment = R"(
uniform sampler2D _MainTex;
uniform vec4 _ReflectionShadowLimit;
in vec2 v_Uv;
flat in vec2 v_GlintAndFog;
out vec4 o_Color;

void main() {
    vec3 seen = textureLod(_MainTex, v_Uv, 0.0).rgb * sqrt(tint.rgb);
    seen += max(3.0 - _ReflectionShadowLimit.y - seen.r - seen.g - seen.b, 0.0) / 3.0;
    o_Color = vec4(mix(seen, vec3(1.0), v_GlintAndFog.x) * pow(exposure, 0.45), tint.a * (1.0 - v_GlintAndFog.y));
}
)";

const Shader k_Glass("Effects/Windscreen", RenderQueue::StencilMask, {},
                     {MeshPass(k_OverlaidClosely, k_GlassVertex, k_GlassFragment)});

} // namespace
} // namespace game
