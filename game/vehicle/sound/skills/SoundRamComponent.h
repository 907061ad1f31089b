// The ram hitting something: the faster, the louder.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class SoundRamComponent : public SoundComponent {
    DESCRIBED(SoundRamComponent)

    SoundRamComponent();

    void PlayRam();
    void StopRam();
};

} // namespace game
