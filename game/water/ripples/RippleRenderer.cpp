/*
 * Lays a flat square on the liquid for each active ripple whose ray from the camera runs down to
 * it. The surface controller supplies the camera and two parallel lists; AddTo casts each place
 * back from the screen onto the liquid's level, sizes the square by the ripple's reach and hands
 * both vectors to the shader, which draws the rings.
 */
#include "game/water/ripples/RippleRenderer.h"

#include "engine/render/camera/Camera.h"
#include "engine/render/device/ViewBuilder.h"
#include "engine/render/shaders/MeshPass.h"
#include "game/water/LiquidSettings.h"
#include "game/water/WaterSurfaceController.h"

namespace game {

DESCRIBE(RippleRenderer) {
    BASE(Drawable);
}

namespace {

// In metres.
constexpr float k_FirstRadius = 1, k_WidestRadius = 5, k_RadiusPerWay = 2;
constexpr float k_Lift = 0.04f; // above the liquid

// The world matrix carries the size: half the length of its first column is the radius. Light and
// fog are worked out for the middle, so one color serves the whole square.
constexpr const char* k_Vertex = R"(
uniform vec4 _FoamColor;
out vec2 v_FromMiddle;
flat out vec3 v_Color;
flat out float v_Radius;

void main() {
    vec3 world = WorldPosition();
    gl_Position = worldToClip * vec4(world, 1.0);
    v_FromMiddle = world.xz - toWorld[3].xz;
    v_Radius = 0.5 * length(toWorld[0].xyz);
    vec3 light = _FoamColor.rgb * (skyLight + sunLight * max(toSun.y, 0.0));
    v_Color = Develop(mix(light, fogColor, Fog(toWorld[3].xyz, distance(toWorld[3].xyz, eye))));
}
)";

// The 2.0 and 1.0 in crest repeat k_RadiusPerWay and k_FirstRadius, so the sine is zero at the
// square's edge while the radius is uncapped; change them together.
constexpr const char* k_Fragment = R"(
uniform vec4 _RipplePosAndTime;
uniform vec4 _RippleSpecs;
in vec2 v_FromMiddle;
flat in vec3 v_Color;
flat in float v_Radius;
out vec4 o_Color;

// Crests run outwards; foam rides on the first.
void main() {
    float away = length(v_FromMiddle), behind = v_Radius - away;
    float crest = smoothstep(0.2, 0.9, sin(8.0 * (2.0 * _RippleSpecs.y + 1.0 - away)));
    float waves = 0.22 * _RipplePosAndTime.w * clamp(1.0 - 0.55 * behind, 0.0, 1.0);
    float foam = 0.4 * _RipplePosAndTime.z * clamp(1.5 - 2.0 * behind, 0.0, 1.0);
    o_Color = vec4(v_Color, min(crest * (waves + foam), 0.7) * clamp(8.0 * behind, 0.0, 1.0));
}
)";

const Shader k_Rings("Effects/Ripple", RenderQueue::Transparent, {}, {MeshPass(k_Overlaid, k_Vertex, k_Fragment)});

} // namespace

void RippleRenderer::AddTo(ViewBuilder& view) {
    const Ref<WaterSurfaceController> surface = Get<WaterSurfaceController>();
    const Ref<Camera> camera = surface && surface->ActiveRippleCount() > 0 ? surface->RippleCamera() : nullptr;
    if (!camera)
        return;
    if (const Ref<LiquidSettings> liquid = surface->LiquidPreset())
        Properties().Set("_FoamColor", liquid->ParticleColors.back());

    // A ripple lies where the ray through its place on the screen meets the liquid.
    const Mat4 clipToWorld = glm::inverse(camera->ViewToClip() * camera->WorldToView());
    const Vec3 eye = camera->GetObject().Position();
    const float level = GetObject().Position().y + k_Lift;
    for (int i = 0; i < surface->ActiveRippleCount(); ++i) {
        const Vec4 &place = surface->RipplePositionsAndTime()[i], &specs = surface->RippleSpecs()[i];
        // UV runs down from the top left, clip space up from the middle: (0, 0) becomes (-1, 1).
        const Vec4 point = clipToWorld * Vec4(2 * place.x - 1, 1 - 2 * place.y, 0, 1);
        const Vec3 ray = Vec3(point) / point.w - eye;
        // The ray must fall and start above the level, or the division below would fail or find a
        // point behind the eye.
        if (!(ray.y < 0 && eye.y > level))
            continue;
        // A reach of 0.5 gives a radius of 1 + 2 * 0.5 = 2 m and a square 4 m across; an endless
        // reach is cut to 10 m across.
        const float across = 2 * std::min(k_FirstRadius + k_RadiusPerWay * specs.x, k_WidestRadius);
        const Mat4 toWorld = ComposeMatrix(eye + ray * ((level - eye.y) / ray.y), FromEuler(90, 0, 0), Vec3(across));
        Properties().Set("_RipplePosAndTime", place);
        Properties().Set("_RippleSpecs", specs);
        view.Add(k_Rings.Passes().front(), Properties(), toWorld, m_Square.LocalBounds().Transformed(toWorld),
                 m_Square);
    }
}

} // namespace game
