/*
 * Plays a random clip for each punch, with the volume set on the source; stopping restores that
 * volume and cuts the sound.
 */
#include "game/vehicle/sound/skills/GloveSoundComponent.h"

namespace game {

DESCRIBE(GloveSoundComponent) {
    BASE(SoundComponent);
    OPERATION(PlayGlove);
}

GloveSoundComponent::GloveSoundComponent()
    : SoundComponent({.priority = 100, .defaultVolume = 0.05f, .defaultClip = "EngineFan"}) {}

void GloveSoundComponent::PlayGlove() {
    SetVolume(baseVolume);
    PlayRandomClipOneShot(1);
}

void GloveSoundComponent::StopGlove() {
    SetVolume(baseVolume);
    Stop();
}

} // namespace game
