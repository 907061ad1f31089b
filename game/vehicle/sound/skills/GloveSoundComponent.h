// The punch of the boxing glove.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class GloveSoundComponent : public SoundComponent {
    DESCRIBED(GloveSoundComponent)

    GloveSoundComponent();

    void PlayGlove();
    void StopGlove();
};

} // namespace game
