/*
 * Plays a random beep at a varied pitch each time it is asked to, and silences the machine by
 * disabling its source rather than stopping it.
 */
#include "game/audio/objects/OldComputerAudioController.h"

#include "game/audio/Listening.h"

namespace game {

DESCRIBE(OldComputerAudioController) {
    BASE(Component);
    FIELD(beepClip);
    FIELD(audioSource);
    OPERATION(PlayBeep);
    OPERATION(StopBeep);
}

void OldComputerAudioController::PlayBeep() {
    if (!audioSource)
        return;
    JitterPitch(*audioSource);
    EnableAndPlayOnce(audioSource, PickRandom(beepClip));
}

void OldComputerAudioController::StopBeep() {
    if (audioSource)
        audioSource->SetEnabled(false);
}

} // namespace game
