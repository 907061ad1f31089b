// The saved text: keys and values joined by "|". A key is one of the letters below, followed by a record's id where
// there is one. Empty values are left out, and nothing is escaped: the content check keeps separators out of ids.
#include "game/progression/ProgressionLogic.h"
#include "game/progression/SavedText.h"

namespace game {

namespace {

// Writes the progress as one flat text of alternating keys and values and reads it back. Saving
// collects the entries in a list and joins them. Loading splits the text into SavedEntries, builds
// the keepers from the content and looks up a value for each record. The keepers have to come
// first, because fast travel and the mask depend on which mission is running. The last step of
// loading removes the remains of a replay that can't go on. TryReadProgressSummary reads the same
// format without touching any state.
constexpr char MissionPrefix = 'm';
constexpr char DialogPrefix = 'd';
constexpr char LoreDialogPrefix = 'l';
constexpr char CollectiblePrefix = 'c';
constexpr char ReplayedMissionLogPrefix = 'r';
constexpr char DiscoveredScenesPrefix = 's';
constexpr char FastTravelDiscoveredPrefix = 'f';
constexpr char FastTravelRecordsPrefix = 't'; // "from>to=milliseconds;..."
constexpr char FastTravelRunPrefix = 'i';     // "from;to;milliseconds"
constexpr char ExploreModePrefix = 'e';
constexpr char ReplayReturnPrefix = 'q';
constexpr char MaskPointPrefix = 'p';
constexpr char MaskCompletedDialogsPrefix = 'x';

constexpr char FastTravelRouteSeparator = '>';
constexpr char FastTravelRecordSeparator = '=';
constexpr std::string_view k_Entries = ConfigKeeper::ExternalSeparatorChar;
// The fast travel run is written with ";" spelled out but split at this separator, so the two must
// stay the same.
constexpr std::string_view k_Fields = ConfigKeeper::InternalSeparatorChar;

void AddNonEmptySerialization(std::vector<std::string>& states, char prefix, std::string_view serialization,
                              std::string_view id = {}) {
    if (!serialization.empty())
        states.push_back(Format("{}{}{}{}", prefix, id, k_Entries, serialization));
}

void InsertAll(OrderedSet<std::string>& set, std::string_view list) {
    for (std::string_view item : SplitDroppingEmpty(list, k_Fields))
        set.Insert(std::string(item));
}

} // namespace

// The values of a saved text by key. They point into the text.
class ProgressionLogic::SavedEntries {
public:
    // Reads "mA|2|7|dB|1" as mA = 2, skips the stray 7 and goes on with dB = 1. The odd number of
    // parts already marks the text as damaged. A text with an even count is marked too if a part
    // in a key's place can't be one.
    explicit SavedEntries(std::string_view text) {
        const auto parts = Split(text, k_Entries);
        bool isDamaged = !text.empty() && parts.size() % 2 != 0;
        for (size_t index = 0; index + 1 < parts.size();) {
            // A lost or stray separator would turn every later value into a key: look for the next real one.
            if (!CanBeKey(parts[index])) {
                isDamaged = true;
                ++index;
                continue;
            }
            // A repeated key overwrites the earlier value, which AddCollectibleTo relies on.
            m_Values[parts[index]] = parts[index + 1];
            index += 2;
        }
        if (isDamaged)
            Log::Warning("[Progression] The saved text is damaged, keeping what can be read");
    }

    // An entry that was left out gives an empty view, the same as an empty value, so callers need
    // no separate test. The view is valid only as long as the saved text itself.
    std::string_view Value(char prefix, const std::string& id = {}) const {
        const auto found = m_Values.find(prefix + id);
        return found == m_Values.end() ? std::string_view() : found->second;
    }

