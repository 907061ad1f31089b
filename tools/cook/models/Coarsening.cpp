/*
 * Makes simpler versions of a mesh to go with the whole one. WithCoarser tries three grids, from
 * fine to coarse, and Gather merges the vertices in each cell into their mean. A result is kept
 * only if it is clearly smaller than the last one kept, so the list runs from finer to coarser.
 */
#include "tools/cook/models/Coarsening.h"

#include <algorithm>
#include <unordered_map>

namespace engine {
namespace {

// Draws the corners in each cell of a grid together, and leaves out the triangles that this flattens.
CoarseMesh Gather(const MeshData& whole, float cellSize) {
    struct Cell {
        Vec3 sum{0};
        int corners = 0;
        std::uint32_t vertex = 0; // one that lies in its middle
        bool hasVertex = false;
    };
    std::unordered_map<std::uint64_t, Cell> cells;
    // References into an unordered_map stay valid when cells are added, so they can be held and
    // compared by address.
    const auto cellOf = [&](std::uint32_t index) -> Cell& {
        const glm::uvec3 place((whole.vertices[index].position - whole.low) / cellSize);
        // Each axis gets 20 bits of the key, plenty for the 40 cells across that WithCoarser asks
        // for at most.
        return cells[std::uint64_t(place.x) << 40 | std::uint64_t(place.y) << 20 | place.z];
    };
    // The sums must be complete before any mean is read below.
    for (std::uint32_t index = 0; index < whole.vertices.size(); ++index) {
        Cell& cell = cellOf(index);
        cell.sum += whole.vertices[index].position;
        ++cell.corners;
    }

    CoarseMesh coarse{.data = {.low = whole.low, .high = whole.high}};
    for (std::uint32_t index = 0; index < whole.vertices.size(); ++index) {
        const Cell& cell = cellOf(index);
        // The error is the farthest that any vertex moves.
        coarse.error = std::max(coarse.error, Length(cell.sum / float(cell.corners) - whole.vertices[index].position));
    }
    auto& [vertices, indices, low, high] = coarse.data;
    // A cell gets its shared vertex when a triangle first needs it, so cells whose triangles all
    // collapse leave none behind.
    const auto cornerOf = [&](Cell& cell) {
        if (!cell.hasVertex) {
            cell.vertex = std::uint32_t(vertices.size());
            cell.hasVertex = true;
            vertices.push_back({.position = cell.sum / float(cell.corners)});
        }
        return cell.vertex;
    };
    for (std::size_t i = 0; i + 2 < whole.indices.size(); i += 3) {
        Cell &a = cellOf(whole.indices[i]), &b = cellOf(whole.indices[i + 1]), &c = cellOf(whole.indices[i + 2]);
        // With two corners in one cell, only a line or a point would remain.
        if (&a == &b || &b == &c || &c == &a)
            continue;
        // Braces evaluate from left to right: cornerOf may add vertices first, and only then is
        // the size read as the index of the vertex pushed below. As arguments of a plain call the
        // order wouldn't be certain.
        indices.insert(indices.end(), {cornerOf(a), cornerOf(b), std::uint32_t(vertices.size())});
        // The last corner carries the look, and so is shared with none.
        MeshVertex last = whole.vertices[whole.indices[i + 2]];
        last.position = c.sum / float(c.corners);
        vertices.push_back(last);
    }
    return coarse;
}

} // namespace

MeshFile WithCoarser(MeshData data) {
    constexpr std::size_t k_Few = 3 * 60; // indices
    constexpr float k_Land = 30;          // metres
    constexpr float k_Worthwhile = 0.75f;
    MeshFile file{.whole = std::move(data)};
    const MeshData& whole = file.whole;
    const Vec3 size = whole.high - whole.low;
    const float widest = std::max({size.x, size.y, size.z});
    // Up to 60 triangles there is little to save, and anything wider than 30 metres stays whole.
    if (whole.indices.size() <= k_Few || widest > k_Land)
        return file;
    std::size_t finest = whole.indices.size();
    for (const float cellsAcross : {40, 20, 10}) {
        // A mesh 2 metres wide gets cells of 0.05, 0.1 and 0.2 metres.
        CoarseMesh coarse = Gather(whole, widest / cellsAcross);
        // A skipped grid leaves `finest` alone. From 3000 indices, 2400 are refused and 1500 kept;
        // the next grid then needs 1125 or fewer.
        if (coarse.data.indices.empty() || float(coarse.data.indices.size()) > k_Worthwhile * float(finest))
            continue;
        finest = coarse.data.indices.size();
        file.coarser.push_back(std::move(coarse));
    }
    return file;
}

} // namespace engine
