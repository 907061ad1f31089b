/*
 * Plays the clip that its source already holds when a checkpoint has saved, with an optional
 * ambient emitter switched on beforehand. DisableAudioSource turns both off again; nothing here
 * does so by itself when the clip ends.
 */
#include "game/audio/objects/CheckpointAudioController.h"

#include "game/audio/Listening.h"
#include "game/audio/emitters/Aux3dAmbient.h"

namespace game {

DESCRIBE(CheckpointAudioController) {
    BASE(Component);
    FIELD(audioSource);
    FIELD(auxAmbient);
    OPERATION(PlayCheckpointSaved);
    OPERATION(DisableAudioSource);
}

void CheckpointAudioController::PlayCheckpointSaved() {
    // Without a source or clip the emitter stays untouched too.
    if (!audioSource || !audioSource->Clip())
        return;
    if (auxAmbient)
        auxAmbient->SwitchOn();
    EnableAndPlayOnce(audioSource, audioSource->Clip());
}

void CheckpointAudioController::DisableAudioSource() {
    if (auxAmbient)
        auxAmbient->SetEnabled(false);
    if (audioSource)
        audioSource->SetEnabled(false);
}

} // namespace game
