/*
 * Plays the sounds of arrival, departure and doors through one source, all by way of PlayClip,
 * which also takes any other clip from outside.
 */
#include "game/audio/objects/TravelTrainAudioController.h"

namespace game {

DESCRIBE(TravelTrainAudioController) {
    BASE(Component);
    FIELD(source);
    FIELD(arrivalClip);
    FIELD(leavingClip);
    FIELD(closeClip);
    FIELD(openClip);
    OPERATION(PlayArrival);
    OPERATION(PlayLeaving);
    OPERATION(PlayClose);
    OPERATION(PlayOpen);
    OPERATION(PlayClip);
}

void TravelTrainAudioController::PlayClip(Ref<SoundClip> clip) {
    if (source)
        source->PlayOnce(clip);
}

} // namespace game
