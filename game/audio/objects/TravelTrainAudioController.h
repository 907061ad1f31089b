// The carrier of fast travel: coming, going, and its doors.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class TravelTrainAudioController : public Component {
    DESCRIBED(TravelTrainAudioController)

    void PlayArrival() { PlayClip(arrivalClip); }
    void PlayLeaving() { PlayClip(leavingClip); }
    void PlayClose() { PlayClip(closeClip); }
    void PlayOpen() { PlayClip(openClip); }
    void PlayClip(Ref<SoundClip> clip);

    Ref<SoundSource> source;
    Ref<SoundClip> arrivalClip, leavingClip, closeClip, openClip;
};

} // namespace game
