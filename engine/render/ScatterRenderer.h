// Shows a scatter: cell by cell, with one instanced draw for each mesh in a cell.
#pragma once

#include "engine/render/Drawable.h"
#include "engine/render/device/Triangles.h"

namespace engine {

class ScatterRenderer : public Drawable {
    DESCRIBED(ScatterRenderer)

    Bounds WorldBounds() const override;
    void AddTo(ViewBuilder& view) override;

    Ref<Scatter> scatter;

private:
    std::vector<Triangles> m_Batches; // of the cell at hand
};

} // namespace engine
