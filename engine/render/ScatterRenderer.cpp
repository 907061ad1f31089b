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
    return bounds.Transformed(GetObject().WorldMatrix());
}

void ScatterRenderer::AddTo(ViewBuilder& view) {
    if (!scatter)
        return;
    const ScatterData& data = scatter->Data();
    const Mat4 toWorld = GetObject().WorldMatrix();
    for (const ScatterCell& cell : data.cells) {
        const Bounds bounds = Bounds{cell.low, cell.high}.Transformed(toWorld);
        if (!view.Needs(*this, bounds))
            continue;
        m_Batches.clear();
        for (const ScatterBatch& batch : std::span(data.batches).subspan(cell.first, cell.count))
            if (const Mesh* mesh = scatter->MeshOf(batch))
                m_Batches.push_back({mesh, scatter.Get(), batch.first, batch.count});
        view.Add(*this, toWorld, bounds, m_Batches);
    }
}

} // namespace engine
