/*
 * Answers each release of the brakes with a random clip, provided that the engine is running and
 * minInterval has passed on the timer that VC_Update advances.
 */
#include "game/vehicle/sound/body/AirBrakeComponent.h"

#include "engine/core/Random.h"
#include "game/vehicle/Brakes.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(AirBrakeComponent) {
    BASE(SoundComponent);
    FIELD(minInterval);
}

AirBrakeComponent::AirBrakeComponent()
    : SoundComponent({.priority = 150, .defaultVolume = 0.1f, .defaultClip = "AirBrakes"}) {}

void AirBrakeComponent::OnEnabled() {
    Listen(vehicleController->brakes->onBrakesDeactivate, &AirBrakeComponent::PlayBrakeHiss);
}

void AirBrakeComponent::VC_Update() {
    _timer += vehicleController->deltaTime;
}

void AirBrakeComponent::PlayBrakeHiss() {
    if (!source || _timer < minInterval || !Engine().IsRunning())
        return;
    // A baseVolume of 0.1 gives 0.08 to 0.12, so that repeated hisses differ.
    SetVolume(baseVolume * Random::Range(0.8f, 1.2f));
    if (!IsPlaying())
        PlayRandomClip();
    // Restarts the interval even if a clip was still playing and no new one was begun.
    _timer = 0;
}

} // namespace game
