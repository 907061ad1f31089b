/*
 * Plays a clip on a source that is enabled only as long as needed: a routine disables it after the
 * clip's length.
 */
#include "game/audio/objects/WinchTargetAudioController.h"

#include "game/audio/Listening.h"

namespace game {

DESCRIBE(WinchTargetAudioController) {
    BASE(Component);
    FIELD(showClip);
    FIELD(hideClip);
    FIELD(audioSource);
    OPERATION(PlayShow);
    OPERATION(PlayHide);
    OPERATION(StopCoroutines);
}

void WinchTargetAudioController::Play(Ref<SoundClip> clip) {
    // Cancels the switch-off still pending from an earlier clip, which would cut the new one
    // short.
    StopAllRoutines();
    if (!audioSource || !clip || !GetObject().IsActive())
        return;
    EnableAndPlayOnce(audioSource, clip);
    StartRoutine(DisableSourceAfter(clip->Length()));
}

Routine WinchTargetAudioController::DisableSourceAfter(float seconds) {
    co_await Seconds{seconds};
    audioSource->SetEnabled(false);
}

} // namespace game
