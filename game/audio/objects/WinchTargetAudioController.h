// The mark on a winch target appearing and vanishing.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class WinchTargetAudioController : public Component {
    DESCRIBED(WinchTargetAudioController)

    void PlayShow() { Play(showClip); }
    void PlayHide() { Play(hideClip); }
    void StopCoroutines() { StopAllRoutines(); }

    Ref<SoundClip> showClip, hideClip;
    Ref<SoundSource> audioSource;

private:
    void Play(Ref<SoundClip> clip);
    Routine DisableSourceAfter(float seconds);
};

} // namespace game
