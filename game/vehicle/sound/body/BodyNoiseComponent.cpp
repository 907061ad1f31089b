#include "game/vehicle/sound/body/BodyNoiseComponent.h"

#include "engine/core/Random.h"

namespace game {

DESCRIBE(BodyNoiseComponent) {
    BASE(SoundComponent);
}

BodyNoiseComponent::BodyNoiseComponent()
    : SoundComponent({.priority = 160, .defaultVolume = 0.4f, .defaultClip = "SuspensionBump"}) {}

void BodyNoiseComponent::PlayForMovement() {
    if (!IsDue())
        return;
    Prepare(0.5f * baseVolume);
    StartRoutine(PlayRandomClipForDuration(0, 0.1f));
}

void BodyNoiseComponent::PlayForBraking() {
    Prepare(baseVolume);
    StartRoutine(PlayRandomClipForDuration(0, 0.3f));
}

void BodyNoiseComponent::PlayDelayed() {
    if (!IsDue())
        return;
    Prepare(0.5f * baseVolume);
    StartRoutine(PlayRandomClipOneShotWithDelay(0.1f));
}

void BodyNoiseComponent::PlaySingle(float auxVolume) {
    Prepare(baseVolume);
    PlayRandomClipOneShot(auxVolume);
}

void BodyNoiseComponent::PlayWhileStarting() {
    StartRoutine(PlayRandomClipsInLoopOnStarter());
    StartRoutine(FadeIn(baseVolume, 1, 0));
}

bool BodyNoiseComponent::IsDue() {
    const float now = Clock::GameTime();
    if (now < _quietUntil)
        return false;
    _quietUntil = now + Random::Range(1.5f, 5.0f);
    return true;
}

void BodyNoiseComponent::Prepare(float volume) {
    SetRandomPitch(0.9f, 1.1f);
    SetVolume(volume);
}

} // namespace game
