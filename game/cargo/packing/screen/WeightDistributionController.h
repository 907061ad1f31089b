// The bed seen from above, each floor cell the brighter the more lies on it.
#pragma once

#include "engine/maths/Color.h"
#include "game/Game.h"

namespace engine {
class Image;
}

namespace game {

class WeightDistributionController final : public Component {
    DESCRIBED(WeightDistributionController)

    // Kilograms, row by row from the cab backwards. The images that a smaller bed leaves over are hidden.
    void SetWeights(std::span<const int> weights, int columns) const;

private:
    std::array<Color, 2> ColorGradientForMass;
    std::vector<Ref<Image>> WeightImages; // the children of its grid layout
    float GradientMinWeight = 50, GradientMaxWeight = 200;
};

} // namespace game
