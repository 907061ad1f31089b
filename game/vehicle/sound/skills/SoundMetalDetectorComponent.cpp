/*
 * Plays the first clip once per call at the base volume; as a one-shot it doesn't repeat, though
 * the source is set to loop.
 */
#include "game/vehicle/sound/skills/SoundMetalDetectorComponent.h"

namespace game {

DESCRIBE(SoundMetalDetectorComponent) {
    BASE(SoundComponent);
}

SoundMetalDetectorComponent::SoundMetalDetectorComponent()
    : SoundComponent({.priority = 100, .loop = true, .defaultVolume = 0.05f}) {}

void SoundMetalDetectorComponent::PlayBeep(float) {
    SetVolume(baseVolume);
    PlayOneShot(0, 1);
}

} // namespace game
