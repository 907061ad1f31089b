/*
 * Packs a mesh as a mark, its box, vertices and indices, and reads them back in that order,
 * refusing surplus bytes.
 */
#include "engine/content/MeshData.h"

#include "engine/content/PackedBytes.h"

#include <algorithm>

namespace engine {

namespace {
constexpr std::uint32_t k_Mark = 0x3148534d; // "MSH1"
}

std::string MeshData::Write() const {
    PackedWriter writer;
    writer.Value(k_Mark);
    writer.Value(low);
    writer.Value(high);
    writer.Values(vertices);
    writer.Values(indices);
    return writer.Take();
}

std::optional<MeshData> MeshData::Read(std::string_view bytes) {
    PackedReader reader(bytes);
    MeshData mesh;
    std::uint32_t mark = 0;
    const bool whole = reader.Value(mark) && mark == k_Mark && reader.Value(mesh.low) && reader.Value(mesh.high) &&
                       reader.Values(mesh.vertices) && reader.Values(mesh.indices) && reader.AtEnd();
    // `whole` comes first, as the lists may be half filled without it. Then indices must form
    // triples and name existing vertices: with 4 vertices, 3 is the highest. Slots must lie below
    // Count.
    const bool sound =
        whole && mesh.indices.size() % 3 == 0 &&
        std::ranges::all_of(mesh.indices, [&](std::uint32_t index) { return index < mesh.vertices.size(); }) &&
        std::ranges::all_of(mesh.vertices, [](const MeshVertex& vertex) { return vertex.slot < ColorSlot::Count; });
    return sound ? std::optional(std::move(mesh)) : std::nullopt;
}

} // namespace engine
