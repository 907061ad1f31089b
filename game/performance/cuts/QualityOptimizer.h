// Shows one variant of a tree or a mesh on the lowest quality level and another on the highest, when it is told to.
#pragma once

#include "game/Game.h"

namespace engine {
class Mesh;
class Template;
} // namespace engine

namespace game {

class QualityOptimizer final : public Component {
    DESCRIBED(QualityOptimizer)

    bool IsPartOfPrefabPair() const { return ReplacedByLowQualityPrefab || ReplacedByHighQualityPrefab; }
    void ApplyCurrentQuality();
    // The engine's level alone: the settings know nothing of it.
    void ToggleQualityLevel();
    void UpdateQualityLevelForScene() {}

    Ref<Template> ReplacedByLowQualityPrefab, ReplacedByHighQualityPrefab; // only a note for authors
    Ref<Object> HighQualityRoot, LowQualityRoot;
    Ref<Mesh> HighQualityMesh, LowQualityMesh;
};

} // namespace game
