// Brings the random player to the screens that chance alone would seldom find. It only moves the truck, or does what
// the road could do to it; what the player then sees, they open themselves.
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
