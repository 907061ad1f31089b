/*
 * Colours one image per weight by blending between two colours, and hides the images left over.
 */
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

void WeightDistributionController::SetWeights(std::span<const int> weights, int columns) const {
    Get<GridLayout>()->columns = columns;
    // Runs over the images and not the weights, so each image is set afresh on every call and
    // weights beyond the last image are not shown.
    for (size_t cell = 0; cell < WeightImages.size(); ++cell) {
        Image& image = *WeightImages[cell];
        image.GetObject().SetActive(cell < weights.size());
        if (cell < weights.size())
            image.color = Lerp(ColorGradientForMass[0], ColorGradientForMass[1],
                               InverseLerp(GradientMinWeight, GradientMaxWeight, float(weights[cell])));
    }
}

} // namespace game
