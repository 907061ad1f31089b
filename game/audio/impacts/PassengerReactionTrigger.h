// Lets whoever rides on the truck react to a crest, a washboard or a chase. Passengers come and go, so a scene's
// events can't name them, and call this.
#pragma once

#include "game/Game.h"

namespace game {

class CargoNpcAudioController;

class PassengerReactionTrigger : public Component {
    DESCRIBED(PassengerReactionTrigger)

    void GForceReaction();
    void PlayScared();

private:
    static void TellPassengers(void (CargoNpcAudioController::*react)());
};

} // namespace game
