// The beep of the metal detector.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class SoundMetalDetectorComponent : public SoundComponent {
    DESCRIBED(SoundMetalDetectorComponent)

    SoundMetalDetectorComponent();

    // The beep is the same at any proximity, and ends by itself.
    void PlayBeep(float proximity);
    void StopBeep(float proximity) {}
};

} // namespace game
