// A staircase.
#pragma once

#include "game/devtools/authoring/CubeGenerator.h"

namespace game {

// Supplies only the sizes and the layout; Generate, Clear and the list of made cubes come from
// CubeGenerator.
class PrevGeneratorStairs final : public CubeGenerator {
    DESCRIBED(PrevGeneratorStairs)

    float stepHeight = 0.2f, stepDepth = 10, stepWidth = 0.4f;
    int numberOfSteps = 20;

private:
    void Build() override;
};

} // namespace game
