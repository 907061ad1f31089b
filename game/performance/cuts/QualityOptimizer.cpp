/*
 * Applies the current quality level to a pair of roots and to the mesh of the renderer beside it.
 * Nothing here listens for level changes, so ApplyCurrentQuality has to be called after each one.
 */
#include "game/performance/cuts/QualityOptimizer.h"

#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Quality.h"
#include "engine/scene/Template.h"

namespace game {

DESCRIBE(QualityOptimizer) {
    BASE(Component);
    FIELD(ReplacedByLowQualityPrefab);
    FIELD(ReplacedByHighQualityPrefab);
    FIELD(HighQualityRoot);
    FIELD(LowQualityRoot);
    FIELD(HighQualityMesh);
    FIELD(LowQualityMesh);
    OPERATION(ApplyCurrentQuality);
    OPERATION(ToggleQualityLevel);
    OPERATION(UpdateQualityLevelForScene);
}

void QualityOptimizer::ApplyCurrentQuality() {
    const bool isLowest = Quality::Level() == 0, isHighest = Quality::Level() == Quality::k_Levels - 1;
    if (LowQualityRoot)
        LowQualityRoot->SetActive(isLowest);
    if (HighQualityRoot)
        HighQualityRoot->SetActive(isHighest);
    const Ref<MeshRenderer> renderer = Get<MeshRenderer>();
    // On a level between the two ends neither mesh is chosen, and the renderer keeps what it has.
    if (renderer && (LowQualityMesh || HighQualityMesh) && (isLowest || isHighest))
        renderer->mesh = isLowest ? LowQualityMesh : HighQualityMesh;
}

void QualityOptimizer::ToggleQualityLevel() {
    // Any level but 0 goes to 0, so from a middle level it takes two calls to reach the top.
    Quality::SetLevel(Quality::Level() == 0 ? Quality::k_Levels - 1 : 0);
}

} // namespace game