    static bool CanBeKey(std::string_view part) {
        // Keys start with one of the lowercase prefix letters. Values made of several fields
        // contain the field separator, which gives them away when they slip into a key's place.
        return !part.empty() && part[0] >= 'a' && part[0] <= 'z' && !Contains(part, k_Fields);
    }

private:
    std::unordered_map<std::string_view, std::string_view> m_Values;
};

std::string ProgressionLogic::SerializeState() {
    std::vector<std::string> states;
    for (MissionKeeper& keeper : m_Missions.All())
        AddNonEmptySerialization(states, MissionPrefix, keeper.SerializeToString(), keeper.Config()->MissionId);
    for (DialogKeeper& keeper : m_Dialogs.All())
        AddNonEmptySerialization(states, DialogPrefix, keeper.SerializeToString(), keeper.Config()->DialogId);
    for (DialogKeeper& keeper : m_LoreDialogs.All())
        AddNonEmptySerialization(states, LoreDialogPrefix, keeper.SerializeToString(), keeper.Config()->DialogId);
    for (CollectibleKeeper& keeper : m_Collectibles.All())
        AddNonEmptySerialization(states, CollectiblePrefix, keeper.SerializeToString(), keeper.Config()->CollectibleId);
    // Present only during a replay. It is the result that AbortMission hands back, so it has to
    // survive a save in the middle of a replay.
    if (m_ReplayedMissionLog)
        AddNonEmptySerialization(states, ReplayedMissionLogPrefix, m_ReplayedMissionLog->Serialize());
    AddNonEmptySerialization(states, DiscoveredScenesPrefix, Join(m_DiscoveredScenes, k_Fields));
    SerializeFastTravel(states);
    SerializeProgressionMask(states);
    return Join(states, k_Entries);
}

// Of two entries with one key the later counts.
std::string ProgressionLogic::AddCollectibleTo(std::string savedText, const std::string& collectibleId) const {
    std::vector<std::string> states;
    if (!savedText.empty())
        states.push_back(std::move(savedText));
    // The old text is not parsed, just extended: "mA|2" with the collectible "bell" becomes
    // "mA|2|cbell|" and the keeper's value. An empty text must not become an entry, or the result
    // would begin with a separator.
    AddNonEmptySerialization(states, CollectiblePrefix, GetCollectible(collectibleId)->SerializeToString(),
                             collectibleId);
    return Join(states, k_Entries);
}

void ProgressionLogic::SerializeFastTravel(std::vector<std::string>& states) const {
    std::vector<std::string> records;
    for (const auto& [route, milliseconds] : m_FastTravelRecords)
        records.push_back(Format("{}{}{}", route, FastTravelRecordSeparator, milliseconds));
    AddNonEmptySerialization(states, FastTravelDiscoveredPrefix, Join(m_DiscoveredFastTravelPOIs, k_Fields));
    AddNonEmptySerialization(states, FastTravelRecordsPrefix, Join(records, k_Fields));
    if (IsFastTravelRunActive())
        AddNonEmptySerialization(
            states, FastTravelRunPrefix,
            Format("{};{};{}", m_FastTravelRunFrom, m_FastTravelRunTo, RoundToInt(m_FastTravelRunTime * 1000)));
}

void ProgressionLogic::SerializeProgressionMask(std::vector<std::string>& states) const {
    AddNonEmptySerialization(states, ExploreModePrefix, m_ExploreMode ? "1" : "");
    AddNonEmptySerialization(states, ReplayReturnPrefix, m_ReplayReturnCheckpoint);
    // The point is written only for an overlay. The base mask isn't saved, because
    // RestoreProgressionMask derives it again from explore mode and the content.
    if (m_OverlayActive) {
        AddNonEmptySerialization(states, MaskPointPrefix, m_OverlayPoint.Serialize());
        AddNonEmptySerialization(states, MaskCompletedDialogsPrefix, Join(m_MaskCompletedDialogs, k_Fields));
    }
}

void ProgressionLogic::RestoreState(std::string_view serializedState) {
    const SavedEntries saved(serializedState);
    // This sets m_ActiveMission, which the fast travel run, the mask and the check for a lost
    // replay all consult below.
    RestoreKeepers(saved);
    InsertAll(m_DiscoveredScenes, saved.Value(DiscoveredScenesPrefix));
    RestoreFastTravel(saved);
    if (const std::string_view log = saved.Value(ReplayedMissionLogPrefix); !log.empty())
        if (!m_ReplayedMissionLog.emplace().Deserialize(SplitDroppingEmpty(log, k_Fields))) {
            Log::Warning("[Progression] The saved result from before the replay is damaged: '{}'", log);
            m_ReplayedMissionLog.reset(); // an empty log would pass for a run of no time at all
        }
    RestoreProgressionMask(saved);
    DropWhatIsLeftOfALostReplay();
}

// Only the replay's end lifts its overlay, under which nothing is revealed.
void ProgressionLogic::DropWhatIsLeftOfALostReplay() {
    const bool wasReplaying = m_ReplayedMissionLog || !m_ReplayReturnCheckpoint.empty();
    // A replay can go on only if its mission is the running one and counts as replayed. Otherwise
    // no finish or abort would ever come to remove the overlay.
    if (!wasReplaying || (m_ActiveMission && m_ActiveMission->IsReplayed()))
        return;
    Log::Warning("[Progression] The saved replay is damaged, and ends here");
    m_ReplayedMissionLog.reset();
    ClearReplayOverlay();
}

// Entries of the content that didn't load are skipped; that has been reported.
void ProgressionLogic::RestoreKeepers(const SavedEntries& saved) {
    // Walks the content, not the text. A record without an entry gets an empty value, and an entry
    // whose record is no longer in the content is ignored and so disappears with the next save.
    const auto restore = [&](auto& table, const auto& records, auto id, char prefix) {
        for (const auto& record : records)
            if (record)
                table.Add((*record).*id, {record, saved.Value(prefix, (*record).*id)});
    };
    restore(m_Missions, m_Content->Missions, &MissionConfig::MissionId, MissionPrefix);
    restore(m_Dialogs, m_Content->Dialogs, &DialogConfig::DialogId, DialogPrefix);
    restore(m_LoreDialogs, m_Content->LoreDialogs, &DialogConfig::DialogId, LoreDialogPrefix);
    restore(m_Collectibles, m_Content->Collectibles, &CollectibleConfig::CollectibleId, CollectiblePrefix);
    for (const auto& variable : m_Content->AllVariables())
        if (variable)
            m_Variables.Add(variable, VariableKeeper(variable));

    // Runs after the tables are filled, because the pointer refers to a keeper inside the table.
    for (MissionKeeper& keeper : m_Missions.All())
        if (keeper.IsRunning())
            m_ActiveMission = &keeper;
}

void ProgressionLogic::RestoreFastTravel(const SavedEntries& saved) {
    InsertAll(m_DiscoveredFastTravelPOIs, saved.Value(FastTravelDiscoveredPrefix));

    for (std::string_view record : SplitDroppingEmpty(saved.Value(FastTravelRecordsPrefix), k_Fields)) {
        const size_t equals = record.rfind(FastTravelRecordSeparator);
        // If there is no "=", npos + 1 wraps round to 0 and the whole record is parsed. The check
        // below then rejects it by its position.
        const auto time = ParseInt32(record.substr(equals + 1));
        if (equals == 0 || equals == std::string_view::npos || !time)
            continue;
        std::string route(record.substr(0, equals));
        if (const size_t arrow = route.find(FastTravelRouteSeparator); arrow != std::string::npos)
            route = GetFastTravelRouteKey(route.substr(0, arrow), route.substr(arrow + 1));
        const int* known = m_FastTravelRecords.Find(route);
        // Records that come to the same key are merged, and the shorter time stays: 95000 and
        // 91000 leave 91000.
        m_FastTravelRecords[route] = known ? std::min(*known, *time) : *time;
    }

    const auto run = Split(saved.Value(FastTravelRunPrefix), k_Fields);
    // A running mission rules out a fast travel run, and a run without a destination is dropped.
    if (m_ActiveMission || run.size() != 3 || run[1].empty())
        return;
    if (const auto time = ParseInt32(run[2])) {
        StartFastTravelRun(std::string(run[0]), std::string(run[1]));
        // The time is set after the start, so that a start that resets the clock can't erase it. A
        // saved "dock;mill;12500" goes on at 12.5 seconds.
        m_FastTravelRunTime = float(*time) / 1000;
    }
}

void ProgressionLogic::RestoreProgressionMask(const SavedEntries& saved) {
    m_ExploreMode = saved.Value(ExploreModePrefix) == "1";
    m_ReplayReturnCheckpoint = saved.Value(ReplayReturnPrefix);
    // Comes before the early return, because explore mode needs its base mask even if no overlay
    // was saved.
    UpdateBaseMask();

    auto point = ProgressionPoint::TryParse(saved.Value(MaskPointPrefix));
    if (!point)
        return;
    // Missions may have moved in the content since the save.
    if (m_ActiveMission && m_ActiveMission->IsReplayed())
        point = GetReplayOverlayPoint(m_ActiveMission->Config(), GetMissionIndex(m_ActiveMission->Config()));
    SetReplayOverlay(*point);
    // SetReplayOverlay empties this set, so the saved dialogs can only be put in afterwards.
    InsertAll(m_MaskCompletedDialogs, saved.Value(MaskCompletedDialogsPrefix));
}

// Reads finished missions and found collectibles straight from the text, so it needs neither
// content nor keepers. An empty text gives no summary. A damaged one gives whatever its pairs
// yield, with isWhole false; unlike SavedEntries, this doesn't look for the next real key after a
// stray part.
std::optional<ProgressionLogic::ProgressSummary>
ProgressionLogic::TryReadProgressSummary(std::string_view serializedState) {
    if (serializedState.empty())
        return std::nullopt;
    ProgressSummary summary;
    const auto parts = Split(serializedState, k_Entries);
    summary.isWhole = parts.size() % 2 == 0;
    for (size_t index = 0; index + 1 < parts.size(); index += 2) {
        const std::string_view key = parts[index];
        summary.isWhole &= SavedEntries::CanBeKey(key);
        // Without a field separator, find gives npos and substr keeps the whole value, so "1" and
        // "1;5" both have the first field "1".
        const std::string_view firstField = parts[index + 1].substr(0, parts[index + 1].find(k_Fields));
        // Keys of a single letter, such as the one for explore mode, carry no id and hold nothing
        // for the summary.
        if (key.size() < 2)
            continue;
        // A first field that isn't a number counts as state 0.
        const auto state = MissionKeeperState(ParseInt32(firstField).value_or(0));
        const bool isFinished =
            state == MissionKeeperState::Complete || state == MissionKeeperState::CompleteAndReplayed;
        if (key[0] == MissionPrefix && isFinished)
            summary.completedMissions.emplace(key.substr(1));
        if (key[0] == CollectiblePrefix && firstField == "1")
            summary.foundCollectibles.emplace(key.substr(1));
    }
    return summary;
}

} // namespace game
