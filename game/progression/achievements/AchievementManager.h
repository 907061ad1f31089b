// The achievements' saved text, and the place where the game reports deeds. Not built yet: no scene has a manager, so
// callers find none and skip their reports.
#pragma once

#include "game/progression/achievements/StatId.h"

namespace game {

class MissionKeeper;

class AchievementManager : public Component {
public:
    static constexpr int s_StatSlotCount = int(StatId::MissionSetCompleted) + 1;

    struct State {
        OrderedSet<std::string> unlockedIds;
        std::array<int, s_StatSlotCount> stats{};
        OrderedMap<std::string, int> multiPartBits;
    };

    // "id;id|slot;value|...|b;id;mask|...", zeros left out.
    static std::string SerializeState(const State& state);
    static void ParseState(std::string_view serializedState, State& state); // adds; skips what it can't read
    // Keeps the most of both.
    static std::string MergeSerializedStates(std::string_view first, std::string_view second);
    static std::optional<int> TryReadStat(std::string_view serializedState, StatId stat);

    static Ref<AchievementManager> ActiveInstance() { return s_ActiveInstance; }

    void ReportMissionStarted() {}
    void ReportMissionCompleted(const MissionKeeper& mission, int completedMissionsCount) {}
    void ReportMissionMedals(const MissionKeeper& mission) {}
    void ReportCollectibleFound(const std::string& collectibleId, int foundCollectiblesCount) {}
    void ReportSceneGateEntered() {}
    void ReportWaterEntered() {}
    void ReportSubmergedInMud() {}
    void ReportSubmergedBelowEngineLine() {}
    void ReportBoostUsed() {}
    void ReportHornUsed() {}
    void ReportStickyCargoUsed() {}
    void ReportWinchUsedEffectively() {}
    void SaveToPrefs() {}

private:
    static inline Ref<AchievementManager> s_ActiveInstance;
};

} // namespace game
