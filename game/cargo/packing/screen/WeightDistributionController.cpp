#include "game/cargo/packing/screen/WeightDistributionController.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/layout/GridLayout.h"

namespace game {

DESCRIBE(WeightDistributionController) {
    BASE(Component);
    FIELD(ColorGradientForMass);
    FIELD(WeightImages);
    FIELD(GradientMinWeight);
    FIELD(GradientMaxWeight);
}

// What lies there shows, however light it is.
static float Brightness(float share, int weight) {
    constexpr float k_Least = 0.3f;
    return weight > 0 ? Lerp(k_Least, 1, share) : 0;
}

void WeightDistributionController::SetWeights(std::span<const int> weights, int columns) const {
    Get<GridLayout>()->columns = columns;
    for (size_t cell = 0; cell < WeightImages.size(); ++cell) {
        Image& image = *WeightImages[cell];
        image.GetObject().SetActive(cell < weights.size());
        if (cell < weights.size())
            image.color = Lerp(
                ColorGradientForMass[0], ColorGradientForMass[1],
                Brightness(InverseLerp(GradientMinWeight, GradientMaxWeight, float(weights[cell])), weights[cell]));
    }
}

} // namespace game
