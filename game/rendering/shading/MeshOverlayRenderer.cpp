/*
 * Adds one more draw of a mesh to a view, with its own material and without casting a shadow.
 */
#include "game/rendering/shading/MeshOverlayRenderer.h"

#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/device/ViewBuilder.h"

namespace game {

DESCRIBE(MeshOverlayRenderer) {
    BASE(Component);
    FIELD(m_ExtraMaterial);
    FIELD(m_Mesh);
}

void MeshOverlayRenderer::OnCreate() {
    castShadows = false;
    // An authored mesh wins. The renderer's is taken once, so a later change of it isn't followed.
    if (const Ref<MeshRenderer> renderer = Get<MeshRenderer>(); renderer && !m_Mesh)
        m_Mesh = renderer->mesh;
}

Bounds MeshOverlayRenderer::WorldBounds() const {
    return m_Mesh ? m_Mesh->LocalBounds().Transformed(GetObject().WorldMatrix()) : Bounds{};
}

void MeshOverlayRenderer::AddTo(ViewBuilder& view) {
    if (!m_Mesh || !m_ExtraMaterial)
        return;
    // Filled anew at each draw, so a material swapped meanwhile is picked up.
    materials.assign(1, m_ExtraMaterial);
    view.Add(*this, GetObject().WorldMatrix(), WorldBounds(), *m_Mesh);
}

} // namespace game
