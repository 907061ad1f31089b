/*
 * Keeps a single record of the furthest first-pass save in the preference store. CaptureStoredSave
 * offers it the save that is stored now, MergeFrom a record from elsewhere, and both rank by
 * CompareStoryProgress before they replace anything. Text that can't be read counts as no record,
 * so any readable one beats it.
 */
#include "game/session/cloud/StoryPeakSave.h"

#include "engine/platform/Prefs.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/session/replay/SessionPlayer.h"

namespace game {

DESCRIBE(StoryPeakRecord) {
    FIELD(formatVersion);
    FIELD(capturedAtUtcTicks);
    FIELD(gameCompleted);
    FIELD(completedMainMissions);
    FIELD(completedMissions);
    FIELD(foundCollectibles);
    FIELD(save);
}

// The members count in this order, and a later one matters only when all before it are equal. A
// completed game with 10 missions beats an uncompleted one with 30, and 5 main missions of 6 beat
// 4 of 12. The capture time is left to IsFurther.
std::strong_ordering StoryPeakRecord::CompareStoryProgress(const StoryPeakRecord& other) const {
    const auto rank = [](const StoryPeakRecord& it) {
        return std::tie(it.gameCompleted, it.completedMainMissions, it.completedMissions, it.foundCollectibles);
    };
    return rank(*this) <=> rank(other);
}

std::string StoryPeakSave::ReadSerialized() {
    return Prefs::GetString(StoryPeakKey);
}

bool StoryPeakSave::IsGameCompleted() {
    const std::optional<StoryPeakRecord> record = Record();
    return record && record->gameCompleted;
}

bool StoryPeakSave::CaptureStoredSave() try {
    const Ref<ContentManager> content = ContentManager::ActiveInstance();
    if (!content || Autoplay::SessionPlayer::IsPlaying())
        return false;
    // Works on what the store holds, so progress that hasn't been written there yet isn't
    // captured.
    const SaveSnapshot save = SaveSnapshot::CaptureFirstPass();
    const std::string state = save.GetValue(SaveKeyNames::ProgressionLogic);
    if (state.empty())
        return false;

    ProgressionLogic progression; // not the running one, which may be the other slot's or ahead of the save
    progression.InitializePerSaveGame(content->Content(), state);
    const StoryPeakRecord record = Build(progression, save);
    // A tie goes to the new capture, so that changes which don't count in the ranking still reach
    // the record.
    if (const std::optional<StoryPeakRecord> stored = Record(); stored && record.CompareStoryProgress(*stored) < 0)
        return false;
    Store(record);
    return true;
} catch (const std::exception& error) {
    Log::Error("[StoryPeak] The save could not be captured: {}", error.what());
    return false;
}

// There are three outcomes: the remote record is further and gets stored, ours is further and the
// answer is true, or neither is and nothing happens. An unreadable remote record loses to ours, so
// the answer is then true as well.
bool StoryPeakSave::MergeFrom(std::string_view serialized) {
    const std::optional<StoryPeakRecord> remote = Parse(serialized), local = Record();
    if (!IsFurther(remote, local))
        return IsFurther(local, remote);
    Store(*remote);
    Log::Info("[StoryPeak] Took the cloud record captured at {}", remote->CapturedAtUtc());
    return false;
}

std::optional<StoryPeakRecord> StoryPeakSave::Parse(std::string_view json) try {
    const std::optional<StoryPeakRecord> record = ReadRecord<StoryPeakRecord>(json);
    if (!record || record->formatVersion <= 0)
        return std::nullopt;
    // A record whose save has no list of entries is refused, even if its counts can be read. It
    // could otherwise outrank the local one with no save behind it.
    const Json members = Json::Parse(json);
    const Json* save = members.Find("save");
    return save && save->Find("prefs") ? record : std::nullopt;
} catch (const JsonError&) {
    return std::nullopt;
}

void StoryPeakSave::Store(const StoryPeakRecord& record) {
    Prefs::SetString(StoryPeakKey, WriteRecord(record));
    SaveSlot::SavePrefs();
}

bool StoryPeakSave::IsFurther(const std::optional<StoryPeakRecord>& candidate,
                              const std::optional<StoryPeakRecord>& current) {
    // Covers three cases: without a candidate the answer is false, and a candidate without a rival
    // wins.
    if (!candidate || !current)
        return candidate.has_value();
    const std::strong_ordering order = candidate->CompareStoryProgress(*current);
    // Equal progress is settled by the later capture. With equal times too, neither is further
    // than the other, so two sides with the same record don't keep replacing it.
    return order == 0 ? candidate->capturedAtUtcTicks > current->capturedAtUtcTicks : order > 0;
}

// The save is taken by value, because the shared entries are removed from it and the caller's
// snapshot should keep them. completedMissions includes the main ones: 7 completed with 2 side
// missions among them give 5 and 7.
StoryPeakRecord StoryPeakSave::Build(const ProgressionLogic& progression, SaveSnapshot save) {
    const std::vector<std::string> completed = progression.GetCompletedMissionIds();
    const auto isMain = [&](const std::string& id) { return !progression.GetMission(id)->Config()->IsSideMission; };
    std::erase_if(save.prefs, [](const SaveSnapshot::Entry& entry) { return SaveSlot::IsShared(entry.key); });
    return {.formatVersion = FormatVersion,
            .capturedAtUtcTicks = Clock::UtcTicks(),
            .gameCompleted = !save.GetValue(SaveKeyNames::GameCompleted).empty(),
            .completedMainMissions = int(std::ranges::count_if(completed, isMain)),
            .completedMissions = int(completed.size()),
            .foundCollectibles = progression.CountFoundCollectibles(),
            .save = save};
}

} // namespace game
