// The achievements of the whole installation. The game reports deeds to the scene's manager, which counts them and
// unlocks the rows of its table. The state outlives scenes. Each heading below names the file that holds its bodies.
#pragma once

#include "engine/scene/Scenes.h"
#include "game/foundation/kinds/SkillType.h"
#include "game/progression/achievements/AchievementDefinition.h"

namespace game {

class MissionKeeper;
enum class MedalType;

// What must outlast a scene is static here; the table, the ids and the speed limits belong to the
// instance and may differ between scenes. Reports change memory only, so a deed that must survive
// a crash needs FlushToDisk after it, as ReportGameCompleted does.
class AchievementManager final : public Component {
    DESCRIBED(AchievementManager)

    static constexpr int s_StatSlotCount = int(StatId::MissionSetCompleted) + 1;

    // Everything that is saved. Ids are kept even if the table has no row for them.
    struct State {
        OrderedSet<std::string> unlockedIds;
        // Indexed by StatId, whose values must stay below s_StatSlotCount. The saved text names a
        // statistic by its slot, so renumbering StatId would give old saves another meaning.
        std::array<int, s_StatSlotCount> stats{};
        // By achievement id, one bit for each part reported so far.
        OrderedMap<std::string, int> multiPartBits;
    };

    // AchievementManager.cpp: counting, unlocking and storing.

    static Ref<AchievementManager> ActiveInstance() { return s_ActiveInstance; } // without one, skip the report
    // Raised once for each row as it unlocks, also for rows found earned while OnCreate runs.
    // Listeners must leave the table alone, as UnlockWhere may be walking it.
    static inline PerRun<Event<const AchievementDefinition&>, AchievementManager> OnAchievementUnlocked;

    // False as long as no state is loaded, unlike Stat, which needs one.
    bool IsUnlocked(const std::string& achievementId) const;
    int Stat(StatId stat) const { return s_State.value().stats[int(stat)]; }
    static std::vector<AchievementDefinition> GetUnlockedAchievements(); // in table order

    // For totals and records. A value at or below the stored one is ignored, so reporting the same
    // total repeatedly is harmless.
    void Report(StatId stat, int value); // a statistic never goes down
    void Increment(StatId stat, int amount);
    // Cheap to repeat once unlocked. An id without a Manual row logs a warning at each call.
    void ReportManual(const std::string& achievementId);
    // Unlocks the rows of this statistic whose Parameter equals the text exactly; nothing is
    // counted.
    void ReportEvent(StatId stat, std::string_view parameter);
    // Parts may come in any order and more than once. bitIndex runs from 0 to 31.
    void ReportMultiPartBit(const std::string& achievementId, int bitIndex);

    // Writes just when something has changed since the last write.
    void SaveToPrefs(); // doesn't flush the store
    void FlushToDisk();
    static bool InvalidateCachedState(); // after the store was replaced
    static void ResetStatics() { RunStatic::ResetAllOf<AchievementManager>(); }

    // AchievementReports.cpp: the deeds.

    void ReportMissionStarted() { SetStat(StatId::BoostUsesInActiveMission, 0); }
    // Call it once the progression lists the mission as completed, since side missions and mission
    // sets are counted from that list.
    void ReportMissionCompleted(const MissionKeeper& mission, int completedMissionsCount);
    void ReportMissionMedals(const MissionKeeper& mission);
    // Takes the total including this find, not an increase.
    void ReportCollectibleFound(const std::string& collectibleId, int foundCollectiblesCount);
    void ReportSceneEntered(std::string_view sceneName);
    void ReportSceneGateEntered();
    void ReportWaterEntered();
    void ReportSubmergedBelowEngineLine();
    void ReportSubmergedInMud() { ReportManual(m_SubmergedInMudAchievementId); }
    void ReportCheckpointRestart() { ReportManual(m_CheckpointRestartAchievementId); }
    void ReportSkillInstalledManually() { ReportManual(m_SkillInstalledAchievementId); }
    void ReportMineDetonated() { ReportManual(m_MineDetonatedAchievementId); }
    void ReportWinchUsedEffectively() { ReportManual(m_EffectiveWinchAchievementId); }
    void ReportBoarScared() { ReportManual(m_BoarScaredAchievementId); }
    void ReportBossSpawned(bool isTrain);
    void ReportGameCompleted();
    void ReportBoostUsed();
    void ReportFenceDestroyed() { Increment(StatId::FencesDestroyedCount, 1); }
    void ReportSheepHerdScattered() { Increment(StatId::SheepHerdsScattered, 1); }
    void ReportHornUsed() { Increment(StatId::HornUsedCount, 1); }
    void ReportStickyCargoUsed() { Increment(StatId::StickyCargoUsedCount, 1); }
    // Spending doesn't lower the sum: a negative amount is ignored.
    void ReportCoinsEarned(int amount) { Increment(StatId::CoinsEarned, amount); }
    void ReportScrapEarned(int amount) { Increment(StatId::ScrapEarned, amount); }

