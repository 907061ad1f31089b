// The triangles of a large mesh in a flat x/z grid. For ground this is quicker than a tree, to build and to ask.
#pragma once

#include "engine/physics/shapes/Triangle.h"

#include <cstdint>
#include <span>
#include <vector>

namespace engine::physics {

class TriangleGrid {
public:
    explicit TriangleGrid(std::vector<Triangle> triangles);

    const Bounds& Extent() const { return m_Extent; }
    float CellSize() const { return 1.0f / m_CellsPerMetre; }
    std::span<const Triangle> Triangles() const { return m_Triangles; }

    // Asks the test about each triangle whose box meets the given one, once, until it answers true.
    template <class Test>
    bool AnyIn(const Bounds& box, Test&& test) const {
        if (!box.Overlaps(m_Extent))
            return false;
        const CellRange range = CellsOf(box);
        for (int row = range.firstRow; row <= range.lastRow; ++row) {
            for (int column = range.firstColumn; column <= range.lastColumn; ++column) {
                const Cell* cell = &m_Cells[row * m_Columns + column];
                if (box.min.y > cell->highest)
                    continue;
                // A triangle that lies in several cells counts in the first one that this walk comes to.
                const unsigned seenBefore =
                    (column > range.firstColumn ? k_AlsoLeft : 0u) | (row > range.firstRow ? k_AlsoBehind : 0u);
                for (std::uint32_t i = cell->firstEntry; i < cell[1].firstEntry; ++i) {
                    const std::uint32_t entry = m_Entries[i], index = entry & k_IndexBits;
                    if (!(entry & seenBefore) && Overlap(box, m_Boxes[index]) && test(m_Triangles[index]))
                        return true;
                }
            }
        }
        return false;
    }

    template <class Visit>
    void ForEachIn(const Bounds& box, Visit&& visit) const {
        AnyIn(box, [&](const Triangle& triangle) { return visit(triangle), false; });
    }

private:
    struct Cell {
        std::uint32_t firstEntry = 0;
        float highest = -k_Infinity;
    };
    struct CellRange {
        int firstColumn, lastColumn, firstRow, lastRow;
    };
    // An entry is a triangle's index, with a flag for each earlier neighbour cell that lists it too.
    static constexpr std::uint32_t k_AlsoLeft = 1u << 31, k_AlsoBehind = 1u << 30, k_IndexBits = k_AlsoBehind - 1;

    // Without a branch for each side, which no processor could foresee here.
    static bool Overlap(const Bounds& one, const Bounds& other) {
        const Vec3 gap = glm::max(one.min - other.max, other.min - one.max);
        return std::max(gap.x, std::max(gap.y, gap.z)) <= 0.0f;
    }
    int CellAt(float metres, int count) const {
        return static_cast<int>(std::min(static_cast<float>(count - 1), std::max(0.0f, metres * m_CellsPerMetre)));
    }
    CellRange CellsOf(const Bounds& box) const {
        return {CellAt(box.min.x - m_Extent.min.x, m_Columns), CellAt(box.max.x - m_Extent.min.x, m_Columns),
                CellAt(box.min.z - m_Extent.min.z, m_Rows), CellAt(box.max.z - m_Extent.min.z, m_Rows)};
    }
    void ChooseCellSize();
    void FillCells();

    std::vector<Triangle> m_Triangles;
    std::vector<Bounds> m_Boxes; // of the triangles
    std::vector<Cell> m_Cells;   // row by row, and one more that ends the last
    std::vector<std::uint32_t> m_Entries;
    Bounds m_Extent;
    float m_CellsPerMetre = 1.0f;
    int m_Columns = 1, m_Rows = 1;
};

} // namespace engine::physics
