/*
 * Looks up the layer weights of the terrain cell below or above a point.
 */
#include "engine/physics/Terrain.h"

#include "engine/scene/Validation.h"

namespace engine {

DESCRIBE(Terrain) {
    BASE(Component);
    FIELD(size);
    FIELD(columns);
    FIELD(rows);
    FIELD(layers);
    FIELD(weights);
}

std::span<const float> Terrain::WeightsAt(const Vec3& point) const {
    const Vec3 offset = point - GetObject().Position();
    const Vec2 share = Vec2(offset.x, offset.z) / size;
    // The far edges are left out, as they would index one cell too far.
    if (!(share.x >= 0 && share.x < 1 && share.y >= 0 && share.y < 1) || !IsWhole())
        return {};
    // With 8 columns, 4 rows and 3 layers, a share of (0.5, 0.25) is cell 12, weights 36 to 38.
    const int cell = int(share.y * float(rows)) * columns + int(share.x * float(columns));
    return std::span(weights).subspan(size_t(cell * layers), size_t(layers));
}

void Terrain::Validate(Validation& validation) {
    if (!IsWhole())
        validation.Error("the terrain \"{}\" needs {} weights", Name(), columns * rows * layers);
}

} // namespace engine
