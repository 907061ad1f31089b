// The scrap machine at work, and refusing.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class ScrapMachineAudioController : public Component {
    DESCRIBED(ScrapMachineAudioController)

    void PlayProcessingSound() { Play(processingClip); }
    void PlayFailCheckSound() { Play(failCheckClip); }

    Ref<SoundSource> audioSource;
    Ref<SoundClip> processingClip, failCheckClip;

private:
    void Play(Ref<SoundClip> clip);
};

} // namespace game
