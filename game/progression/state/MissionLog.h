// The record of a mission's current or last run, and the judge of its goals.
#pragma once

#include "game/progression/content/MissionGoal.h"

namespace game {

class MissionConfig;

enum class MissionKeeperState { Hidden, RevealedInJournal, Active, Complete, CompleteAndReplayed };
DESCRIBE_ENUM(MissionKeeperState, Hidden, RevealedInJournal, Active, Complete, CompleteAndReplayed)

// Flags.
enum class MissionHandicapType {
    None = 0,
    PerfectPackingFailed = 1,
    ForbiddenSkillUsed = 2,
    BossEncountered = 4,
    CargoVolumeWarningAccepted = 8
};
DESCRIBE_ENUM(MissionHandicapType, None, PerfectPackingFailed, ForbiddenSkillUsed, BossEncountered,
              CargoVolumeWarningAccepted)

class MissionLog {
    DESCRIBED(MissionLog)
    static constexpr std::string_view FullQualityCode = "AA";

    float ElapsedMissionTime() const { return m_ElapsedMissionTime; }     // seconds
    float Mileage() const { return m_Mileage; }                           // metres
    int DeliveredCargoPercent() const { return m_DeliveredCargoPercent; } // the lowest of the run
    int CurrentCargoPercent() const { return m_CurrentCargoPercent; }
    const std::string& PackagesQuality() const { return m_PackagesQuality; }
    int GetPackageQualityPercent(int packageIndex) const;

    bool PerfectPacking() const { return !Has(MissionHandicapType::PerfectPackingFailed); }
    bool ForbiddenSkillUsed() const { return Has(MissionHandicapType::ForbiddenSkillUsed); }
    bool BossEncountered() const { return Has(MissionHandicapType::BossEncountered); }
    bool CargoVolumeWarningAccepted() const { return Has(MissionHandicapType::CargoVolumeWarningAccepted); }

    bool GoalIsMet(const MissionGoal& goal, const std::string& missionId, MissionKeeperState state) const;
    // Met, and can't be lost any more.
    bool GoalIsSecured(const MissionGoal& goal, const std::string& missionId, MissionKeeperState state) const;
    void EnsureGoalMet(const MissionGoal& goal);

    void OnMissionStarted() { *this = {}; }
    void OnActiveMissionUpdate(const std::string& missionId);
    void UpdateCargoPercent(const std::string& missionId);
    void LogEncounteredEvent(MissionHandicapType handicap) { m_EncounteredHandicaps |= int(handicap); }
    void OnMissionComplete(const MissionConfig& mission);
    // Call it before packages leave the cargo record: those that are gone keep the grade they had.
    void UpdatePackagesQuality(const MissionConfig& mission);
    // Keeps the best of both runs.
    void MergeOtherIntoThis(const MissionLog& otherVersion);

    static int ComputeCurrentCargoPercent(const std::string& missionId);
    static void AppendQualityCode(std::string& text, int percent);

    std::string Serialize() const; // empty for an untouched log
    // False, leaving an untouched log, when the fields are damaged.
    bool Deserialize(std::span<const std::string_view> fields);

private:
    bool Has(MissionHandicapType handicap) const { return (m_EncounteredHandicaps & int(handicap)) != 0; }
    void Forget(MissionHandicapType handicap) { m_EncounteredHandicaps &= ~int(handicap); }

    float m_ElapsedMissionTime = 0;
    float m_Mileage = 0;
    int m_DeliveredCargoPercent = 100;
    int m_CurrentCargoPercent = 100;
    std::string m_PackagesQuality; // two characters for each package of the mission
    int m_EncounteredHandicaps = 0;
};

} // namespace game
