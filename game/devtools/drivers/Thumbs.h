// The hands of a driver who holds a touchscreen: they work whichever touch controls are shown, with the virtual
// fingers 8 and 9.
#pragma once

#include "game/Game.h"

namespace game {

class Thumbs {
public:
    // Both from -1 to 1; the pedal brakes below 0. With both at 0 the thumbs are lifted.
    static void Work(float steering, float pedal);
    static void Honk(bool isPressed); // with finger 6
};

} // namespace game
