// The hum of the radio.
#pragma once

#include "game/vehicle/sound/skills/HumSoundComponent.h"

namespace game {

class SoundRadioComponent : public HumSoundComponent {
    DESCRIBED(SoundRadioComponent)

    void PlayRadio() { StartHum(); }
    void StopRadio() { EndHum(); }
};

} // namespace game
