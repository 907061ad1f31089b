// A machine that beeps.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class OldComputerAudioController : public Component {
    DESCRIBED(OldComputerAudioController)

    void PlayBeep();
    void StopBeep();

    SoundClips beepClip;
    // May be none, in which case both methods do nothing; one source serves all the beeps.
    Ref<SoundSource> audioSource;
};

} // namespace game
