// The driver of an enemy truck. There is none yet.
#pragma once

#include "game/Game.h"

namespace game {

class AICarController : public Component {
public:
    void EnterChargeCooldown(float duration) {}
};

} // namespace game
