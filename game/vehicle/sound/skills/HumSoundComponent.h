// A loop that hums while a skill is on, between a start clip and an end clip.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class HumSoundComponent : public SoundComponent {
    DESCRIBED(HumSoundComponent)

    SoundClips startClips; // without any, the hum never starts
    SoundClips endClips;   // without any, it never ends

protected:
    HumSoundComponent();

    void StartHum();
    void EndHum();
};

} // namespace game
