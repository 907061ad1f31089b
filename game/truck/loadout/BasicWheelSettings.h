// A wheel's suspension with a neutral loadout; the fitted parts scale it. It lies beside the wheel's controller.
#pragma once

#include "game/Game.h"

namespace game {

class BasicWheelSettings final : public Component {
    DESCRIBED(BasicWheelSettings)

    float DamperBumpRate = 5760, DamperReboundRate = 4160; // N s/m
    float SpringLength = 0.3f;                             // m
};

} // namespace game
