/*
 * Builds steps of equal size, each one stepHeight above the last: by default Step_1 is at height 0
 * and Step_3 at 0.4.
 */
#include "game/devtools/authoring/PrevGeneratorStairs.h"

namespace game {

DESCRIBE(PrevGeneratorStairs) {
    BASE(CubeGenerator);
    FIELD(stepHeight);
    FIELD(stepDepth);
    FIELD(stepWidth);
    FIELD(numberOfSteps);
}

void PrevGeneratorStairs::Build() {
    for (int i = 0; i < numberOfSteps; ++i)
        AddCube(Format("Step_{0}", i + 1), Vec3(0, stepHeight, stepWidth) * float(i),
                {stepWidth, stepHeight, stepDepth});
}

} // namespace game
