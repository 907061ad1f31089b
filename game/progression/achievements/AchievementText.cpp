/*
 * Writes an achievement state as one text, reads it back and merges two such texts. The unlocked
 * ids come first, joined by ";", then sections that each open with "|": two fields for a stat,
 * three for a multi-part mask. Merging parses both texts, combines the states and serializes the
 * result, so the writer and both readers must agree on this layout.
 */
#include "game/progression/achievements/AchievementManager.h"

#include "game/progression/SavedText.h"

namespace game {

namespace {

constexpr std::string_view MultiPartMarker = "b";

} // namespace

// Unlocked "a", stat 1 at 250 and mask 5 for "x" give "a|1;250|b;x;5". Ids are written as they
// are, so they must not contain ";" or "|".
std::string AchievementManager::SerializeState(const State& state) {
    std::string text = Join(state.unlockedIds, ";");
    for (int slot = 0; slot < s_StatSlotCount; ++slot)
        if (state.stats[slot] != 0)
            text += Format("|{};{}", slot, state.stats[slot]);
    for (const auto& [id, mask] : state.multiPartBits)
        if (mask != 0)
            text += Format("|{};{};{}", MultiPartMarker, id, mask);
    return text;
}

// Adds to the state without clearing it, so pass a fresh one to get exactly what the text says.
void AchievementManager::ParseState(std::string_view serializedState, State& state) {
    const auto sections = Split(serializedState, "|");
    for (std::string_view id : SplitDroppingEmpty(sections[0], ";"))
        state.unlockedIds.Insert(std::string(id));
    for (std::string_view section : sections | std::views::drop(1)) {
        const auto fields = SplitDroppingEmpty(section, ";");
        // The value is the last field in both kinds of section. A section without a readable
        // number there is skipped and the rest still load.
        const auto value = fields.empty() ? std::nullopt : ParseInt32(fields.back());
        if (!value)
            continue;
        // The marker isn't a number, so it becomes -1 here and can't pass for a slot.
        const int slot = ParseInt32(fields[0]).value_or(-1);
        if (fields.size() == 3 && fields[0] == MultiPartMarker)
            state.multiPartBits[std::string(fields[1])] = *value;
        else if (fields.size() == 2 && slot >= 0 && slot < s_StatSlotCount)
            state.stats[slot] = *value;
    }
}

std::string AchievementManager::MergeSerializedStates(std::string_view first, std::string_view second) {
    if (first.empty() || second.empty())
        return std::string(first.empty() ? second : first);
    State merged, other;
    ParseState(first, merged);
    ParseState(second, other);
    for (const std::string& id : other.unlockedIds)
        merged.unlockedIds.Insert(id);
    // The larger value wins, as a sum would count progress that both texts share twice: 120 and 90
    // give 120.
    for (int slot = 0; slot < s_StatSlotCount; ++slot)
        merged.stats[slot] = std::max(merged.stats[slot], other.stats[slot]);
    // An id that only the second text knows starts from an empty mask. Masks 5 and 2 merge to 7.
    for (const auto& [id, mask] : other.multiPartBits)
        merged.multiPartBits[id] |= mask;
    return SerializeState(merged);
}

// A stat at zero isn't written, so it comes back as nullopt just like one that was never touched.
std::optional<int> AchievementManager::TryReadStat(std::string_view serializedState, StatId stat) {
    const auto sections = Split(serializedState, "|");
    for (std::string_view section : sections | std::views::drop(1))
        if (const auto fields = SplitDroppingEmpty(section, ";");
            fields.size() == 2 && ParseInt32(fields[0]) == int(stat))
            return ParseInt32(fields[1]);
    return std::nullopt;
}

} // namespace game
