// Turns a direction that is held into steps: one at once, and after a pause more and more of them.
#pragma once

#include "game/Game.h"

namespace game {

class HoldRepeat {
    DESCRIBED(HoldRepeat)

    // The signed number of steps in a frame of that length. The direction is -1, 0 or 1.
    int Advance(int direction, float seconds);

private:
    float RepeatDelay = 0.35f; // seconds
    float RepeatRate = 8;      // steps a second
    float RepeatMaxRate = 150;
    float RepeatRampTime = 2.5f; // seconds from the one rate to the other

    int m_Direction = 0;
    float m_HoldTime = 0;
    float m_Budget = 0; // the fraction of a step that is owed
};

} // namespace game
