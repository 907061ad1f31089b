/*
 * Packs a whole mesh and its coarser versions into one run of bytes, and checks each mesh as it is
 * read back. The number of coarser versions stands before the whole mesh, and each version's error
 * before its own data, so writing and reading must keep the same order.
 */
#include "engine/content/MeshFile.h"

#include "engine/content/PackedBytes.h"

#include <algorithm>

namespace engine {
namespace {

constexpr std::uint32_t k_Mark = 0x3248534d; // "MSH2"

void WriteMesh(PackedWriter& writer, const MeshData& mesh) {
    writer.Value(mesh.low);
    writer.Value(mesh.high);
    writer.Values(mesh.vertices);
    writer.Values(mesh.indices);
}

// Takes the fields in WriteMesh's order. On false the mesh may be partly filled, so the caller has
// to drop it.
bool ReadMesh(PackedReader& reader, MeshData& mesh) {
    return reader.Value(mesh.low) && reader.Value(mesh.high) && reader.Values(mesh.vertices) &&
           reader.Values(mesh.indices) && mesh.indices.size() % 3 == 0 &&
           std::ranges::all_of(mesh.indices, [&](std::uint32_t index) { return index < mesh.vertices.size(); }) &&
           std::ranges::all_of(mesh.vertices, [](const MeshVertex& vertex) { return vertex.slot < ColorSlot::Count; });
}

} // namespace

std::string MeshFile::Write() const {
    PackedWriter writer;
    writer.Value(k_Mark);
    writer.Value(std::uint32_t(coarser.size()));
    WriteMesh(writer, whole);
    for (const CoarseMesh& coarse : coarser) {
        writer.Value(coarse.error);
        WriteMesh(writer, coarse.data);
    }
    return writer.Take();
}

std::optional<MeshFile> MeshFile::Read(std::string_view bytes) {
    PackedReader reader(bytes);
    MeshFile file;
    std::uint32_t mark = 0, coarser = 0;
    bool isSound = reader.Value(mark) && mark == k_Mark && reader.Value(coarser) && ReadMesh(reader, file.whole);
    // The list grows by one per mesh read, so a damaged count ends at the first failed read
    // instead of reserving room for all.
    for (std::uint32_t i = 0; isSound && i < coarser; ++i) {
        CoarseMesh& coarse = file.coarser.emplace_back();
        isSound = reader.Value(coarse.error) && ReadMesh(reader, coarse.data);
    }
    return isSound && reader.AtEnd() ? std::optional(std::move(file)) : std::nullopt;
}

} // namespace engine
