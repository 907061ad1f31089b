/*
 * Plays a random hit clip at a volume that grows with vehicle speed.
 */
#include "game/vehicle/sound/skills/SoundRamComponent.h"

#include "game/vehicle/VehicleController.h"

namespace game {

DESCRIBE(SoundRamComponent) {
    BASE(SoundComponent);
    OPERATION(PlayRam);
}

SoundRamComponent::SoundRamComponent()
    : SoundComponent({.priority = 100, .defaultVolume = 0.05f, .defaultClip = "EngineFan"}) {}

void SoundRamComponent::PlayRam() {
    if (!source)
        return;
    // At a speed of 10 and a baseVolume of 0.05 this gives 0.25.
    SetVolume(baseVolume * vehicleController->Speed() * 0.5f);
    PlayRandomClipOneShot(1);
}

void SoundRamComponent::StopRam() {
    // PlayRam leaves the volume scaled by speed; this restores it.
    SetVolume(baseVolume);
    Stop();
}

} // namespace game
