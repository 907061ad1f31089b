// What one save has done with one mission: its state, the steps on offer and done, and the log of its run.
#pragma once

#include "game/progression/content/MissionConfig.h"
#include "game/progression/state/ConfigKeeper.h"
#include "game/progression/state/MissionLog.h"

#include <bit>

namespace game {

// Starts hidden, with no steps and an untouched log. The state, the two masks and the log must
// agree with each other: prefer the changes that set several of them together, such as
// OnMissionStepCompleted, as the single SetStep calls touch one mask only.
class MissionKeeper final : public ConfigKeeper {
    DESCRIBED(MissionKeeper)
    MissionKeeper(Ref<MissionConfig> config, std::string_view serializedText);

    Ref<MissionConfig> Config() const { return m_Config; }
    MissionKeeperState State() const { return m_KeeperState; }
    const MissionLog& Log() const { return m_MissionLog; }
    MissionLog& Log() { return m_MissionLog; }
    // False during a replay, although the mission was finished before; WasEverCompleted covers
    // both.
    bool IsProgressionComplete() const { return m_KeeperState == MissionKeeperState::Complete; }
    bool IsReplayed() const { return m_KeeperState == MissionKeeperState::CompleteAndReplayed; }
    bool IsRunning() const { return m_KeeperState == MissionKeeperState::Active || IsReplayed(); }
    // One that is driven again is running before its first step starts it.
    bool HasBegun() const { return m_KeeperState == MissionKeeperState::Active || (IsReplayed() && IsStepComplete(0)); }
    bool WasEverCompleted() const { return IsProgressionComplete() || IsReplayed(); }

    // Steps.
    int CompletedStepsBitmask() const { return m_CompletedStepsBitmask; }
    // Gives -1 when no step is done, so that adding 1 leads to step 0.
    int HighestCompletedStep() const { return GetHighestBitInMask(m_CompletedStepsBitmask); }
    int HighestActiveStep() const { return GetHighestBitInMask(m_ActiveStepsBitmask); }
    bool IsStepComplete(int stepNum) const { return (m_CompletedStepsBitmask & Bit(stepNum)) > 0; }
    bool IsStepActive(int stepNum) const { return (m_ActiveStepsBitmask & Bit(stepNum)) > 0; }
    // With 3 steps, of which 0 and 1 are done, step 2 gives 3 | 4 = 7, the full mask.
    bool StepWillCompleteMission(int stepIndex) const {
        return (m_CompletedStepsBitmask | Bit(stepIndex)) == AllSteps();
    }
    // The mask is read anew for each index, so a step that the action activates further on is
    // visited in the same pass.
    void ForeachActiveStep(std::invocable<int, const MissionStep&> auto action) const {
        for (int index = 0; index < m_Config->StepCount(); ++index)
            if (IsStepActive(index))
                action(index, m_Config->Steps[index]);
    }
    int GetExpectedPackagesCount() const;
    const MissionStep* GetDisplayedToStep() const; // where the journal says it is going
    ContractorKey GetDisplayedContractorTo() const;

    // Goals. A medal goal of type Basic is no goal, and never met.
    bool BasicGoalIsMet() const;
    bool MedalGoalIsMet() const;
    bool BasicGoalIsSecured() const;
    bool MedalGoalIsSecured() const;
    bool BasicGoalTimeExceeded() const;
    bool BasicGoalDistanceExceeded() const;
    bool BasicGoalCargoFailed() const;
    bool BasicGoalRepackFailed() const;
    bool BasicGoalSkillFailed() const;
    bool MissionCargoPercentFailed() const;

    // Changes, for the progression, which refreshes afterwards.
    void SetStepActive(int stepNum) { m_ActiveStepsBitmask |= Bit(stepNum); }
    void SetStepInactive(int stepNum) { m_ActiveStepsBitmask &= ~Bit(stepNum); }
    // Leaves the active bit alone; OnMissionStepCompleted clears it separately.
    void SetStepComplete(int stepNum) { m_CompletedStepsBitmask |= Bit(stepNum); }
    void UnlockStep(int missionStep);
    void RevealMission();
    void OnMissionStarted();
    void OnMissionStepCompleted(int missionStep, const std::optional<MissionLog>& replayedMissionLog);
    void OnCompletedMissionRestarted();
    void AbortMission(const std::optional<MissionLog>& previousMissionLog);
    void ForceComplete();
    // Doesn't ask whether the mission is running: the caller must, or an idle mission's log would
    // gather time and mileage.
    void OnActiveMissionUpdate() { m_MissionLog.OnActiveMissionUpdate(m_Config->MissionId); }
    void OnMissionHandicapEncountered(MissionHandicapType handicap) { m_MissionLog.LogEncounteredEvent(handicap); }

    std::string SerializeToString() override;
    void DeserializeFromString(std::string_view serializedText) override;

private:
    // The mask with 31 keeps the shift within an int's width. Step 32 would share the bit of step
    // 0, so a mission can have 31 steps at most.
    static int Bit(int stepNum) { return 1 << (stepNum & 31); }
    // Mask 5 is three bits wide and gives 2; mask 0 gives -1.
    static int GetHighestBitInMask(int mask) { return int(std::bit_width(unsigned(mask))) - 1; }
    // 3 steps give 8 - 1 = 7, and none give 0. The subtraction is unsigned because with 31 steps
    // Bit returns the lowest int, from which 1 can't be taken.
    int AllSteps() const { return int(unsigned(Bit(m_Config->StepCount())) - 1); }
    bool CanReachItsEnd() const;
    void RestartDamagedSteps();

    Ref<MissionConfig> m_Config;
    int m_ActiveStepsBitmask = 0;
    int m_CompletedStepsBitmask = 0;
    MissionKeeperState m_KeeperState = MissionKeeperState::Hidden;
    MissionLog m_MissionLog;
};

} // namespace game
