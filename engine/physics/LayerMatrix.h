// Which layers collide with and trigger which. Queries look at their own mask only.
#pragma once

#include "engine/scene/Layers.h"

#include <array>

namespace engine {

class LayerMatrix {
public:
    // The project's matrix.
    LayerMatrix();

    bool Meet(Layer one, Layer other) const { return m_Rows[size_t(one)].Has(other); }
    void Set(Layer one, Layer other, bool meet);

private:
    std::array<LayerMask, 32> m_Rows;
};

} // namespace engine
