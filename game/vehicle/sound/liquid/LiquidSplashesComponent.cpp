/*
 * Keeps a wading loop in step with the wheels that enter and leave a liquid. PlayMovement and
 * StopMovement count wet wheels, AverageWheelsLevel turns their reports into one depth, and
 * VC_Update turns that depth into a level with its own clip and volume factor. Leaving and going
 * under both fade the loop, each with a flag that keeps VC_Update off the volume meanwhile.
 * AuxLiquidSplashesComponent and LiquidTurnComponent read the state held here.
 */
#include "game/vehicle/sound/liquid/LiquidSplashesComponent.h"

#include "engine/scene/Validation.h"
#include "game/vehicle/sound/SoundManager.h"

namespace game {

namespace {

constexpr int k_MostWheels = 4;
constexpr float k_MediumDepth = -0.2f; // m, counted from where the wheels hang on the body
constexpr float k_DeepDepth = 0.3f;
constexpr float k_FadeSeconds = 0.3f;

} // namespace

DESCRIBE(LiquidSplashesComponent) {
    BASE(SoundComponent);
    FIELD(waterMovementClips);
    FIELD(mudMovementClips);
    FIELD(shallowDepthVolume);
    FIELD(mediumDepthVolume);
    FIELD(deepDepthVolume);
    FIELD(waterResistance);
    FIELD(mudResistance);
    STATE(SurfaceType);
    STATE(wetWheels);
    STATE(depthLevel);
    STATE(depth);
    STATE(newVolume);
}

LiquidSplashesComponent::LiquidSplashesComponent()
    : SoundComponent({.group = SoundGroup::Aux, .priority = 100, .loop = true, .defaultClip = "EngineFan"}) {}

void LiquidSplashesComponent::OnEnabled() {
    wheels.reserve(k_MostWheels);
    newVolume = baseVolume;
    exitingLiquid = false;
    wetWheels = 0;
    BecomeDry();
}

void LiquidSplashesComponent::VC_Update() {
    // A running fade sets the volume itself; an update here would overwrite it in every frame.
    if (!exitingLiquid && !underwaterFade)
        UpdateVolume();
    SetDepthClip();
}

void LiquidSplashesComponent::PlayMovement(WaterSurfaceType surfaceType) {
    wetWheels = std::min(wetWheels + 1, k_MostWheels);
    SurfaceType = surfaceType;
    SetSurfaceClips();
    if (!source || clips.empty())
        return;

    // SetDepthClip ignores a dry vehicle, so a new entry has to count as shallow before the depth
    // is looked at.
    if (!IsPlaying()) {
        depthLevel = k_Shallow;
        liquidResistance = liquidDepthModifier = shallowDepthVolume;
    }
    UpdateVolume();
    SetDepthClip();

    // Asked again because SetDepthClip may just have started the loop for a deeper level. If the
    // depth is still shallow nothing has started yet, and the loop begins below.
    if (IsPlaying()) {
        Hub().auxLiquidSplashesComponent.PlaySubmerge(surfaceType);
    } else {
        ClearUnderwaterFade();
        exitingLiquid = false;
        RestartAtRandomTime(ClipAt(clips, depthLevel));
    }
}

// The loop ends only when the last wheel is out, the depth is under -0.2 m and the level is
// shallow; a body still deep in the liquid keeps it going.
void LiquidSplashesComponent::StopMovement() {
    wetWheels = std::max(wetWheels - 1, 0);
    if (wetWheels > 0 || depth >= k_MediumDepth || depthLevel != k_Shallow)
        return;
    Leave();
    StartRoutine(FadeOut(newVolume, k_FadeSeconds));
}

void LiquidSplashesComponent::ForceExit() {
    wetWheels = 0;
    // Old reports would otherwise count in the mean at the next entry.
    wheels.clear();
    averageWheelLevel = 0;
    Leave();
    if (!vehicleController)
        return;
    Hub().SetUnderwaterFilters(SoundManager::k_DryCutoff, SoundManager::k_DryCutoff);
    // If the fade can't be started, the loop is cut at once.
    if (IsPlaying() && !StartRoutine(FadeOut(newVolume, k_FadeSeconds)))
        Stop();
}

void LiquidSplashesComponent::Leave() {
    BecomeDry();
    exitingLiquid = true;
    if (vehicleController)
        Hub().snorkelComponent.StopSnorkel();
}

// The dry depth of -0.5 m lies under k_MediumDepth, so the next entry starts as shallow until a
// wheel reports its level.
void LiquidSplashesComponent::BecomeDry() {
    ClearUnderwaterFade();
    depth = k_DryDepth;
    depthLevel = k_Dry;
}

// Fades the loop once: underwaterFade stays set after the fade and blocks a second one, until a
// change of level, a new start or leaving clears it.
void LiquidSplashesComponent::Underwater() {
    if (underwaterFade || exitingLiquid || !IsPlaying())
        return;
    underwaterFade = true;
    underwaterFadeCoroutine = StartRoutine(FadeOut(newVolume, k_FadeSeconds));
}

void LiquidSplashesComponent::ClearUnderwaterFade() {
    underwaterFadeCoroutine.Stop();
    underwaterFade = false;
}

// The mean covers the wheels that have reported, not the wet ones: reports of 0.1 and 0.3 give
// 0.2. A fifth wheel is not recorded. The list has at least one entry by the time of the division.
float LiquidSplashesComponent::AverageWheelsLevel(Ref<Object> wheelObject, float newLevel) {
    const auto known = std::ranges::find(wheels, wheelObject, &WheelLevel::wheelObject);
    if (known != wheels.end())
        known->wheelLevel = newLevel;
    else if (std::ssize(wheels) < k_MostWheels)
        wheels.push_back({wheelObject, newLevel});

    float sum = 0;
    for (const WheelLevel& wheel : wheels)
        sum += wheel.wheelLevel;
    averageWheelLevel = sum / float(wheels.size());
    SetDepth(averageWheelLevel);
    return averageWheelLevel;
}

void LiquidSplashesComponent::UpdateVolume() {
    // With the default factors, 5 m/s in shallow mud gives 0.5 * 1 * 5 = 2.5 times baseVolume,
    // before quieting. The result is kept because fades start from it and LiquidTurnComponent
    // scales it.
    newVolume = BodySpeed() / 10 * baseVolume * liquidDepthModifier * liquidResistance *
                Hub().wheelSkidComponent.UpgradeQuieting();
    SetVolume(newVolume);
}

void LiquidSplashesComponent::SetSurfaceClips() {
    clips = SurfaceType == WaterSurfaceType::Water ? waterMovementClips : mudMovementClips;
    liquidResistance = SurfaceType == WaterSurfaceType::Water ? waterResistance : mudResistance;
}

void LiquidSplashesComponent::SetDepthClip() {
    SetSurfaceClips();
    // A depth of 0.3 is already deep, while exactly -0.2 is still shallow. The level is never
    // k_Dry, so it can index the array of factors below.
    const int level = depth >= k_DeepDepth ? k_Deep : depth > k_MediumDepth ? k_Medium : k_Shallow;
    if (!source || clips.empty() || depthLevel == k_Dry || depthLevel == level)
        return;

    ClearUnderwaterFade();
    depthLevel = level;
    exitingLiquid = false;
    liquidDepthModifier = std::array{shallowDepthVolume, mediumDepthVolume, deepDepthVolume}[level];
    UpdateVolume();
    RestartAtRandomTime(ClipAt(clips, level));
}

void LiquidSplashesComponent::VC_Validate(VehicleController& vc, Validation& validation) {
    SoundComponent::VC_Validate(vc, validation);
    // k_Deep is the highest clip index, so a list of two or fewer clips is too short.
    if (active && !clips.empty() && std::min(waterMovementClips.size(), mudMovementClips.size()) <= k_Deep)
        validation.Error(
            "The vehicle's LiquidSplashesComponent lacks clips: it needs three for water and three for mud.");
}

} // namespace game
