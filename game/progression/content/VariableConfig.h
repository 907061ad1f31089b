// A condition with a name, so that other conditions can ask for several things at once.
#pragma once

#include "game/progression/content/ConditionalHandler.h"

namespace game {

class VariableConfig final : public ConditionalConfig {
    DESCRIBED(VariableConfig)

    std::string Description; // a note for authors
    ConditionalHandlerPair ConditionalPair;
};

} // namespace game
