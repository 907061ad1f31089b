// A mark for authors on a tree that could be simplified. It does nothing in the game.
#pragma once

#include "game/Game.h"

namespace game {

class OptimizeHierarchy final : public Component {
    DESCRIBED(OptimizeHierarchy)
};

} // namespace game
