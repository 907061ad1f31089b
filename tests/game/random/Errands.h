// Brings the random player to the screens that chance alone would seldom find. It moves the truck, does what the
// road could do to it, and spares the player some steps and savings.
#pragma once

#include "tests/game/random/Dice.h"
#include "tests/game/random/Sight.h"

namespace test {

class Errands {
public:
    // At the wheel. Gives the action that leads on from there, if any.
    static std::string_view SetOutFor(Sight sight, Dice& dice);
};

} // namespace test
