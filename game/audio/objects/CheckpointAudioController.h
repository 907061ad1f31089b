// The chime of a checkpoint that has saved.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class Aux3dAmbient;

class CheckpointAudioController : public Component {
    DESCRIBED(CheckpointAudioController)

    void PlayCheckpointSaved();
    void DisableAudioSource();

    Ref<SoundSource> audioSource; // with the clip
    Ref<Aux3dAmbient> auxAmbient;
};

} // namespace game
