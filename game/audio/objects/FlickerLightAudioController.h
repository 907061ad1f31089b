// The buzz of a lamp that flickers, heard while its source is enabled.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class FlickerLightAudioController : public Component {
    DESCRIBED(FlickerLightAudioController)

    void PlayFlicker();

    SoundClips flickerClips;
    Ref<SoundSource> audioSource;
};

} // namespace game
