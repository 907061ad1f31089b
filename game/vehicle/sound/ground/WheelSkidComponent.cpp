/*
 * Each frame picks a surface and a slipping wheel, works out a volume, and starts, switches or
 * ends the skid loop together with its companion voices. isSkidding and changeSurface carry the
 * state between frames, and two timers keep starts and switches apart. With noise per wheel the
 * second set reads the surface and the wheel list of the first, so the first must update earlier
 * in the frame or the second works with the last frame's choice.
 */
#include "game/vehicle/sound/ground/WheelSkidComponent.h"

#include "game/vehicle/VehicleController.h"
#include "game/vehicle/ground/GroundDetection.h"
#include "game/vehicle/ground/SurfacePreset.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "game/vehicle/sound/SoundManager.h"

namespace game {

namespace {

constexpr int k_UniqueSurfaceSlots = 4;

// Follows one replacement only, and passes null through.
Ref<SurfacePreset> StandInFor(Ref<SurfacePreset> surface) {
    return surface && surface->multiSurfaceAlternativePreset ? surface->multiSurfaceAlternativePreset : surface;
}

} // namespace

DESCRIBE(WheelSkidComponent) {
    BASE(SoundComponent);
    STATE(isSkidding);
    STATE(newVolume);
    STATE(currentSurfacePreset);
}

WheelSkidComponent::WheelSkidComponent()
    : SoundComponent(
          {.group = SoundGroup::SurfaceNoise, .priority = 60, .loop = true, .playOnAwake = true, .clipsNeeded = 0}) {}

void WheelSkidComponent::VC_Initialize() {
    SoundManager& hub = Hub();
    const bool isFirst = skidIndex == 0;
    // Without noise per wheel the second set stays uninitialized and has no companions.
    if (!isFirst && !hub.surfaceNoisePerWheel)
        return;
    wheelStartSkidComponent = isFirst ? &hub.wheelStartSkidComponent : &hub.wheelStartSkidComponent2;
    wheelEndSkidComponent = isFirst ? &hub.wheelEndSkidComponent : &hub.wheelEndSkidComponent2;
    wheelAuxSkidComponent = isFirst ? &hub.wheelAuxSkidComponent : &hub.wheelAuxSkidComponent2;
    wheelAuxStartSkidComponent = isFirst ? &hub.wheelAuxStartSkidComponent : &hub.wheelAuxStartSkidComponent2;
    wheelSkidingComponents.reserve(vehicleController->powertrain->wheels.size());
    SoundComponent::VC_Initialize();
}

void WheelSkidComponent::VC_Update() {
    CountTime();
    if (!vehicleController->groundDetection->state.isEnabled)
        return;
    const LiquidSplashesComponent& liquid = Hub().liquidSplashesComponent;
    if (liquid.depthLevel >= 1 && liquid.wetWheels >= 4) {
        // The current surface is not chosen yet in this frame, so the tail comes from the old one.
        StopSkid(oldSurfacePreset);
        isSkidding = changeSurface = false;
        return;
    }

    newVolume = 0;
    ChooseSurface();
    // The tail belongs to the surface just left, as the current one is missing or has no skid
    // sounds.
    if (!currentSurfacePreset || !currentSurfacePreset->playSkidSounds)
        return EndSkid(oldSurfacePreset);
    const Ref<WheelInterface> wheel = ChooseWheel();
    if (!wheel)
        return EndSkid(currentSurfacePreset);

    SetVolumes(*wheel);
    // Tested before a start or a switch, so a skid that has faded out cannot change surface any
    // more.
    if (newVolume < skidThreshold && IsPlaying() && isSkidding)
        return EndSkid(currentSurfacePreset);

    oldSurfacePreset = currentSurfacePreset;
    if (!IsPlaying() && !isSkidding && newVolume >= skidThreshold &&
        timeSinceLastPlayedSkid >= minTimeBeforePlayingSkid)
        BeginSkid();
    else if (IsPlaying() && isSkidding && changeSurface && timeSinceLastChangedSkid >= minTimeBeforePlayingSkid)
        SwitchSurface();
}

void WheelSkidComponent::CountTime() {
    const auto later = [this](float time) {
        return std::min(time + vehicleController->deltaTime, minTimeBeforePlayingSkid + 1);
    };
    // One timer runs while the loop is silent, the other while it plays; each is held at 0
    // otherwise. The cap, 1.3 s by default, stops their growth but leaves them above the minimum.
    timeSinceLastPlayedSkid = IsPlaying() ? 0 : later(timeSinceLastPlayedSkid);
    timeSinceLastChangedSkid = IsPlaying() ? later(timeSinceLastChangedSkid) : 0;
}

void WheelSkidComponent::ChooseSurface() {
    currentSurfacePreset =
        Hub().surfaceNoisePerWheel ? GetMultiSurface() : vehicleController->groundDetection->DominantSurfacePreset();
    // Only raised here, never cleared: oldSurfacePreset soon catches up, while the switch may
    // still have to wait for its timer.
    changeSurface |= currentSurfacePreset != oldSurfacePreset;
}

Ref<SurfacePreset> WheelSkidComponent::GetMultiSurface() const {
    const GroundDetection& ground = *vehicleController->groundDetection;
    const Ref<SurfacePreset> surface = StandInFor(ground.GetSurface(skidIndex));
    // The second set must not voice the surface that the first has taken.
    const bool isFree = skidIndex == 0 ? bool(surface) : surface != Hub().wheelSkidComponent.currentSurfacePreset;
    return isFree && ground.IsUniqueSurface(skidIndex) ? surface : SearchForUniqueSurface(surface);
}

Ref<SurfacePreset> WheelSkidComponent::SearchForUniqueSurface(Ref<SurfacePreset> surfaceMain) const {
    const Ref<SurfacePreset> taken = skidIndex == 0 ? nullptr : Hub().wheelSkidComponent.currentSurfacePreset;
    for (int slot = 0; slot < k_UniqueSurfaceSlots; ++slot) {
        const Ref<SurfacePreset> surface = StandInFor(vehicleController->groundDetection->GetUniqueSurface(slot));
        // GetMultiSurface has just turned surfaceMain down, so it is passed over here too.
        if (surface && surface != surfaceMain && surface != taken)
            return surface;
    }
    return nullptr;
}

// The first set lists the skidding wheels and takes the worst; the second takes the next of the same list.
Ref<WheelInterface> WheelSkidComponent::ChooseWheel() {
    if (skidIndex == 0) {
        wheelSkidingComponents.clear();
        for (const auto& part : vehicleController->powertrain->wheels) {
            const Ref<WheelInterface> wheel = part->wheelInterface;
            if (!wheel->IsGrounded() || !(wheel->IsSkiddingLaterally() || wheel->IsSkiddingLongitudinally()))
                continue;
            wheelSkidingComponents.push_back(wheel);
            // One skidding wheel is enough when a single set speaks for the whole vehicle.
            if (!Hub().surfaceNoisePerWheel)
                break;
        }
        SortWheelSlips(wheelSkidingComponents);
    }
    const auto& wheels = Hub().wheelSkidComponent.wheelSkidingComponents;
    // With one wheel in the list, index 1 falls back to 0 and both sets follow that wheel. The
    // test for an empty list keeps size() - 1 from wrapping around.
    return wheels.empty() ? nullptr : wheels[std::min(size_t(skidIndex), wheels.size() - 1)];
}

void WheelSkidComponent::SortWheelSlips(std::vector<Ref<WheelInterface>>& wheels) {
    // A wheel counts by the larger of its slips: 0.2 lateral and 0.7 longitudinal rank as 0.7.
    std::ranges::sort(wheels, std::greater(), [](Ref<WheelInterface> wheel) {
        return std::max(wheel->NormalizedLateralSlip(), wheel->NormalizedLongitudinalSlip());
    });
}

float WheelSkidComponent::CalculateWheelVolume(const WheelInterface& wheel) const {
    const float motion = 0.33f * vehicleController->Speed() + 0.05f * std::abs(wheel.AngularVelocity());
    const float slip = wheel.NormalizedLateralSlip() + wheel.NormalizedLongitudinalSlip();
    // The factors are clamped separately, so motion without slip is silent however fast it is.
    // Without upgrades, a speed of 2, an angular velocity of 4 and slips adding up to 0.5 give
    // 0.86 x 0.5 = 0.43 of the surface's volume. The wheel's own rotation lets it be heard when it
    // spins at a standstill.
    return Clamp01(UpgradeQuieting() * motion) * Clamp01(UpgradeQuieting() * slip) *
           currentSurfacePreset->skidSoundVolume;
}

void WheelSkidComponent::SetVolumes(const WheelInterface& wheel) {
    const SurfacePreset& surface = *currentSurfacePreset;
    overallUpgradeLevel = vehicleController->OverallUpgradeLevel / 100;
    float volume = std::max(CalculateWheelVolume(wheel), 0.0f);
    // At 0.02 s a frame the easing goes a fifth of the way to the target. A change of surface
    // still pending in a skid skips it and takes the new volume at once.
    if (!(changeSurface && isSkidding))
        volume = Hub().skidsVolume * Lerp(_prevVolume, volume, 10 * vehicleController->deltaTime);
    // A fully upgraded vehicle is held to 0.7 of the surface's volume. The capped value is also
    // where the next frame's easing begins.
    newVolume = _prevVolume = std::min(volume, (0.7f + 0.3f * Shabbiness()) * surface.skidSoundVolume);

    // The loops rise while the start clip plays.
    const float rise = wheelStartSkidComponent->IsPlaying() ? wheelStartSkidComponent->PlayingPercentage() : 1;
    // With the start clip 40 percent played, a volume of 0.5 becomes 0.2.
    SetVolume(rise * newVolume < 0.001f ? 0 : rise * newVolume);
    if (isSkidding) {
        const float auxVolume = 2.0f / 3 * newVolume * surface.skidAuxSoundVolume;
        wheelStartSkidComponent->SetStartVolume(newVolume);
        wheelAuxStartSkidComponent->SetStartVolume(auxVolume);
        wheelAuxSkidComponent->SetAuxVolume(rise * auxVolume);
    }
    wheelAuxSkidComponent->SetAuxPitch(Lerp(0.8f, 1, newVolume));
    // Uses the upgrade level read above, and VC_Update compares with the result right after: 0.01
    // without upgrades, 0.001 with all of them.
    SetSkidThreshold();
}

void WheelSkidComponent::BeginSkid() {
    const SurfacePreset& surface = *currentSurfacePreset;
    // Loop, start and second loop are needed together, or no voice begins; only the second start
    // clip is optional.
    if (surface.skidLoopSoundClips.empty() || surface.skidStartSoundClips.empty() || surface.skidAuxSoundClips.empty())
        return;

    wheelStartSkidComponent->PlayStartSkid(PickRandom(surface.skidStartSoundClips));
    if (!surface.skidAuxStartSoundClips.empty())
        wheelAuxStartSkidComponent->PlayAuxStartSkid(surface.skidAuxStartSoundClips.front());
    // The loop enters in silence, and SetVolumes raises it over the next frames.
    if (wheelStartSkidComponent->IsPlaying())
        SetVolume(0);
    if (changeSurface)
        RestartAtRandomTime(PickRandom(surface.skidLoopSoundClips));
    else
        Restart(PickRandom(surface.skidLoopSoundClips));
    wheelAuxSkidComponent->PlayAuxSkid(PickRandom(surface.skidAuxSoundClips));

    timeSinceLastPlayedSkid = 0;
    isSkidding = true;
    changeSurface = false;
}

void WheelSkidComponent::SwitchSurface() {
    PlayEndSkid(currentSurfacePreset);
    RestartAtRandomTime(PickRandom(currentSurfacePreset->skidLoopSoundClips));
    wheelAuxSkidComponent->PlayAuxSkid(PickRandom(currentSurfacePreset->skidAuxSoundClips));
    // Starts the wait for the next switch, so a wheel crossing back and forth between surfaces
    // does not restart the loop each frame.
    timeSinceLastChangedSkid = 0;
    changeSurface = false;
}

void WheelSkidComponent::EndSkid(Ref<SurfacePreset> heardOn) {
    StopSkid(heardOn);
    // Without this the same difference would raise changeSurface again in the next frame.
    oldSurfacePreset = currentSurfacePreset;
    isSkidding = changeSurface = false;
}

void WheelSkidComponent::StopSkid(Ref<SurfacePreset> preset) {
    if (!source)
        return;
    // Needs isSkidding as it was, so callers clear it only after this call. Later calls in frames
    // without a skid then add no second tail.
    if (IsPlaying() && isSkidding)
        PlayEndSkid(preset);
    Stop();
    wheelAuxSkidComponent->StopAuxSkid();
    wheelStartSkidComponent->StopStartSkid();
    wheelAuxStartSkidComponent->StopAuxStartSkid();
    // The next skid rises from silence.
    _prevVolume = 0;
}

void WheelSkidComponent::PlayEndSkid(Ref<SurfacePreset> preset) {
    if (source && preset)
        wheelEndSkidComponent->PlayEndSkid(PickRandom(preset->skidEndSoundClips));
}

} // namespace game
