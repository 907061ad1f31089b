/*
 * Offers derived sounds a set of ways to play random clips, which differ in volume, length and
 * delay; all but PlayWhileStarting go through Prepare first.
 */
#include "game/vehicle/sound/body/BodyNoiseComponent.h"

namespace game {

DESCRIBE(BodyNoiseComponent) {
    BASE(SoundComponent);
}

BodyNoiseComponent::BodyNoiseComponent()
    : SoundComponent({.priority = 160, .defaultVolume = 0.4f, .defaultClip = "SuspensionBump"}) {}

// Half as loud and a third as long as braking: a baseVolume of 0.4 gives 0.2 here and 0.4 there.
void BodyNoiseComponent::PlayForMovement() {
    Prepare(0.5f * baseVolume);
    StartRoutine(PlayRandomClipForDuration(0, 0.1f));
}

void BodyNoiseComponent::PlayForBraking() {
    Prepare(baseVolume);
    StartRoutine(PlayRandomClipForDuration(0, 0.3f));
}

void BodyNoiseComponent::PlayDelayed() {
    Prepare(0.5f * baseVolume);
    StartRoutine(PlayRandomClipOneShotWithDelay(0.1f));
}

void BodyNoiseComponent::PlaySingle(float auxVolume) {
    Prepare(baseVolume);
    PlayRandomClipOneShot(auxVolume);
}

// Skips Prepare, so the pitch stays as it was and the volume is left to FadeIn, which runs
// alongside the loop.
void BodyNoiseComponent::PlayWhileStarting() {
    StartRoutine(PlayRandomClipsInLoopOnStarter());
    StartRoutine(FadeIn(baseVolume, 1, 0));
}

void BodyNoiseComponent::Prepare(float volume) {
    SetRandomPitch(0.9f, 1.1f);
    SetVolume(volume);
}

} // namespace game
