/*
 * Packs cells, batches, instances and mesh names behind a mark, and reads them back in the same
 * order. The lists refer to each other by position, so a result is given only once those
 * references are checked.
 */
#include "engine/content/ScatterData.h"

#include "engine/content/PackedBytes.h"

#include <algorithm>

namespace engine {

namespace {

constexpr std::uint32_t k_Mark = 0x32544353; // "SCT2"

bool Fits(std::uint32_t first, std::uint32_t count, std::size_t size) {
    // Added in 64 bits: in 32, a first of 4294967295 and a count of 2 would wrap to 1 and seem to
    // fit.
    return std::uint64_t{first} + count <= size;
}

// Follows the chain from cells to batches, and from batches to meshes and instances, so users can
// index without checks.
bool IsSound(const ScatterData& data) {
    const auto soundCell = [&](const ScatterCell& cell) { return Fits(cell.first, cell.count, data.batches.size()); };
    const auto soundBatch = [&](const ScatterBatch& batch) {
        return batch.mesh < data.meshes.size() && Fits(batch.first, batch.count, data.instances.size());
    };
    return std::ranges::all_of(data.cells, soundCell) && std::ranges::all_of(data.batches, soundBatch);
}

} // namespace

std::string ScatterData::Write() const {
    PackedWriter writer;
    writer.Value(k_Mark);
    writer.Values(cells);
    writer.Values(batches);
    writer.Values(instances);
    writer.Texts(meshes);
    return writer.Take();
}

std::optional<ScatterData> ScatterData::Read(std::string_view bytes) {
    PackedReader reader(bytes);
    ScatterData data;
    std::uint32_t mark = 0;
    const bool whole = reader.Value(mark) && mark == k_Mark && reader.Values(data.cells) &&
                       reader.Values(data.batches) && reader.Values(data.instances) && reader.Texts(data.meshes);
    return whole && reader.AtEnd() && IsSound(data) ? std::optional(std::move(data)) : std::nullopt;
}

} // namespace engine
