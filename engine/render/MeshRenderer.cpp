#include "engine/render/MeshRenderer.h"

#include "engine/render/Mesh.h"
#include "engine/render/device/ViewBuilder.h"

namespace engine {

DESCRIBE(MeshRenderer) {
    BASE(Drawable);
    FIELD(mesh);
}

Bounds MeshRenderer::WorldBounds() const {
    return mesh ? mesh->LocalBounds().Transformed(GetObject().WorldMatrix()) : Bounds{};
}

void MeshRenderer::AddTo(ViewBuilder& view) {
    const Triangles triangles{.mesh = mesh.Get()};
    view.Add(*this, GetObject().WorldMatrix(), WorldBounds(), {&triangles, 1});
}

} // namespace engine
