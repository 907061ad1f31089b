// Hooks through which other parts scale a quantity, such as the engine's power.
#pragma once

#include "game/Game.h"

namespace game {

using FactorList = std::vector<Delegate<float()>>;

// 1 for an empty list, and never negative.
inline float Product(const FactorList& factors) {
    float product = 1;
    for (const auto& factor : factors)
        product *= factor();
    return std::max(product, 0.0f);
}

} // namespace game
