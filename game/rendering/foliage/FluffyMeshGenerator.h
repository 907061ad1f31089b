// An author's record of how a mesh of fluff is made from another. It does nothing while the game runs.
#pragma once

#include "engine/render/particles/Ranges.h"
#include "game/Game.h"

namespace engine {
class Material;
class Mesh;
class MeshRenderer;
} // namespace engine

namespace game {

class FluffyMeshGenerator final : public Component {
    DESCRIBED(FluffyMeshGenerator)

    Ref<Mesh> BaseMesh, CustomMeshToOverride;
    float MinQuadSize = 0.1f, MaxQuadSize = 1, MaxQuadRotation = 0;
    Vec2 VisibleUVMin{0, 0}, VisibleUVMax{1, 1};
    Vec3 PivotOffset{};
    bool LimitToUniqueVertices = true;
    std::optional<float> SliceAbove; // none keeps every height
    ColorRange RandomColors;

private:
    Ref<Material> m_Material;
    Ref<MeshRenderer> m_MeshRenderer;
};

} // namespace game
