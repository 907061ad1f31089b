// The base of the story records that a condition can ask about: missions, dialogs, variables and collectibles.
#pragma once

#include "game/Game.h"

namespace game {

class ConditionalConfig : public Asset {
protected:
    ConditionalConfig() = default;
};

} // namespace game
