// The portable form of the save: the entries of both slots, copied out of the preference store. It is the content of
// the cloud's file and of the developers' exports.
#pragma once

#include "game/foundation/saving/SaveSlot.h"

namespace game {

struct SaveSnapshot {
    DESCRIBED(SaveSnapshot)

    static constexpr int k_Version = 3;

    struct Entry {
        DESCRIBED(Entry)
        std::string key, value;
    };

    static SaveSnapshot CaptureFirstPass();
    static SaveSnapshot Capture();         // both slots
    static SaveSnapshot CaptureForCloud(); // and the story peak
    static std::string CaptureBytes() { return CaptureForCloud().ToBytes(); }
    std::string ToBytes() const { return WriteRecord(*this); }
    // Of a newer version only the version is read: the rest may have any form.
    static std::optional<SaveSnapshot> TryParse(std::string_view data);

    bool IsCompatible() const { return version == k_Version; }
    int64_t GetSavedAtTicks(SaveSlotType slot) const;
    std::string SavedAtUtc() const { return UtcText(savedAtUtcTicks); }
    // Empty when absent.
    std::string GetValue(SaveSlotType slot, std::string_view logicalKey) const;
    std::string GetValue(std::string_view key) const;

    // False, with nothing written, unless it is compatible. The caller flushes, once all that belongs to it is in
    // place.
    bool ApplyToPrefs(SaveSlotType slot) const;
    bool ApplyToPrefs() const; // leaves the explore slot alone if it has nothing for it

    // The slot's stored save time; 0 if it has none.
    static int64_t ReadStoredTimestampTicks(SaveSlotType slot);
    static std::string UtcText(int64_t ticks); // "2026-12-26 15:04:05Z"

    int version = 0;
    std::string gameVersion;
    int64_t savedAtUtcTicks = 0, exploreSavedAtUtcTicks = 0;
    std::vector<Entry> prefs; // the first pass, with the shared keys
    std::vector<Entry> explorePrefs;
    std::string storyPeak;
};

} // namespace game
