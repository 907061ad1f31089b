/*
 * Gathers, during construction, the light values that a view's draws read, and afterwards tells
 * each draw which lamps matter to it. Sky and fog come first, then the sun and its map, then the
 * clouds, which scale the sunlight already stored, and last the lamps, ranked with the matrix and
 * eye set in the initialiser. LampsOn turns a box into a mask whose bits are slots of the lamp
 * list, and Apply turns such a mask into lamp values and shader keywords. A lamp that gets the
 * shadow map is moved to slot 0, so bit 0 also stands for the shadowed lamp.
 */
#include "engine/render/device/ViewLighting.h"

#include "engine/core/Clock.h"
#include "engine/render/Quality.h"
#include "engine/render/ShaderGlobals.h"
#include "engine/render/device/StillShadows.h"
#include "engine/render/lighting/Atmosphere.h"
#include "engine/render/lighting/Light.h"
#include "engine/render/lighting/PostVolume.h"
#include "engine/render/shaders/SurfaceShaders.h"

#include <bit>
#include <glm/gtc/matrix_transform.hpp>

namespace engine {
namespace {

constexpr float k_CasterReach = 80; // metres towards the sun from which shadows still fall into the view
// The map's near plane lies farther out because that leaves more depth precision for the rest of
// the range. The cone for culling begins almost at the lamp, so that boxes close to it still count
// as lit.
constexpr float k_LampMapNear = 0.4f, k_ConeNear = 0.02f; // metres
constexpr float k_WidestCone = 170;                       // degrees that a frustum can still hold

// As the shader develops a linear colour for the display.
Vec3 Developed(const Vec3& color) {
    // Zero stays zero and bright values level off: 1 becomes 1 / 1.62 * 1.42 = 0.88, then 0.94
    // after the gamma.
    return glm::pow(color / (color + 0.62f) * 1.42f, Vec3(1 / 2.2f));
}

Mat4 ClipToMap() {
    // Clip space runs from -1 to 1 and textures from 0 to 1, so each axis is halved and moved by a
    // half, depth included.
    return ComposeMatrix(Vec3(0.5f), {}, Vec3(0.5f));
}

// The box around the shadowed part of the view, in the sun's view space.
Bounds ShadowedBox(const Viewpoint& viewpoint, float distance, const Mat4& worldToSun) {
    const Mat4 viewToSun = worldToSun * glm::inverse(ViewMatrix(viewpoint.position, viewpoint.rotation));
    const Mat4 clipToView = glm::inverse(viewpoint.viewToClip);
    // A share of the depth range, not of the distance along a slanted ray: with near 1, far 101
    // and distance 51 it is 0.5. It is applied after the division by w, since clip depth doesn't
    // run evenly with distance in a perspective view.
    const float share = InverseLerp(viewpoint.nearClip, viewpoint.farClip, distance);
    Bounds box;
    for (const Vec2& corner : {Vec2(-1, -1), Vec2(1, -1), Vec2(-1, 1), Vec2(1, 1)}) {
        const Vec4 near = clipToView * Vec4(corner, -1, 1), far = clipToView * Vec4(corner, 1, 1);
        box.Include(Vec3(viewToSun * (near / near.w)));
        box.Include(Vec3(viewToSun * Lerp(near / near.w, far / far.w, share)));
    }
    return box;
}

LampValues ValuesOf(const Light& lamp) {
    // The range can't be zero here, for RankLamps passes over such lamps.
    LampValues values{.position = lamp.GetObject().Position(),
                      .perRange = 1 / lamp.range,
                      .direction = lamp.GetObject().Forward(),
                      .color = lamp.color.Linear() * lamp.intensity};
    if (lamp.kind == LightKind::Spot) {
        const float halfAngle = lamp.spotAngle / 2 * k_DegreesToRadians;
        values.cosOuter = std::cos(halfAngle);
        // One over the span of cosines between 45% of the half angle and the rim. A cone of 60
        // degrees has 0.972 and 0.866 there, which gives about 9.4; the floor keeps the result
        // finite for a cone without width.
        values.perPenumbra = 1 / std::max(std::cos(0.45f * halfAngle) - values.cosOuter, 1e-4f);
    }
    return values;
}

Mat4 WorldToCone(const Light& spot, float near) {
    return glm::perspectiveRH_NO(spot.spotAngle * k_DegreesToRadians, 1.0f, near, spot.range) *
           ViewMatrix(spot.GetObject().Position(), spot.GetObject().Rotation());
}

// Those that reach into the view, the strongest as seen from the eye first.
std::span<const Light* const> RankLamps(const ViewValues& view) {
    // The returned span points into this list, which keeps its memory from view to view. The next
    // call refills it, so a ranking must be used up before then.
    static std::vector<const Light*> s_Ranked;
    s_Ranked.clear();
    const Frustum frustum(view.worldToClip);
    for (const Light* light : Light::AllEnabled())
        if (light->kind != LightKind::Sun && light->range > 0 &&
            frustum.Touches(Bounds::Around(light->GetObject().Position(), Vec3(2 * light->range))))
            s_Ranked.push_back(light);
    std::ranges::sort(s_Ranked, std::greater{}, [&](const Light* lamp) {
        // Intensity 2 and range 10 score 4 from 4 metres away, and 20 at the eye itself, where the
        // 1 prevents a division by zero.
        return lamp->intensity * lamp->range / (1 + Distance(lamp->GetObject().Position(), view.eye));
    });
    return s_Ranked;
}

bool HasShadows(const Viewpoint& viewpoint) {
    return viewpoint.withShadows && Quality::Settings().shadowMapSize > 0;
}

} // namespace

ViewLighting::ViewLighting(const Viewpoint& viewpoint, const PixelRect& viewport, StillShadows* still)
    : values{.worldToClip = viewpoint.WorldToClip(),
             .eye = viewpoint.position,
             .time = Clock::GameTime(),
             .right = viewpoint.rotation * k_Right,
             .exposure = std::exp2(PostVolume::PostExposureFor(viewpoint.volumeLayers)),
             .up = viewpoint.rotation * k_Up,
             .pixel = 1.0f / Vec2(viewport.width, viewport.height)} {
    SetAtmosphere();
    SetSun(viewpoint, viewport.width, still);
    SetOpenAir();
    SetLamps(viewpoint);
}

LampMask ViewLighting::LampsOn(const Bounds& bounds, LampMask among) const {
    LampMask mask = 0;
    for (int i = 0; i < m_LampCount; ++i) {
        const auto& [lamp, cone] = m_Lamps[i];
        // The clamp finds the box's nearest point to the lamp, or the lamp's own position if it is
        // inside. With range 10 and a box 8 metres away, 0.8 is below 1 and the lamp counts. Spots
        // must also touch the box with their cone, unless they were given none.
        if ((among >> i & 1) &&
            Distance(glm::clamp(lamp.position, bounds.min, bounds.max), lamp.position) * lamp.perRange < 1 &&
            (!cone || cone->Touches(bounds)))
            mask |= 1u << i;
    }
    return mask;
}

KeywordMask ViewLighting::Apply(DrawValues& draw, LampMask lamps, const Shader& shader) const {
    KeywordMask keywords = Quality::Settings().fineShading ? shader.MaskOf("FINE_SHADING") : 0;
    if (lamps == 0)
        return keywords;
    // The mask must come from this same object, since its bits are slots here. Lamps are appended
    // after those that the draw already counts.
    for (int i = 0; i < m_LampCount; ++i)
        if (lamps >> i & 1)
            draw.lamps[draw.lampCount++] = m_Lamps[i].values;
    const KeywordMask bands = m_HasBands ? shader.MaskOf("LAMP_BANDS") : 0;
    keywords |= bands;
    // Bands are rare: their lamps are counted only for the slow machines, which spares variants.
    if (draw.lampCount <= 2 && !(bands && Quality::Settings().fineShading))
        keywords |= shader.MaskOf(draw.lampCount == 1 ? "ONE_LAMP" : "TWO_LAMPS");
    // SetLamps puts the lamp that owns the map in slot 0, so the first bit alone decides this.
    if (lampMap.size > 0 && (lamps & 1))
        keywords |= shader.MaskOf("LAMP_SHADOW");
    return keywords | shader.MaskOf("LAMPS");
}

void ViewLighting::SetAtmosphere() {
    if (Atmosphere::AllEnabled().empty()) {
        // Without an atmosphere an even grey lights from above and below, and the fog values and
        // the sky colour keep their defaults.
        values.skyLight = values.groundLight = Vec3(0.3f);
        return;
    }
    const Atmosphere& air = *Atmosphere::AllEnabled().back();
    values.skyLight = air.skyColor.Linear() * air.skyIntensity;
    values.groundLight = air.groundColor.Linear() * air.groundIntensity;
    values.fogColor = air.fogColor.Linear();
    // The exponential kinds are met closely by the same curve, begun at the eye or as far behind it.
    values.fogLead = air.fogMode == FogMode::Exponential ? 1 : 0;
    // With an end at 100, exponential fog starts at -100, and the remaining kind at 0, since its
    // lead is 0.
    values.fogStart = air.fogMode == FogMode::Linear ? air.fogStart : -values.fogLead * air.fogEnd;
    // Keeps the end beyond the start, so that the span between them is never zero or negative.
    values.fogEnd = std::max(air.fogEnd, values.fogStart + 0.01f);
    values.fogMost = air.fogEnabled ? air.fogMost : 0;
    values.hollowLevel = values.eye.y - air.hollowStart;
    values.hollowDepth = std::max(air.hollowDepth, 0.01f);
    skyColor = Developed(values.fogColor * values.exposure);
}

void ViewLighting::SetSun(const Viewpoint& viewpoint, int width, StillShadows* still) {
    const Ref<Light> sun = Light::Sun();
    if (!sun)
        return;
    values.toSun = -sun->GetObject().Forward();
    values.sunLight = sun->color.Linear() * sun->intensity;
    if (HasShadows(viewpoint) && sun->shadows != LightShadows::None && Quality::Settings().shadowDistance > 0)
        FitSunMap(viewpoint, width, *sun, still);
}

void ViewLighting::SetOpenAir() {
    const bool isOpenAir = !Atmosphere::AllEnabled().empty() && Atmosphere::AllEnabled().back()->isOpenAir;
    if (isOpenAir)
        values.distantLand = DistantLand::FromGlobals();

    const PropertyBlock& globals = ShaderGlobals::Properties();
    const Vec4 *scaling = globals.Find<Vec4>("_WorldTextureScaling"), *axis = globals.Find<Vec4>("_WorldTextureAxis");
    const Color* color = globals.Find<Color>("_WorldTextureColor");
    if (!scaling || !axis || !color)
        return;
    // Cast along the sun's rays, so that a tree is shaded with the ground that its shadow falls on.
    constexpr float k_LowestSun = 0.3f;
    // Metres of sideways shift per metre of height. The floor limits it when the sun is low or
    // below the horizon, where the division would otherwise explode or flip.
    const Vec3 slant = values.toSun / std::max(values.toSun.y, k_LowestSun), drift = *axis * scaling->z * values.time;
    // Dotted with a world position, this takes the point down along the sun's ray to height 0.
    // With a slant of 1, a treetop 10 metres up reads the cloud 10 metres to the side, where its
    // shadow lands.
    values.worldToCloudU = Vec4(1, -slant.x, 0, -drift.x) * scaling->x / 100.0f;
    values.worldToCloudV = Vec4(0, -slant.z, 1, -drift.z) * scaling->y / 100.0f;
    const float weight = isOpenAir ? 1 : color->a;
    values.cloudShade = scaling->w * weight;
    // Weight 0 leaves the sunlight as it was, and 1 multiplies it by the full colour. SetSun must
    // have stored it before.
    values.sunLight *= Lerp(Vec3(1), color->Linear(), weight);
}

void ViewLighting::FitSunMap(const Viewpoint& viewpoint, int width, const Light& sun, StillShadows* still) {
    const QualitySettings& quality = Quality::Settings();
    // A small picture gains nothing from a large map.
    const int size = std::min<int>(quality.shadowMapSize, std::bit_floor(unsigned(width) * 11 / 5));
    // Turned only, not moved, so the sun's space stays put while the camera travels.
    const Mat4 worldToSun = ViewMatrix({}, sun.GetObject().Rotation());
    const Bounds shadowed = ShadowedBox(viewpoint, quality.shadowDistance, worldToSun);
    const Bounds box = still ? still->Settle(worldToSun, size, shadowed) : StillShadows::Fitted(shadowed, size);

    sunMap.size = size;
    sunMap.worldToClip =
        glm::orthoRH_NO(box.min.x, box.max.x, box.min.y, box.max.y, -box.max.z - k_CasterReach, -box.min.z) *
        worldToSun;
    values.worldToSunMap = ClipToMap() * sunMap.worldToClip;
    values.shadowDistance = quality.shadowDistance;
    // World size of a texel along the longer side: 40 metres over 2048 texels is about 0.02.
    values.shadowTexel = std::max(box.Size().x, box.Size().y) / float(size);
    values.sunMapSize = float(size);
    values.shadowSoftness = sun.shadows == LightShadows::Soft ? 1 : 0;
}

void ViewLighting::SetLamps(const Viewpoint& viewpoint) {
    const auto lamps = RankLamps(values);
    const bool withShadows = HasShadows(viewpoint) && Quality::Tier() == GraphicsTier::High;
    // Bands are for places where lamps are all the light there is, and one that went out would be missed.
    m_HasBands = ShaderGlobals::HasKeyword(shaders::k_CustomLights);
    m_LampCount = std::min({int(lamps.size()), m_HasBands ? k_MostLamps : Quality::Settings().lamps, k_MostLamps});
    for (int i = 0; i < m_LampCount; ++i) {
        const Light& lamp = *lamps[i];
        m_Lamps[i].values = ValuesOf(lamp);
        // Lamps passed over here keep no cone, so LampsOn judges them by range alone. A range
        // within the map's near plane would turn the projection inside out.
        if (lamp.kind != LightKind::Spot || lamp.spotAngle > k_WidestCone || lamp.range <= k_LampMapNear)
            continue;
        m_Lamps[i].cone.emplace(WorldToCone(lamp, k_ConeNear));
        // A lamp may bring its own shadow matrix; one that can't be inverted means that it casts
        // nothing.
        const bool casts =
            lamp.shadows != LightShadows::None && (!lamp.shadowMatrix || glm::determinant(*lamp.shadowMatrix) != 0);
        // Only one lamp gets a map: the strongest spot that casts, as the list is in ranked order.
        if (withShadows && lampMap.size == 0 && casts) {
            lampMap = {Quality::Settings().shadowMapSize / 4,
                       lamp.shadowMatrix.value_or(WorldToCone(lamp, k_LampMapNear))};
            values.worldToLampMap = ClipToMap() * lampMap.worldToClip;
            // Both slots are filled by now and later rounds write only higher ones, so the swap
            // loses nothing.
            std::swap(m_Lamps[0], m_Lamps[i]);
        }
    }
}

} // namespace engine
