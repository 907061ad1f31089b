/*
 * Voices the rolling of the tyres, and through an auxiliary voice the bumps of uneven ground or
 * the scrub of steering at a standstill. Each frame picks a surface, gathers target volumes and
 * pitches from the wheels, eases towards them, and starts or stops the loops as they cross the
 * audible share. The auxiliary voice is shared: UpdateBumps leaves its playback alone at a
 * standstill, and UpdateScrub stops it only if the scrub had started it.
 */
#include "game/vehicle/sound/ground/WheelTireNoiseComponent.h"

#include "game/vehicle/VehicleController.h"
#include "game/vehicle/ground/GroundDetection.h"
#include "game/vehicle/ground/SurfacePreset.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "game/vehicle/sound/SoundManager.h"

namespace game {

namespace {

constexpr float k_RollingSpeed = 2;        // m/s
constexpr float k_AudibleShare = 0.01f;    // of a surface's volume
constexpr float k_LoudestSteerSpeed = 420; // degrees a second

} // namespace

DESCRIBE(WheelTireNoiseComponent) {
    BASE(SoundComponent);
    STATE(dominantSurfacePreset);
    STATE(playingStationary);
}

WheelTireNoiseComponent::WheelTireNoiseComponent()
    : SoundComponent(
          {.group = SoundGroup::SurfaceNoise, .priority = 90, .loop = true, .playOnAwake = true, .clipsNeeded = 0}) {}

void WheelTireNoiseComponent::VC_Initialize() {
    const bool hasWheel = wheelIndex < vehicleController->powertrain->wheelCount();
    // The index must be known to fit before it is used on AuxTireNoises() below.
    if (!hasWheel || (wheelIndex > 0 && !Hub().surfaceNoisePerWheel))
        return;
    auxWheelTireNoiseComponent = Hub().AuxTireNoises()[wheelIndex];
    SoundComponent::VC_Initialize();
}

void WheelTireNoiseComponent::VC_Update() {
    if (!vehicleController->groundDetection->state.isEnabled)
        return;
    // Silent until UpdateBumps or UpdateScrub raises it again in this frame.
    auxWheelTireNoiseComponent->SetAuxVolume(0);
    // SetWheelParameters only ever raises these, so they must begin at 0 in each frame.
    newVolume = newPitch = newStationaryVolume = newStationaryPitch = 0;

    dominantSurfacePreset = ChooseSurface();
    const bool isNewSurface = std::exchange(previousSurfacePreset, dominantSurfacePreset) != dominantSurfacePreset;
    const SurfacePreset* surface = dominantSurfacePreset.Get();
    if (!surface || !surface->surfaceSoundClip || !surface->playSurfaceSounds)
        return StopSurfaceNoise();
    source->SetClip(surface->surfaceSoundClip);

    GatherTargets();
    // A new surface takes its values at once. On the same one, a frame of 0.02 s goes 0.4 of the
    // way.
    const float easing = isNewSurface ? 1 : 20 * vehicleController->deltaTime;
    _prevVolume = Lerp(_prevVolume, newVolume, easing);
    _prevPitch = Lerp(_prevPitch, newPitch, easing);
    SetVolume(_prevVolume);
    SetPitch(_prevPitch);

    UpdateBumps(*surface);
    UpdateScrub(*surface, easing);

    // For a surface volume of 0.5 the loop stops below 0.005. It starts after UpdateBumps has run,
    // so bumps join a frame later at the earliest.
    if (_prevVolume < k_AudibleShare * surface->surfaceSoundVolume)
        Stop();
    else if (!IsPlaying())
        RestartAtRandomTime(surface->surfaceSoundClip);
}

Ref<SurfacePreset> WheelTireNoiseComponent::ChooseSurface() {
    const GroundDetection& ground = *vehicleController->groundDetection;
    const bool isPerWheel = Hub().surfaceNoisePerWheel;
    // Only the first two voices can scrub, and only with noise per wheel.
    stationaryWheel = isPerWheel && wheelIndex <= 1 && vehicleController->VelocityMagnitude() < k_RollingSpeed;
    if (!isPerWheel)
        return ground.DominantSurfacePreset();
    const Ref<SurfacePreset> surface = ground.GetUniqueSurface(wheelIndex);
    return surface && surface->multiSurfaceAlternativePreset ? surface->multiSurfaceAlternativePreset : surface;
}

// One voice for the whole vehicle takes the highest values among the grounded wheels. A voice per
// wheel follows its own, or the first grounded one while its own is in the air; with none grounded
// the targets stay 0 and the sound fades.
void WheelTireNoiseComponent::GatherTargets() {
    if (!Hub().surfaceNoisePerWheel) {
        for (const auto& part : vehicleController->powertrain->wheels)
            if (part->wheelInterface->IsGrounded())
                SetWheelParameters(*part->wheelInterface);
    } else if (WheelAt(wheelIndex).IsGrounded()) {
        SetWheelParameters(WheelAt(wheelIndex));
    } else if (const Ref<WheelInterface> other = GetGroudedWheel()) {
        SetWheelParameters(*other);
    }

    const LiquidSplashesComponent& liquid = Hub().liquidSplashesComponent;
    // Mud silences the rolling target only; the scrub keeps its own.
    if (liquid.depthLevel >= 0 && liquid.SurfaceType == WaterSurfaceType::Mud)
        newVolume = 0;
}

void WheelTireNoiseComponent::SetWheelParameters(const WheelInterface& wheel) {
    const SurfacePreset& surface = *dominantSurfacePreset;
    const float lowestPitch = 0.5f * surface.surfaceSoundPitch;
    // Remembered while rolling too, or a stop in a bend would sound like a turn of the wheel.
    const float steerAngle = WheelAt(0).SteerAngle();
    // The turn since the last call, in degrees, taken from wheel 0 for all voices.
    const float steered = std::abs(steerAngle - std::exchange(_prevSteerAngle, steerAngle));

    if (!stationaryWheel) {
        const bool followsSlip = surface.slipSensitiveSurfaceSound;
        const float slip =
            followsSlip ? Clamp01(wheel.NormalizedLateralSlip() / vehicleController->longitudinalSlipThreshold) : 1;
        // 20 m/s gives 0.6, and the limit is reached at about 33 m/s. With a surface pitch of 1
        // the pitch at 20 m/s is then 0.6 + 0.5 = 1.1.
        const float speed =
            Clamp01(0.03f * (followsSlip ? vehicleController->VelocityMagnitude() : vehicleController->Speed()));
        newPitch = std::max(newPitch, speed + lowestPitch);
        newVolume = std::max(newVolume, Clamp01(speed * slip * surface.surfaceSoundVolume));
        return;
    }

    // In a frame of 0.02 s the loudest turn is 8.4 degrees, so 4.2 degrees give 0.5.
    const float scrub = InverseLerp(0, k_LoudestSteerSpeed * vehicleController->deltaTime, steered);
    if (surface.staticWheelSurfaceClip) {
        newStationaryVolume = std::max(newStationaryVolume, scrub * surface.staticWheelVolume);
        newStationaryPitch = std::max(newStationaryPitch, 0.5f * scrub + lowestPitch);
    } else {
        // Without a clip for scrubbing, the rolling loop stands in. Scrub is held to 0.5, so it
        // reaches at most an eighth of the surface's volume.
        const float gentleScrub = std::min(scrub, 0.5f);
        newVolume = std::max(newVolume, gentleScrub * surface.surfaceSoundVolume * 0.25f);
        newPitch = std::max(newPitch, 0.5f * gentleScrub + lowestPitch);
    }
}

void WheelTireNoiseComponent::UpdateBumps(const SurfacePreset& surface) {
    AuxWheelTireNoiseComponent& aux = *auxWheelTireNoiseComponent;
    if (surface.isUneven && WheelAt(wheelIndex).IsGrounded())
        aux.SetAuxVolume(surface.surfaceBumpVolumeScalar * _prevVolume);
    // At a standstill UpdateScrub decides whether the auxiliary voice plays.
    if (stationaryWheel)
        return;

    if (!surface.isUneven || vehicleController->Speed() < k_RollingSpeed) {
        if (aux.IsPlaying())
            aux.StopAuxWheelNoise();
    } else if (IsPlaying() && surface.surfaceBumpsClip) {
        aux.SetAuxPitch(surface.surfaceBumpPitch);
        aux.PlayAuxWheelNoise(surface.surfaceBumpsClip);
    }
}

void WheelTireNoiseComponent::UpdateScrub(const SurfacePreset& surface, float easing) {
    AuxWheelTireNoiseComponent& aux = *auxWheelTireNoiseComponent;
    if (!stationaryWheel || !surface.staticWheelSurfaceClip) {
        _prevStationaryVolume = 0;
        // Only a scrub is stopped here; bumps that play on the same voice go on.
        if (std::exchange(playingStationary, false))
            aux.StopAuxWheelNoise();
        return;
    }

    _prevStationaryVolume = Lerp(_prevStationaryVolume, newStationaryVolume, easing);
    _prevStationaryPitch = Lerp(_prevStationaryPitch, newStationaryPitch, easing);
    aux.SetAuxVolume(_prevStationaryVolume);
    const bool isAudible = _prevStationaryVolume >= k_AudibleShare * surface.staticWheelVolume;
    // Already in the wanted state, so only the volume has changed. The pitch is set once, when the
    // scrub begins.
    if (isAudible == aux.IsPlaying())
        return;
    playingStationary = isAudible;
    if (isAudible) {
        aux.SetAuxPitch(_prevStationaryPitch);
        aux.PlayAuxWheelNoise(surface.staticWheelSurfaceClip);
    } else {
        aux.StopAuxWheelNoise();
    }
}

// Takes the first in the powertrain's order; null when all wheels are in the air.
Ref<WheelInterface> WheelTireNoiseComponent::GetGroudedWheel() const {
    for (const auto& part : vehicleController->powertrain->wheels)
        if (part->wheelInterface->IsGrounded())
            return part->wheelInterface;
    return nullptr;
}

void WheelTireNoiseComponent::StopSurfaceNoise() {
    // A voice that was never given a source may have no auxiliary voice either.
    if (!source)
        return;
    Stop();
    auxWheelTireNoiseComponent->StopAuxWheelNoise();
}

} // namespace game
