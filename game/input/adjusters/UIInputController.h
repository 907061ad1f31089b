// A mark on an object of the interface. It has no behaviour.
#pragma once

#include "game/Game.h"

namespace game {

class UIInputController : public Component {
    DESCRIBED(UIInputController)
};

} // namespace game