    // AchievementText.cpp: "id;id|slot;value|...|b;id;mask|...", zeros left out.

    static std::string SerializeState(const State& state);
    static void ParseState(std::string_view serializedState, State& state); // adds; skips what it can't read
    // Keeps the most of both.
    static std::string MergeSerializedStates(std::string_view first, std::string_view second);
    static std::optional<int> TryReadStat(std::string_view serializedState, StatId stat);

private:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnApplicationPause(bool paused) override;
    void OnApplicationQuit() override { FlushToDisk(); }
    void OnDestroy() override;
    void Validate(Validation& validation) override;
    static void OnSceneLoaded(const std::string& sceneName, SceneLoadMode mode);

    static void LoadStateFromPrefs();
    // Writes the value as it is, lower ones too, and checks no thresholds. Meant for the counter
    // that starts again with each mission; others go through Report.
    static void SetStat(StatId stat, int value);
    // The caller makes sure the row is still locked, or the event would be raised again.
    void Unlock(const AchievementDefinition& definition);
    // Of the rows that watch this statistic and are still locked, in table order.
    void UnlockWhere(StatId stat, const std::predicate<const AchievementDefinition&> auto& isEarned) {
        // The lock is tested before isEarned, so costly conditions are worked out for locked rows
        // alone.
        for (const AchievementDefinition& row : m_Achievements)
            if (row.Stat == stat && !IsUnlocked(row.Id) && isEarned(row))
                Unlock(row);
    }
    // Null when no row has both this statistic and this id. The pointer leads into m_Achievements
    // and holds while the table is unchanged.
    const AchievementDefinition* FindRow(StatId stat, std::string_view achievementId) const;
    void TryUnlockCrossedThresholds(StatId stat);
    void UnlockCrossedThresholds();
    void TryUnlockCompletedMultiParts();

    void OnSkillUsed(SkillSlot slot, bool used);
    // Catches up with deeds that the progression knows and this state doesn't.
    void SyncFromProgression();
    void ReportCompletedSideMissions();
    void ReportEarnedMedals(const MissionKeeper& mission);
    void TryUnlockMissionSets();
    void TryUnlockAllMedals();
    // Needs a progression; TryUnlockAllMedals checks that first.
    bool HasEarnedEverywhere(MedalType type) const;
    void ReportShopCompletion();

    // Its order is the order in which rows unlock and are listed.
    std::vector<AchievementDefinition> m_Achievements;
    std::string m_FastWaterEntryAchievementId = "fast_water_entry";
    // Compared with the length of the whole velocity, so falling into water counts as well.
    float m_FastWaterEntryMinSpeedKmh = 60;
    std::string m_BoarScaredAchievementId = "scare_the_boars";
    std::string m_SubmergedInMudAchievementId = "submerged_in_mud";
    std::string m_BelowEngineLineAchievementId = "below_engine_line";
    std::string m_AllBodyColorsAchievementId = "all_body_colors";
    std::string m_EffectiveWinchAchievementId = "effective_winch";
    std::string m_MineDetonatedAchievementId = "mine_detonated";
    std::string m_GameCompletedAchievementId = "game_completed";
    std::string m_AllCarPartsAchievementId = "all_car_parts";
    std::string m_ZombietruckMetAchievementId = "meet_zombietruck";
    std::string m_ZombietrainMetAchievementId = "meet_zombietrain";
    std::string m_SkillInstalledAchievementId = "first_skill_installed";
    std::string m_CargoSpaceTooSmallAchievementId = "cargo_space_too_small";
    std::string m_ReverseGateAchievementId = "reverse_through_gate";
    // Measured backwards along the truck's axis and given as a positive number.
    float m_ReverseGateMinSpeedKmh = 3;
    std::string m_CheckpointRestartAchievementId = "checkpoint_restart";
    // Full mission ids. Rows for all medals of a type neither need these missions nor count them.
    std::vector<std::string> m_AllMedalsIgnoredMissionIds{"MISSION_04-021"};

    // Set by the first manager created and emptied when that one is destroyed.
    static inline Ref<AchievementManager> s_ActiveInstance;
    static PerRun<std::optional<State>, AchievementManager> s_State; // loaded by the first manager
    // The exact distance behind the statistic, which holds whole metres. The fraction is lost when
    // the state is reloaded.
    static inline PerRun<double, AchievementManager> s_DistanceDrivenMeters = 0;
    // True while the state holds changes that haven't been handed to the store.
    static inline PerRun<bool, AchievementManager> s_Dirty = false;
};

} // namespace game
