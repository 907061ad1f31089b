/*
 * Fills the area left of the edge line with a grid, each cell cut into two triangles. Corners are
 * shifted by noise that depends on their grid position alone, so neighbouring cells agree on a
 * shared corner and no gaps open.
 */
#include "game/ui/FacetedGround.h"

#include "engine/canvas/Painter.h"

namespace game {

DESCRIBE(FacetedGround) {
    BASE(Graphic);
    FIELD(m_Edge);
    FIELD(m_RowsPerEdgeSegment);
    FIELD(m_FacetWidth);
    FIELD(m_LightestColor);
    FIELD(m_HasRaggedTop);
}

namespace {

constexpr float k_Jitter = 0.3f; // of a cell

// From 0 to 1, and the same in every picture.
float Noise(int column, int row, int which) {
    // The last argument draws separate values for one place: 0 and 1 shift a corner, 2 picks the
    // diagonal, 3 and 4 shade the halves.
    uint32_t bits = uint32_t(column * 7919 + row * 104729 + which * 1299709 + 1) * 0x9E3779B1u;
    bits = (bits ^ bits >> 15) * 0x85EBCA6Bu;
    return float((bits ^ bits >> 13) & 0xFFFF) / 0xFFFF;
}

} // namespace

void FacetedGround::Paint(Painter& painter, const Rect& area) {
    // A width of 400 with facets of 150 gives 2.67, so 3 columns of about 133.
    const int columns = std::max(1, RoundToInt(area.Size().x / m_FacetWidth));
    const int rows = (int(m_Edge.size()) - 1) * m_RowsPerEdgeSegment;
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            std::array corners{Corner(column, row, columns), Corner(column + 1, row, columns),
                               Corner(column + 1, row + 1, columns), Corner(column, row + 1, columns)};
            // The halves meet along corners 0 and 2, so turning the order by one moves the cut to
            // the other pair.
            if (Noise(column, row, 2) < 0.5f) // the other diagonal
                std::ranges::rotate(corners, corners.begin() + 1);
            for (int half = 0; half < 2; ++half)
                painter.FillTriangle(area.At(corners[0]), area.At(corners[1 + half]), area.At(corners[2 + half]),
                                     Lerp(color, m_LightestColor, Noise(column, row, 3 + half)));
        }
}

// As a share of the rectangle. Corners on the outline stay on it, but for those of a ragged top.
Vec2 FacetedGround::Corner(int column, int row, int columns) const {
    const int segments = int(m_Edge.size()) - 1;
    Vec2 place(column, row);
    if (column > 0 && column < columns) {
        // At most 0.3 of a cell either way, so two neighbours can't pass each other.
        place.x += (2 * Noise(column, row, 0) - 1) * k_Jitter;
        if (row > 0 && row < segments * m_RowsPerEdgeSegment)
            place.y += (2 * Noise(column, row, 1) - 1) * k_Jitter;
    }
    // With 2 rows per segment, row 3 gives 1.5, halfway down the second segment. The last row
    // gives the number of segments itself, hence the min below, which keeps segment + 1 inside the
    // list.
    const float along = place.y / m_RowsPerEdgeSegment;
    const int segment = std::min(int(along), segments - 1);
    const Vec2 edge = Lerp(m_Edge[segment], m_Edge[segment + 1], along - segment);
    const float rise = m_HasRaggedTop && row == 0 && column < columns ? k_Jitter * Noise(column, row, 1) : 0;
    return {edge.x * place.x / columns, 1 - edge.y + rise};
}

} // namespace game
