// The paste of the see-through view. It lands only where something nearer has been drawn.
#include "engine/render/shaders/Shader.h"
#include "engine/render/shaders/ShaderLibrary.h"
#include "game/rendering/reveal/CarRevealPortal.h"

namespace game {

namespace {

// v_Mask is measured before ASKS moves the vertex, so the question covers the same disc as the
// paste. v_Clip carries w in its last place, because the division has to wait for the fragment to
// be right in perspective.
const std::string k_Vertex = glsl::k_MeshVertex + std::string(R"(
uniform vec4 _CarRevealCarPosition;
uniform vec4 _CarRevealCarUp;
uniform vec4 _CarRevealMaskRight;
uniform vec4 _CarRevealMaskUp;
out vec3 v_Mask; // across the disc, and metres above the truck
out vec3 v_Clip;

void main() {
    vec3 world = WorldPosition(), offset = world - _CarRevealCarPosition.xyz;
    v_Mask = vec3(dot(offset, _CarRevealMaskRight.xyz), dot(offset, _CarRevealMaskUp.xyz), dot(offset, _CarRevealCarUp.xyz));
#ifdef ASKS
    world += 0.8 * normalize(eye - _CarRevealCarPosition.xyz); // past the truck's own ends
#endif
    gl_Position = worldToClip * vec4(world, 1.0);
    v_Clip = gl_Position.xyw;
}
)");

// The cover is the soft rim times the fade at the bottom, frayed by the pattern. With an edge fade
// of 4, half way out gives 0.5 * 4, clamped to 1, and nine tenths out gives 0.4. ASKS drops what
// is covered by less than 0.1, so a faint rim alone doesn't count as showing.
constexpr const char* k_Fragment = R"(
uniform sampler2D _CarRevealTex;
uniform vec4 _CarRevealRect;
uniform sampler2D _CarRevealPattern;
uniform vec4 _CarRevealPatternParams;
uniform float _CarRevealOpacity;
uniform float _CarRevealEdgeFade;
uniform float _CarRevealBottomBelowCar;
uniform float _CarRevealBottomFade;
uniform vec4 _CarRevealTint;
in vec3 v_Mask;
in vec3 v_Clip;
out vec4 o_Color;

void main() {
    float inside = clamp((1.0 - length(v_Mask.xy)) * _CarRevealEdgeFade, 0.0, 1.0) *
                   clamp((v_Mask.z + _CarRevealBottomBelowCar) / max(_CarRevealBottomFade, 0.01), 0.0, 1.0);
    float fray = texture(_CarRevealPattern, 0.5 + 0.5 * v_Mask.xy).a * _CarRevealPatternParams.z;
    float cover = clamp((inside * _CarRevealPatternParams.x - fray) * _CarRevealPatternParams.y, 0.0, 1.0);
#ifdef ASKS
    if (cover < 0.1)
        discard;
#endif
    // Its alpha is 0 where nothing was drawn, as where all ground is nearer than the slab: what is there stays.
    vec4 seen = texture(_CarRevealTex, (0.5 + 0.5 * v_Clip.xy / v_Clip.z) * _CarRevealRect.xy + _CarRevealRect.zw);
    o_Color = vec4(mix(seen.rgb, sqrt(_CarRevealTint.rgb), _CarRevealTint.a), cover * seen.a * _CarRevealOpacity);
}
)";

// The head goes before both stages, so a define in it reaches each. A pass that doesn't paint has
// a write mask of 0 and leaves the colours alone.
ShaderPass Pass(const char* name, bool paints, DepthState depth, const std::string& head = "") {
    BlendState blend = k_BlendByAlpha;
    blend.writeMask = paints ? BlendState::Red | BlendState::Green | BlendState::Blue : 0;
    return {name, PassType::Normal, {blend, depth, {CullMode::Off}}, head + k_Vertex, head + k_Fragment};
}

// Greater passes where the mesh lies behind what is drawn already, that is, where something hides
// it. Mark writes its own depth there, and Repaste lands by Equal where that depth still stands;
// this needs both to compute the same position.
const Shader k_CarReveal("Effects/CarReveal", CarRevealPortal::PasteRenderQueue, {},
                         {Pass("Paste", true, {false, Comparison::Greater}),
                          Pass("Mark", false, {true, Comparison::Greater}),
                          Pass("Repaste", true, {false, Comparison::Equal}),
                          Pass("Ask", false, {false, Comparison::Greater}, "#define ASKS\n")});

} // namespace

} // namespace game
