/*
 * Passes a pointer to the reaction's method on to each passenger found under the truck's rig.
 */
#include "game/audio/impacts/PassengerReactionTrigger.h"

#include "game/audio/impacts/CargoNpcAudioController.h"
#include "game/truck/PlayerCar.h"

namespace game {

DESCRIBE(PassengerReactionTrigger) {
    BASE(Component);
    OPERATION(GForceReaction);
    OPERATION(PlayScared);
}

void PassengerReactionTrigger::GForceReaction() {
    TellPassengers(&CargoNpcAudioController::GForceReaction);
}

void PassengerReactionTrigger::PlayScared() {
    TellPassengers(&CargoNpcAudioController::PlayScared);
}

void PassengerReactionTrigger::TellPassengers(void (CargoNpcAudioController::*react)()) {
    // The search runs anew at each call, so there is no list that could go stale. Without an
    // active truck nobody is told.
    if (const Ref<PlayerCar> truck = PlayerCar::ActiveInstance())
        for (const auto& passenger : truck->Rig().FindAllInChildren<CargoNpcAudioController>())
            (*passenger.*react)();
}

} // namespace game
