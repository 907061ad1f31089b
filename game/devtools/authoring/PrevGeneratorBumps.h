// A row of bumps.
#pragma once

#include "game/devtools/authoring/CubeGenerator.h"

namespace game {

class PrevGeneratorBumps final : public CubeGenerator {
    DESCRIBED(PrevGeneratorBumps)

    void Clear() override; // all children, also those that a file has put there

    float bumpHeight = 1, bumpWidth = 1, bumpDepth = 1;
    float bumpInterval = 2; // the gap
    int numberOfBumps = 5;

private:
    void Build() override;
};

} // namespace game
