// Steers the particle system on its object by a wheel's or a body's speed.
#pragma once

#include "game/Game.h"

namespace game {

class ParticleFxController : public Component {
public:
    float CurrentRodMultiplier = 1;
};

} // namespace game
