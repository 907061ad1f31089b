// Whether one type of vehicle component runs.
#pragma once

#include "game/Game.h"

namespace game {

struct StateDefinition {
    DESCRIBED(StateDefinition)

    std::string fullName; // the component's described name
    bool isEnabled = false;
    bool initialized = false;
    int lodIndex = -1; // the farthest level of detail at which it runs; -1 for all
};

} // namespace game
