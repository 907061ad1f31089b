// The furthest save of the story. It outlives a new game, and explore mode can be opened from it.
#pragma once

#include "game/session/cloud/SaveSnapshot.h"

namespace game {

class ProgressionLogic;

struct StoryPeakRecord {
    DESCRIBED(StoryPeakRecord)

    std::string CapturedAtUtc() const { return SaveSnapshot::UtcText(capturedAtUtcTicks); }
    std::strong_ordering CompareStoryProgress(const StoryPeakRecord& other) const;

    int formatVersion = 0;
    int64_t capturedAtUtcTicks = 0;
    bool gameCompleted = false;
    int completedMainMissions = 0, completedMissions = 0, foundCollectibles = 0;
    SaveSnapshot save; // the first pass, without the shared keys
};

class StoryPeakSave {
public:
    static constexpr std::string_view StoryPeakKey = "STORY_PEAK"; // one for both slots
    static constexpr int FormatVersion = 1;

    static std::string ReadSerialized();
    static std::optional<StoryPeakRecord> Record() { return Parse(ReadSerialized()); }
    static bool IsGameCompleted();

    // Keeps the stored first pass as the peak if it is at least as far, and says whether it did.
    static bool CaptureStoredSave();
    // Keeps the further of the two. True if that is ours, which the other side should then get.
    static bool MergeFrom(std::string_view serialized);

private:
    static std::optional<StoryPeakRecord> Parse(std::string_view json);
    static void Store(const StoryPeakRecord& record);
    static bool IsFurther(const std::optional<StoryPeakRecord>& candidate,
                          const std::optional<StoryPeakRecord>& current);
    static StoryPeakRecord Build(const ProgressionLogic& progression, SaveSnapshot save);
};

} // namespace game
