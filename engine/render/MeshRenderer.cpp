/*
 * Hands its mesh to the view with the object's world matrix and bounds; without a mesh it adds
 * nothing and has default bounds.
 */
#include "engine/render/MeshRenderer.h"

#include "engine/render/Mesh.h"
#include "engine/render/device/ViewBuilder.h"

namespace engine {

DESCRIBE(MeshRenderer) {
    BASE(Drawable);
    FIELD(mesh);
}

Bounds MeshRenderer::WorldBounds() const {
    return mesh ? localBounds.value_or(mesh->LocalBounds()).Transformed(GetObject().WorldMatrix()) : Bounds{};
}

void MeshRenderer::AddTo(ViewBuilder& view) {
    if (mesh)
        view.Add(*this, GetObject().WorldMatrix(), WorldBounds(), *mesh);
}

} // namespace engine
