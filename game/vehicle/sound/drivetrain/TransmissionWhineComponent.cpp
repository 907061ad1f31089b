/*
 * Sets the whine's pitch from road speed and its volume from speed and load on each update, and
 * stops the loop when it is too quiet to hear.
 */
#include "game/vehicle/sound/drivetrain/TransmissionWhineComponent.h"

#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(TransmissionWhineComponent) {
    BASE(SoundComponent);
    FIELD(maxSpeed);
    FIELD(volumeRange);
    FIELD(basePitch);
    FIELD(pitchRange);
}

TransmissionWhineComponent::TransmissionWhineComponent()
    : SoundComponent({.container = SoundContainer::Transmission,
                      .group = SoundGroup::Transmission,
                      .priority = 90,
                      .loop = true,
                      .defaultVolume = 0.005f,
                      .defaultClip = "TransmissionWhine"}) {}

void TransmissionWhineComponent::VC_Update() {
    const float speed = vehicleController->Speed();
    const bool isInGear = vehicleController->powertrain->transmission.Gear() != 0;
    // With the defaults, 40 m/s in gear gives 0.2 + 0.35 = 0.55. Out of gear the pitch stays at
    // basePitch.
    SetPitch(basePitch + (isInGear ? Clamp01(speed / maxSpeed) * pitchRange : 0));

    // The first factor reaches 1 at 1.25 m/s, so a standing truck is silent whatever its load.
    const float volume = Clamp01(0.8f * speed) * (baseVolume + Engine().Load() * volumeRange);
    SetVolume(volume);
    if (volume > 0.001f)
        Play();
    else
        Stop();
}

void TransmissionWhineComponent::VC_SetDefaults() {
    SoundComponent::VC_SetDefaults();
    volumeRange = 0.005f;
}

} // namespace game
