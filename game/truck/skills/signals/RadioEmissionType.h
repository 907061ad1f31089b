// What a hidden sender makes the radio play, and how often.
#pragma once

#include "game/foundation/kinds/AudioClipsWithVolume.h"

namespace game {

class RadioEmissionType final : public Asset {
    DESCRIBED(RadioEmissionType)

    AudioClipsWithVolume AudioBeep;
    float CloseBeepTime = 0.25f, FarBeepTime = 3; // s between beeps
};

} // namespace game
