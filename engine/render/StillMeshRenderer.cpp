/*
 * Keeps the world bounds from the first call that finds them not empty.
 */
#include "engine/render/StillMeshRenderer.h"

namespace engine {

DESCRIBE(StillMeshRenderer) {
    BASE(MeshRenderer);
}

Bounds StillMeshRenderer::WorldBounds() const {
    if (m_Bounds.IsEmpty())
        m_Bounds = MeshRenderer::WorldBounds();
    return m_Bounds;
}

} // namespace engine
