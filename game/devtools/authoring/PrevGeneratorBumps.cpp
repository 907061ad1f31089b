/*
 * Lays equal bumps in a row along z, and clears every child of its object before it builds anew.
 */
#include "game/devtools/authoring/PrevGeneratorBumps.h"

namespace game {

DESCRIBE(PrevGeneratorBumps) {
    BASE(CubeGenerator);
    FIELD(bumpHeight);
    FIELD(bumpWidth);
    FIELD(bumpDepth);
    FIELD(bumpInterval);
    FIELD(numberOfBumps);
}

void PrevGeneratorBumps::Clear() {
    CubeGenerator::Clear();
    // Walks a copy, since destroying a child changes the list of children.
    for (const Ref<Object>& child : std::vector(GetObject().Children()))
        child->DestroyNow();
}

void PrevGeneratorBumps::Build() {
    // By default the bumps stand at z = 0, 3, 6, 9 and 12.
    for (int i = 0; i < numberOfBumps; ++i)
        AddCube(Format("Bump_{0}", i + 1), {0, bumpHeight / 2, (bumpDepth + bumpInterval) * float(i)},
                {bumpWidth, bumpHeight, bumpDepth});
}

} // namespace game
