// The one place in which a platform could move keys. None does: the bindings stay as authored.
#pragma once

#include "engine/input/ActionSet.h"
#include "game/Game.h"

namespace game {

class KeyboardRemap {
public:
    static void Apply(ActionSet&) {}
};

} // namespace game
