// How a fleeing animal works its sounds, if it has any.
#pragma once

#include "game/Game.h"

namespace game {

class StartledAnimalAudioController;

// False if it is sounding already.
bool StartMovementSound(Ref<StartledAnimalAudioController> sounds);
void StopMovementSound(Ref<StartledAnimalAudioController> sounds);

} // namespace game
