// How a hidden thing makes the metal detector beep.
#pragma once

#include "game/Game.h"

namespace game {

class DetectorEmissionType final : public Asset {
    DESCRIBED(DetectorEmissionType)

    float BeepDuration = 0.2f;                    // s
    float CloseBeepTime = 0.25f, FarBeepTime = 3; // s between beeps
};

} // namespace game
