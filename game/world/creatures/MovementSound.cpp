/*
 * Starts and stops the movement sound and keeps isMoving in step. Stopping clears isMoving even
 * when the sound has already ended; a null controller is accepted.
 */
#include "game/world/creatures/MovementSound.h"

#include "game/audio/objects/StartledAnimalAudioController.h"

namespace game {

bool StartMovementSound(Ref<StartledAnimalAudioController> sounds) {
    if (!sounds || sounds->IsPlayingMovement())
        return false;
    sounds->PlayMovement();
    sounds->isMoving = true;
    return true;
}

void StopMovementSound(Ref<StartledAnimalAudioController> sounds) {
    if (!sounds)
        return;
    if (sounds->IsPlayingMovement())
        sounds->StopMovement();
    sounds->isMoving = false;
}

} // namespace game
