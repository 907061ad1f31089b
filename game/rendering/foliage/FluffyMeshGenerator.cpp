/*
 * Lists the settings by name: the meshes, the sizes and turn of the quads, the UV range, the
 * slicing and the colours. No operation is among them.
 */
#include "game/rendering/foliage/FluffyMeshGenerator.h"

#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"

namespace game {

DESCRIBE(FluffyMeshGenerator) {
    BASE(Component);
    FIELD(BaseMesh);
    FIELD(CustomMeshToOverride);
    FIELD(MinQuadSize);
    FIELD(MaxQuadSize);
    FIELD(MaxQuadRotation);
    FIELD(VisibleUVMin);
    FIELD(VisibleUVMax);
    FIELD(PivotOffset);
    FIELD(LimitToUniqueVertices);
    FIELD(SliceAbove);
    FIELD(RandomColors);
    FIELD(m_Material);
    FIELD(m_MeshRenderer);
}

} // namespace game
