/*
 * Starts a swirl when the steering weaves through water and fades it when the weave is over.
 * VC_Update compares the first wheel's steering with the weave thresholds and calls PlayTurn or
 * StopTurn; the flags for slight and hard make each start once per weave. Depth, liquid and volume
 * come from the hub's LiquidSplashesComponent.
 */
#include "game/vehicle/sound/liquid/LiquidTurnComponent.h"

#include "game/vehicle/sound/SoundManager.h"
#include "game/vehicle/sound/Weave.h"

namespace game {

DESCRIBE(LiquidTurnComponent) {
    BASE(SoundComponent);
    FIELD(waterTurnShallowClips);
    FIELD(waterTurnMediumClips);
    STATE(weavingSlightly);
    STATE(weavingHard);
}

LiquidTurnComponent::LiquidTurnComponent()
    : SoundComponent({.group = SoundGroup::Aux, .priority = 100, .loop = true, .defaultClip = "EngineFan"}) {}

void LiquidTurnComponent::OnEnabled() {
    Hub().SetUnderwaterFilters(k_OpenCutoff, k_OpenCutoff);
}

void LiquidTurnComponent::VC_Update() {
    const LiquidSplashesComponent& liquid = Hub().liquidSplashesComponent;
    if (!liquid.exitingLiquid && !stoppingTurn)
        UpdateVolume();

    const float steerAngle = FirstWheelSteer();
    // The end is tested first, so that a finished weave clears both flags before a new one can set
    // them.
    if (weave::IsOver(steerAngle) && (weavingSlightly || weavingHard)) {
        weavingSlightly = weavingHard = false;
        StopTurn();
    }
    if (!weavingSlightly && weave::IsSlight(steerAngle, BodySpeed())) {
        exitCoroutine = true;
        weavingSlightly = true;
        PlayTurn(k_Slight);
    }
    if (!weavingHard && weave::IsHard(steerAngle, BodySpeed())) {
        weavingHard = true;
        // PlayTurn turns down deep liquid, so from here a hard weave is heard at medium depth
        // only.
        if (liquid.depthLevel >= LiquidSplashesComponent::k_Medium)
            PlayTurn(k_Hard);
    }
}

void LiquidTurnComponent::UpdateVolume() {
    // The wading volume already carries speed and depth: at 0.4 there and a baseVolume of 1, the
    // swirl gets 0.8.
    if (source)
        SetVolume(2 * Hub().liquidSplashesComponent.newVolume * baseVolume);
}

void LiquidTurnComponent::PlayTurn(int intensity) {
    stoppingTurn = false;
    if (!source)
        return;
    const LiquidSplashesComponent& liquid = Hub().liquidSplashesComponent;
    const bool isShallow = liquid.depthLevel == LiquidSplashesComponent::k_Shallow;
    const bool isMedium = liquid.depthLevel == LiquidSplashesComponent::k_Medium;
    const Ref<SoundClip> clip = ClipAt(isShallow ? waterTurnShallowClips : waterTurnMediumClips, intensity);
    if (liquid.SurfaceType != WaterSurfaceType::Water || !(isShallow || isMedium) || !clip)
        return;

    // In shallow water a loop that still plays is kept, and the stop that StopTurn asked for is
    // withdrawn, instead of starting the clip over.
    if (isShallow && IsPlaying())
        shouldStop = false;
    else
        RestartAtRandomTime(clip);
}

void LiquidTurnComponent::StopTurn() {
    exitCoroutine = false;
    shouldStop = true;
    // Keeps VC_Update from overwriting the fade; the next PlayTurn clears it.
    stoppingTurn = true;
    if (source)
        StartRoutine(FadeOut(Hub().liquidSplashesComponent.newVolume, 0.5f));
}

} // namespace game
