/*
 * Picks one-off clips by liquid, body speed and depth. PlaySplash chooses among small, big and
 * giant splashes, and turns to PlaySubmerge when no splash is due and no wheel was wet. Both read
 * the state kept by the hub's LiquidSplashesComponent, so PlaySplash has to run before
 * PlayMovement counts the entering wheel, or the vehicle no longer passes for dry.
 */
#include "game/vehicle/sound/liquid/AuxLiquidSplashesComponent.h"

#include "game/vehicle/sound/SoundManager.h"

namespace game {

namespace {

constexpr float k_SplashSpeed = 4; // m/s
constexpr float k_DropletSpeed = 6;
constexpr float k_BigSplashSpeed = 8;
constexpr float k_GiantSplashDepth = 0.7f; // m

} // namespace

DESCRIBE(AuxLiquidSplashesComponent) {
    BASE(SoundComponent);
    FIELD(waterSplashSmallClips);
    FIELD(waterSplashBigClips);
    FIELD(waterSplashGiantClips);
    FIELD(waterMediumSubmergeClips);
    FIELD(waterUnderwaterBumpClips);
    FIELD(waterShallowBigClips);
    FIELD(carWindowDropletsClips);
    FIELD(mudSplashSmallClips);
    FIELD(mudSplashBigClips);
    FIELD(mudUnderwaterBumpClips);
}

AuxLiquidSplashesComponent::AuxLiquidSplashesComponent()
    : SoundComponent({.group = SoundGroup::Aux, .priority = 100, .defaultClip = "EngineFan"}) {}

void AuxLiquidSplashesComponent::PlaySplash(WaterSurfaceType surfaceType, float depthBelowSurface) {
    if (!source)
        return;
    const float speed = BodySpeed();
    const bool isFast = speed >= k_BigSplashSpeed;
    const bool wasDry = Hub().liquidSplashesComponent.wetWheels == 0;
    // A giant splash needs all four at once: water, at least 8 m/s, no wheel wet yet, and more
    // than 0.7 m of depth.
    const bool isGiant =
        surfaceType == WaterSurfaceType::Water && isFast && wasDry && depthBelowSurface > k_GiantSplashDepth;

    const SoundClips& small = surfaceType == WaterSurfaceType::Water ? waterSplashSmallClips : mudSplashSmallClips;
    const SoundClips& big = surfaceType == WaterSurfaceType::Water ? waterSplashBigClips : mudSplashBigClips;
    const SoundClips& splashes = isGiant ? waterSplashGiantClips : isFast ? big : small;

    // Below 4 m/s there is no splash. At 8 m/s a big one plays at 0.8 and a giant one at 1.6,
    // before the quieting factor.
    if (!splashes.empty() && speed >= k_SplashSpeed)
        PlayOnce(PickRandom(splashes), (isGiant ? 2 : 1) * speed / 10 * Hub().wheelSkidComponent.UpgradeQuieting());
    else if (wasDry)
        PlaySubmerge(surfaceType);
}

// Silent unless the wading loop is at k_Medium; the window droplets also need more than 6 m/s.
void AuxLiquidSplashesComponent::PlaySubmerge(WaterSurfaceType) {
    if (!source || Hub().liquidSplashesComponent.depthLevel != LiquidSplashesComponent::k_Medium)
        return;
    PlayOnce(PickRandom(waterMediumSubmergeClips), 1);
    if (BodySpeed() > k_DropletSpeed)
        PlayOnce(PickRandom(carWindowDropletsClips), 1);
}

void AuxLiquidSplashesComponent::PlayUnderwaterBump(WaterSurfaceType surfaceType, float volume) {
    PlayOnce(PickRandom(surfaceType == WaterSurfaceType::Water ? waterUnderwaterBumpClips : mudUnderwaterBumpClips),
             volume);
}

// Waves in mud make no sound.
void AuxLiquidSplashesComponent::PlayWaveSplash(WaterSurfaceType surfaceType, float volume) {
    if (surfaceType == WaterSurfaceType::Water)
        PlayOnce(PickRandom(waterShallowBigClips), volume);
}

} // namespace game
