// What the echo of one place sounds like.
#pragma once

#include "game/Game.h"

namespace game {

class EchoSettings : public Asset {
    DESCRIBED(EchoSettings)

    float lowPass = 0, highPass = 0; // Hz
    float delay = 0;                 // ms
    float decay = 0;                 // what is left of one repetition in the next
    float wetmix = 0;                // the level of the first
};

} // namespace game
