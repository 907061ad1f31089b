// Plays one of its clips as its object is made.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class ExplosionAudioController : public Component {
    DESCRIBED(ExplosionAudioController)

    int ExecutionOrder() const override { return 1; } // after the source is enabled
    void OnCreate() override;

    SoundClips clips;
    Ref<SoundSource> audioSource; // none: its object's
};

} // namespace game
