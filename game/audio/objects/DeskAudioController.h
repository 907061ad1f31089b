// Planks that creak under the truck, and break.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/foundation/kinds/AudioClipsWithVolume.h"

namespace engine {
class Animator;
}

namespace game {

class DeskAudioController : public Component {
    DESCRIBED(DeskAudioController)

    void PlaysStart();
    void PlaysStress();
    void PlayBroken();
    Routine PlayStress(); // until the animator's "Blend" is at one of its ends

    void OnCreate() override { audioSource = GetObject().FindInChildren<SoundSource>(); }

    Ref<Animator> animator;
    AudioClipsWithVolume StressStartSqueak, StressStart, Stress, Broken;

private:
    Ref<SoundSource> audioSource;
};

} // namespace game
