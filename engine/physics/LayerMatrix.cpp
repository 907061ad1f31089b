/*
 * Every layer starts out meeting all but SoundLevel, which meets only itself. Set writes both
 * rows, so Meet answers alike in either order.
 */
#include "engine/physics/LayerMatrix.h"

namespace engine {

LayerMatrix::LayerMatrix() {
    m_Rows.fill(LayerMask::All().Without(Layer::SoundLevel));
    m_Rows[size_t(Layer::SoundLevel)] = LayerMask::Of(Layer::SoundLevel);
}

void LayerMatrix::Set(Layer one, Layer other, bool meet) {
    const auto set = [&](LayerMask& row, Layer layer) { row = meet ? row.With(layer) : row.Without(layer); };
    set(m_Rows[size_t(one)], other);
    set(m_Rows[size_t(other)], one);
}

} // namespace engine
