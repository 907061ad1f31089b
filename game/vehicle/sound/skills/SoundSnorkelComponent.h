// The breathing of the snorkel.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class SoundSnorkelComponent : public SoundComponent {
    DESCRIBED(SoundSnorkelComponent)

    SoundSnorkelComponent();

    void PlaySnorkel();
    void StopSnorkel() { Stop(); }
};

} // namespace game
