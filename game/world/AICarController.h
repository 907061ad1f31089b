// The driver of an enemy truck. Not built yet: there is none.
#pragma once

#include "game/Game.h"

namespace game {

class AICarController : public Component {
public:
    void EnterChargeCooldown(float duration) {}
};

} // namespace game
