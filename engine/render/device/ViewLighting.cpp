#include "engine/render/device/ViewLighting.h"

#include "engine/core/Clock.h"
#include "engine/render/Quality.h"
#include "engine/render/camera/Frustum.h"
#include "engine/render/lighting/Atmosphere.h"
#include "engine/render/lighting/Light.h"
#include "engine/render/lighting/PostVolume.h"

#include <bit>
#include <glm/gtc/matrix_transform.hpp>

namespace engine {
namespace {

constexpr float k_CasterReach = 80; // metres towards the sun from which shadows still fall into the view
constexpr float k_SunMapGrain = 16; // metres; the map's extent changes in such steps, so that its texels stand still
constexpr float k_LampMapNear = 0.4f;

// As the shader develops a linear colour for the display.
Vec3 Developed(const Vec3& color) {
    return glm::pow(color / (color + 0.62f) * 1.42f, Vec3(1 / 2.2f));
}

Mat4 ClipToMap() {
    return ComposeMatrix(Vec3(0.5f), {}, Vec3(0.5f));
}

void SetAtmosphere(View& view) {
    ViewValues& values = view.values;
    if (Atmosphere::AllEnabled().empty()) {
        values.skyLight = values.groundLight = Vec3(0.3f);
        view.clearColor = {};
        return;
    }
    const Atmosphere& air = *Atmosphere::AllEnabled().back();
    values.skyLight = air.skyColor.Linear() * air.skyIntensity;
    values.groundLight = air.groundColor.Linear() * air.groundIntensity;
    values.fogColor = air.fogColor.Linear();
    values.fogStart = air.fogStart;
    values.fogEnd = std::max(air.fogEnd, air.fogStart + 0.01f);
    values.fogMost = air.fogMost;
    values.hollowLevel = values.eye.y - air.hollowStart;
    values.hollowDepth = std::max(air.hollowDepth, 0.01f);
    view.clearColor = Developed(values.fogColor * values.exposure);
}

// The box around the shadowed part of the view, in the sun's view space.
Bounds ShadowedBox(const Viewpoint& viewpoint, float distance, const Mat4& worldToSun) {
    const Mat4 viewToSun = worldToSun * glm::inverse(ViewMatrix(viewpoint.position, viewpoint.rotation));
    const Mat4 clipToView = glm::inverse(viewpoint.viewToClip);
    const float share = InverseLerp(viewpoint.nearClip, viewpoint.farClip, distance);
    Bounds box;
    for (const Vec2& corner : {Vec2(-1, -1), Vec2(1, -1), Vec2(-1, 1), Vec2(1, 1)}) {
        const Vec4 near = clipToView * Vec4(corner, -1, 1), far = clipToView * Vec4(corner, 1, 1);
        box.Include(Vec3(viewToSun * (near / near.w)));
        box.Include(Vec3(viewToSun * Lerp(near / near.w, far / far.w, share)));
    }
    return box;
}

void FitSunMap(View& view, const Viewpoint& viewpoint, const Light& sun) {
    const QualitySettings& quality = Quality::Settings();
    ViewValues& values = view.values;
    // A small picture gains nothing from a large map.
    const int size = std::min<int>(quality.shadowMapSize, std::bit_floor(unsigned(view.viewport.width) * 11 / 5));
    const Mat4 worldToSun = ViewMatrix({}, sun.GetObject().Rotation());
    const Bounds box = ShadowedBox(viewpoint, quality.shadowDistance, worldToSun);
    const Vec2 extent = glm::ceil(Vec2(box.Size()) * 1.02f / k_SunMapGrain) * k_SunMapGrain;
    const Vec2 texel = extent / float(size);
    const Vec2 low = glm::floor((Vec2(box.Center()) - extent / 2.0f) / texel) * texel, high = low + extent;

    view.sunMap.size = size;
    view.sunMap.worldToClip =
        glm::orthoRH_NO(low.x, high.x, low.y, high.y, -box.max.z - k_CasterReach, -box.min.z) * worldToSun;
    values.worldToSunMap = ClipToMap() * view.sunMap.worldToClip;
    values.shadowDistance = quality.shadowDistance;
    values.shadowTexel = std::max(texel.x, texel.y);
    values.shadowStep = 1.0f / float(size);
    values.shadowTaps = sun.shadows == LightShadows::Soft ? float(quality.shadowTaps) : 1;
}

void SetSun(View& view, const Viewpoint& viewpoint) {
    const Light* sun = nullptr;
    for (const Light* light : Light::AllEnabled())
        if (light->kind == LightKind::Sun)
            sun = light;
    if (!sun)
        return;
    view.values.toSun = -sun->GetObject().Forward();
    view.values.sunLight = sun->color.Linear() * sun->intensity;
    if (viewpoint.withShadows && sun->shadows != LightShadows::None)
        FitSunMap(view, viewpoint, *sun);
}

LampValues ValuesOf(const Light& lamp) {
    LampValues values{.position = lamp.GetObject().Position(),
                      .range = lamp.range,
                      .direction = lamp.GetObject().Forward(),
                      .color = lamp.color.Linear() * lamp.intensity};
    if (lamp.kind == LightKind::Spot) {
        const float halfAngle = lamp.spotAngle / 2 * k_DegreesToRadians;
        values.cosOuter = std::cos(halfAngle);
        values.cosInner = std::cos(0.45f * halfAngle);
    }
    return values;
}

void SetLampMap(View& view, const Light& spot, int place) {
    view.lampMap.size = Quality::Settings().shadowMapSize / 4;
    view.lampMap.worldToClip =
        glm::perspectiveRH_NO(spot.spotAngle * k_DegreesToRadians, 1.0f, k_LampMapNear, spot.range) *
        ViewMatrix(spot.GetObject().Position(), spot.GetObject().Rotation());
    view.values.worldToLampMap = ClipToMap() * view.lampMap.worldToClip;
    view.values.shadowedLamp = place;
}

// Those that reach into the view, the strongest as seen from the eye first.
std::span<const Light* const> RankLamps(const View& view) {
    static std::vector<const Light*> s_Ranked;
    s_Ranked.clear();
    const Frustum frustum(view.values.worldToClip);
    for (const Light* light : Light::AllEnabled())
        if (light->kind != LightKind::Sun && light->range > 0 &&
            frustum.Touches(Bounds::Around(light->GetObject().Position(), Vec3(2 * light->range))))
            s_Ranked.push_back(light);
    std::ranges::sort(s_Ranked, std::greater{}, [&](const Light* lamp) {
        return lamp->intensity * lamp->range / (1 + Distance(lamp->GetObject().Position(), view.values.eye));
    });
    return s_Ranked;
}

void SetLamps(View& view, const Viewpoint& viewpoint) {
    const auto lamps = RankLamps(view);
    const bool withShadows = viewpoint.withShadows && Quality::Tier() == GraphicsTier::High;
    view.lampCount = std::min({int(lamps.size()), Quality::Settings().lamps, ViewValues::k_MostLamps});
    for (int i = 0; i < view.lampCount; ++i) {
        const Light& lamp = *lamps[i];
        view.values.lamps[i] = ValuesOf(lamp);
        if (withShadows && view.lampMap.size == 0 && lamp.kind == LightKind::Spot && lamp.shadows != LightShadows::None)
            SetLampMap(view, lamp, i);
    }
}

} // namespace

void LightView(View& view, const Viewpoint& viewpoint) {
    view.values = {.worldToClip = viewpoint.WorldToClip(),
                   .eye = viewpoint.position,
                   .time = Clock::GameTime(),
                   .right = viewpoint.rotation * k_Right,
                   .exposure = std::exp2(PostVolume::PostExposureFor(viewpoint.volumeLayers)),
                   .up = viewpoint.rotation * k_Up};
    view.sunMap.size = view.lampMap.size = 0;
    SetAtmosphere(view);
    SetSun(view, viewpoint);
    SetLamps(view, viewpoint);
}

} // namespace engine
