/*
 * Compares each wheel's ground contact with that of the step before and turns the changes into
 * sound. A wheel that touches down makes a bump, unless four wheels were in the air in the step
 * before; then UpdateFlight takes over with the wind and the landing thump. Bumps also set off the
 * squeaks and rattles, and under water a splash.
 */
#include "game/vehicle/sound/ground/SuspensionBumpComponent.h"

#include "engine/core/Random.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/ground/SurfacePreset.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "game/vehicle/sound/SoundManager.h"

namespace game {

namespace {

constexpr float k_QuietSeconds = 2; // after the game's start, while vehicles settle
constexpr int k_WheelsInFlight = 4;

float LoadShare(const WheelInterface& wheel) {
    return InverseLerp(0, wheel.MaxLoad(), wheel.Load());
}

} // namespace

DESCRIBE(SuspensionBumpComponent) {
    BASE(SoundComponent);
    STATE(airResisting);
}

SuspensionBumpComponent::SuspensionBumpComponent()
    : SoundComponent({.priority = 160, .defaultVolume = 0.4f, .defaultClip = "SuspensionBump"}) {}

void SuspensionBumpComponent::VC_Initialize() {
    // Starting as grounded, a wheel that already stands makes no bump in the first step watched.
    wheelWasGrounded.assign(vehicleController->powertrain->wheels.size(), true);
    SoundComponent::VC_Initialize();
}

void SuspensionBumpComponent::WatchWheels() {
    if (vehicleController->realtimeSinceStartup < k_QuietSeconds)
        return;
    // Counted before the loop overwrites the flags.
    const bool wasFlying = std::ranges::count(wheelWasGrounded, false) == k_WheelsInFlight;
    const LiquidSplashesComponent& liquid = Hub().liquidSplashesComponent;

    for (int i = 0; i < std::ssize(wheelWasGrounded); ++i) {
        const WheelInterface& wheel = WheelAt(i);
        if (wheel.IsGrounded() && !wheelWasGrounded[i] && !wasFlying) {
            PlayBumpSound(wheel, i);
            if (liquid.depthLevel >= 1)
                Hub().auxLiquidSplashesComponent.PlayUnderwaterBump(liquid.SurfaceType, LoadShare(wheel));
        }
        wheelWasGrounded[i] = wheel.IsGrounded();
    }

    if (airResisting)
        Hub().velocityWindComponent.UpdateVolume();
    if (wasFlying)
        UpdateFlight(vehicleController->IsGrounded());
}

void SuspensionBumpComponent::UpdateFlight(bool hasLanded) {
    if (hasLanded) {
        // Meeting a slope while still rising makes no thump, but it ends the flight like any landing.
        const float climb = vehicleController->Velocity().y;
        // Falling at 3 m/s gives a volume of 0.3.
        if (climb < 0.5f)
            Hub().crashComponent.PlayDownwardCrash(scale(0, 5, 0, 0.5f, std::abs(climb)));
        Hub().velocityWindComponent.StopVelocityWind();
        airResisting = false;
    } else if (!airResisting && BodySpeed() > 0) {
        // The flag keeps the wind from being started again in each step of the flight.
        airResisting = true;
        Hub().velocityWindComponent.PlayVelocityWind();
    }
}

void SuspensionBumpComponent::PlayBumpSound(const WheelInterface& wheel, int wheelIndex) {
    if (!source)
        return;
    // A wheel at half its maximum load plays at half the base volume.
    const float volume = baseVolume * LoadShare(wheel);
    SetRandomPitch(0.7f, 1.3f);
    SetVolume(volume);
    PlayRandomClip();
    Hub().squeakComponent.PlayDelayedSqueakSound();
    Hub().rattleComponent.PlayDelayedRattleSound();

    const auto voices = Hub().TireNoises();
    // There may be fewer voices than wheels; a wheel without one has no surface here.
    const Ref<SurfacePreset> surface =
        wheelIndex < std::ssize(voices) ? voices[wheelIndex]->dominantSurfacePreset : nullptr;
    // About one bump in ten adds a surface sound. The same auxiliary voice plays it for every
    // wheel, at that wheel's position.
    if (surface && !surface->auxSurfaceBumpsClips.empty() && Random::Value() > 0.9f)
        Hub().auxWheelTireNoiseComponent1.PlayAuxSurfaceNoise(PickRandom(surface->auxSurfaceBumpsClips),
                                                              wheel.WheelPosition(), volume);
}

} // namespace game
