/*
 * Packs the groups, instances, toggles and mesh names behind a mark, and unpacks them in the same
 * order. Reading gives a result only if the bytes end exactly there and the groups pass IsSound.
 */
#include "engine/content/FluffData.h"

#include "engine/content/PackedBytes.h"

namespace engine {

namespace {

constexpr std::uint32_t k_Mark = 0x31464c46; // "FLF1"

// Threads sort the groups side by side, so each must begin after the one before.
bool IsSound(const FluffData& data) {
    std::int64_t end = 0;
    for (const FluffGroup& group : data.Groups) {
        // As `end` begins at 0, this refuses a negative start too. After [0, 3), a group starting
        // at 2 fails.
        if (group.Start < end || group.Count < 0)
            return false;
        // Added in 64 bits, as the sum of two large 32-bit values could overflow.
        end = std::int64_t{group.Start} + group.Count;
    }
    return end <= std::ssize(data.Instances);
}

} // namespace

std::string FluffData::Write() const {
    PackedWriter writer;
    writer.Value(k_Mark);
    writer.Values(Groups);
    writer.Values(Instances);
    writer.Values(ToggleIndex);
    writer.Texts(meshes);
    return writer.Take();
}

std::optional<FluffData> FluffData::Read(std::string_view bytes) {
    PackedReader reader(bytes);
    FluffData data;
    std::uint32_t mark = 0;
    const bool whole = reader.Value(mark) && mark == k_Mark && reader.Values(data.Groups) &&
                       reader.Values(data.Instances) && reader.Values(data.ToggleIndex) && reader.Texts(data.meshes);
    return whole && reader.AtEnd() && IsSound(data) ? std::optional(std::move(data)) : std::nullopt;
}

} // namespace engine
