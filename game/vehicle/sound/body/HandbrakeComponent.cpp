/*
 * Turns the handbrake's state, polled through HandbrakeCheck, into one sound per pull by
 * remembering in handbrakeActive that the pull has already been heard.
 */
#include "game/vehicle/sound/body/HandbrakeComponent.h"

#include "game/vehicle/Brakes.h"
#include "game/vehicle/VehicleController.h"

namespace game {

DESCRIBE(HandbrakeComponent) {
    BASE(SoundComponent);
    FIELD(handbrakeClips);
    STATE(handbrakeActive);
    OPERATION(HandbrakeCheck);
}

HandbrakeComponent::HandbrakeComponent()
    : SoundComponent({.priority = 150, .defaultVolume = 0.1f, .defaultClip = "AirBrakes"}) {}

void HandbrakeComponent::HandbrakeCheck(bool handbrakeLocked) {
    // Without a vehicle the pull counts as zero, and only the lock can set off the sound.
    const float pull = vehicleController ? vehicleController->brakes->handbrakeValue : 0;
    if (handbrakeActive) {
        // Nothing plays in this branch. The lock must be off and the pull at 0.01 or less before a
        // new pull can sound.
        handbrakeActive = handbrakeLocked || pull > 0.01f;
    } else if (handbrakeLocked || pull > 0) {
        handbrakeActive = true;
        PlayHandbrake();
    }
}

void HandbrakeComponent::PlayHandbrake() {
    Stop();
    if (handbrakeClips.empty())
        return;
    SetVolume(baseVolume);
    Restart(handbrakeClips.front());
}

} // namespace game
