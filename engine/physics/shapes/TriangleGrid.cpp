/*
 * Sorts a mesh's triangles into square x/z cells, so that a query looks only at the cells under
 * its box. The constructor boxes each triangle, lets ChooseCellSize set the scale and the grid's
 * size, then has FillCells list each triangle in the cells its box meets. That order matters,
 * since CellsOf needs the extent, scale and counts.
 */
#include "engine/physics/shapes/TriangleGrid.h"

#include <algorithm>

namespace engine::physics {

TriangleGrid::TriangleGrid(std::vector<Triangle> triangles) : m_Triangles(std::move(triangles)) {
    m_Boxes.reserve(m_Triangles.size());
    for (const Triangle& triangle : m_Triangles)
        m_Extent.Include(m_Boxes.emplace_back(triangle.Extent()));
    // An empty mesh has no width to pick from and keeps the default single cell.
    if (!m_Triangles.empty())
        ChooseCellSize();
    FillCells();
}

// Cells are twice as wide as the small triangles, which are those under the wheels, unless that gives too many.
void TriangleGrid::ChooseCellSize() {
    constexpr float k_MostCellsPerTriangle = 4.0f;
    std::vector<float> widths;
    widths.reserve(m_Boxes.size());
    for (const Bounds& box : m_Boxes)
        widths.push_back((box.max.x - box.min.x + box.max.z - box.min.z) * 0.5f);
    const auto small = widths.begin() + std::ssize(widths) / 4;
    std::nth_element(widths.begin(), small, widths.end());

    const Vec3 size = m_Extent.max - m_Extent.min;
    const float mostCells = k_MostCellsPerTriangle * static_cast<float>(m_Triangles.size());
    // For 100 triangles over 200 by 200 m the second term is sqrt(40000 / 400) = 10 m. The third
    // limits the cells of a long strip with almost no area.
    m_CellsPerMetre = 1.0f / std::max({2.0f * *small, std::sqrt(size.x * size.z / mostCells),
                                       std::max(size.x, size.z) / mostCells, 1e-3f});
    m_Columns = static_cast<int>(size.x * m_CellsPerMetre) + 1;
    m_Rows = static_cast<int>(size.z * m_CellsPerMetre) + 1;
}

// A counting sort: each cell first learns where its entries end, then fills them from there backwards.
void TriangleGrid::FillCells() {
    // Counting and filling share this walk, because both must meet the same cells.
    const auto forEachListing = [this](auto&& list) {
        for (std::uint32_t index = 0; index < m_Boxes.size(); ++index) {
            const CellRange range = CellsOf(m_Boxes[index]);
            for (int row = range.firstRow; row <= range.lastRow; ++row)
                for (int column = range.firstColumn; column <= range.lastColumn; ++column)
                    list(m_Cells[row * m_Columns + column], m_Boxes[index],
                         index | (column > range.firstColumn ? k_AlsoLeft : 0u) |
                             (row > range.firstRow ? k_AlsoBehind : 0u));
        }
    };

    m_Cells.resize(m_Rows * m_Columns + 1);
    forEachListing([](Cell& cell, const Bounds& box, std::uint32_t) {
        ++cell.firstEntry;
        cell.highest = std::max(cell.highest, box.max.y);
    });
    std::uint32_t total = 0;
    // Counts 2, 0, 3 and the spare 0 become ends 2, 2, 5, 5. Filling backwards leaves starts 0, 2,
    // 2, 5, so each cell ends where the next begins.
    for (Cell& cell : m_Cells)
        cell.firstEntry = total += cell.firstEntry;
    m_Entries.resize(total);
    forEachListing([this](Cell& cell, const Bounds&, std::uint32_t entry) { m_Entries[--cell.firstEntry] = entry; });
}

} // namespace engine::physics
