/*
 * Hands a scatter's data and meshes to the view under the object's matrix; without a scatter it
 * adds nothing.
 */
#include "engine/render/ScatterRenderer.h"

#include "engine/render/Scatter.h"
#include "engine/render/device/ViewBuilder.h"

namespace engine {

DESCRIBE(ScatterRenderer) {
    BASE(Drawable);
    FIELD(scatter);
}

Bounds ScatterRenderer::WorldBounds() const {
    Bounds bounds;
    if (scatter)
        for (const ScatterCell& cell : scatter->Data().cells)
            bounds.Include(Bounds{cell.low, cell.high});
    // The cells' boxes are in the object's space, so they are joined there and transformed once.
    return bounds.Transformed(GetObject().WorldMatrix());
}

void ScatterRenderer::AddTo(ViewBuilder& view) {
    if (scatter)
        view.Add(*this, GetObject().WorldMatrix(), scatter->Data(), scatter->Meshes());
}

} // namespace engine
