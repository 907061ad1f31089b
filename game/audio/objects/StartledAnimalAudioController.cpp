/*
 * Makes an animal's noises at random intervals and its movement sounds on request. The component
 * starts disabled, and entering or leaving its trigger switches it and its source on or off.
 * OnLateFrame gathers time towards the next noise; PlayNoise and PlayMovement both go through
 * CanPlay and then PlaySound, whose AudioEnd routine clears the playing flags after the clip's
 * length.
 */
#include "game/audio/objects/StartledAnimalAudioController.h"

#include "engine/core/Random.h"
#include "game/audio/Listening.h"
#include "game/audio/emitters/Aux3dAmbientTrigger.h"

namespace game {

DESCRIBE(StartledAnimalAudioController) {
    BASE(Component);
    FIELD(audioSource);
    FIELD(movements);
    FIELD(startledNoise);
    FIELD(noises);
    FIELD(minimalSecondsBetweenNoise);
    STATE(isMoving);
    OPERATION(PlayMovement);
    OPERATION(StopMovement);
    OPERATION(PlayNoise);
}

void StartledAnimalAudioController::OnCreate() {
    // By default 5 to 6 s, so that animals of a group do not call in step.
    randomTimeToNoise = minimalSecondsBetweenNoise + Random::Value();
    aux3dAmbientTrigger = Get<Aux3dAmbientTrigger>();
    SetEnabled(false);
}

void StartledAnimalAudioController::Switch(bool isOn) {
    SetEnabled(isOn);
    if (audioSource)
        audioSource->SetEnabled(isOn);
}

void StartledAnimalAudioController::OnLateFrame() {
    // Time also counts while a sound plays or the animal moves; only the noise itself has to wait.
    accumulatedTime += Clock::FrameTime();
    if (isPlayingMovement || isMakingNoise || isMoving || accumulatedTime < randomTimeToNoise)
        return;
    // Reset even if PlayNoise then refuses, so the next try comes after a full wait.
    accumulatedTime = 0;
    PlayNoise();
}

void StartledAnimalAudioController::PlayMovement() {
    if (!CanPlay(movements))
        return;
    isPlayingMovement = true;
    isMakingNoise = false;
    PlaySound(movements);
    // The startled noise sounds on top of the movement, and only if the animal has not yet
    // reported that it moves.
    if (!isMoving)
        audioSource->PlayOnce(PickRandom(startledNoise.Clips), startledNoise.Volume);
    accumulatedTime = 0;
}

void StartledAnimalAudioController::StopMovement() {
    // The playing flags stay as they are until AudioEnd has waited out the clip.
    if (audioSource)
        audioSource->Stop();
}

void StartledAnimalAudioController::PlayNoise() {
    if (!CanPlay(noises))
        return;
    isMakingNoise = true;
    PlaySound(noises);
    randomTimeToNoise = minimalSecondsBetweenNoise + Random::Value();
}

bool StartledAnimalAudioController::CanPlay(const AudioClipsWithVolume& sound) const {
    // The ambient trigger is optional, but one that exists must be enabled.
    return audioSource && !sound.Clips.empty() && (!aux3dAmbientTrigger || aux3dAmbientTrigger->IsEnabled());
}

// Needs a successful CanPlay first, as the source and the clips are not tested again. A sound of
// volume 0.5 sets the ambient volume to between 0.6 and 0.7.
void StartledAnimalAudioController::PlaySound(const AudioClipsWithVolume& sound) {
    if (aux3dAmbientTrigger)
        aux3dAmbientTrigger->ambientBaseVolume = sound.Volume + Random::Range(0.1f, 0.2f);
    JitterPitch(*audioSource);
    PlayClip(*audioSource, PickRandom(sound.Clips));
    StartRoutine(AudioEnd());
}

Routine StartledAnimalAudioController::AudioEnd() {
    co_await Seconds{LengthOf(audioSource->Clip())};
    isPlayingMovement = isMakingNoise = false;
}

} // namespace game
