/*
 * Carries one mission from hidden through revealed, active and complete, and on into replays, and
 * turns that progress into save text and back. Two bitmasks hold the steps, bit n for step n:
 * unlocking sets bits in the active mask, and completing moves them to the completed one. When the
 * completed mask is full the run closes; when nothing is active any more, the next step is
 * unlocked. Goal questions pair the configured goal with the run's log, which does the judging.
 */
#include "game/progression/state/MissionKeeper.h"

#include "game/progression/SavedText.h"

namespace game {

DESCRIBE(MissionKeeper) {
    STATE_AS("Log", m_MissionLog);
    OPERATION(Config);
    OPERATION(State);
    OPERATION(HighestCompletedStep);
    OPERATION(HighestActiveStep);
    OPERATION(GetExpectedPackagesCount);
    OPERATION(GetDisplayedContractorTo);
    OPERATION(BasicGoalIsMet);
    OPERATION(MedalGoalIsMet);
}

using enum MissionKeeperState;

MissionKeeper::MissionKeeper(Ref<MissionConfig> config, std::string_view serializedText) : m_Config(config) {
    if (!serializedText.empty())
        DeserializeFromString(serializedText);
}

// Replays the completed steps in index order, whatever order they were done in. If step 0 gave 3
// packages and step 1 takes 1 and gives 2, the count goes 3, 2, 4.
int MissionKeeper::GetExpectedPackagesCount() const {
    int count = 0;
    for (int index = 0; index < m_Config->StepCount(); ++index) {
        const MissionStep& step = m_Config->Steps[index];
        if (!IsStepComplete(index))
            continue;
        // A step takes before it gives.
        if (step.ReceiveCargo)
            count = step.ReceiveAllCargo ? 0 : std::max(0, count - int(step.SpecificCargoToReceive.size()));
        if (step.GiveCargo)
            count += int(step.CargoToGive.size());
    }
    return count;
}

// Once no unfinished step has an override left, the last step stands in, finished or not. Null
// only for a mission without steps, which GetDisplayedContractorTo covers with the mission's own
// contractor.
const MissionStep* MissionKeeper::GetDisplayedToStep() const {
    const std::vector<MissionStep>& steps = m_Config->Steps;
    for (int index = 0; index < std::ssize(steps); ++index)
        if (steps[index].HasTOOverride() && !IsStepComplete(index))
            return &steps[index];
    return steps.empty() ? nullptr : &steps.back();
}

ContractorKey MissionKeeper::GetDisplayedContractorTo() const {
    const MissionStep* step = GetDisplayedToStep();
    return step ? step->GetContractorTo(m_Config->ContractorTo) : m_Config->ContractorTo;
}

// The state goes along because the log judges cargo by the delivered percentage in state Complete,
// and by what is on board now in the others.
bool MissionKeeper::BasicGoalIsMet() const {
    return m_MissionLog.GoalIsMet(m_Config->BasicGoal, m_Config->MissionId, m_KeeperState);
}

bool MissionKeeper::MedalGoalIsMet() const {
    const MissionGoal& goal = m_Config->MedalGoal;
    return !goal.IsDefault() && m_MissionLog.GoalIsMet(goal, m_Config->MissionId, m_KeeperState);
}

bool MissionKeeper::BasicGoalIsSecured() const {
    return m_MissionLog.GoalIsSecured(m_Config->BasicGoal, m_Config->MissionId, m_KeeperState);
}

bool MissionKeeper::MedalGoalIsSecured() const {
    const MissionGoal& goal = m_Config->MedalGoal;
    return !goal.IsDefault() && m_MissionLog.GoalIsSecured(goal, m_Config->MissionId, m_KeeperState);
}

bool MissionKeeper::BasicGoalTimeExceeded() const {
    const MissionGoal& goal = m_Config->BasicGoal;
    return goal.Type == MedalType::Time && goal.TimeLimit > 0 &&
           m_MissionLog.ElapsedMissionTime() > float(goal.TimeLimit);
}

bool MissionKeeper::BasicGoalDistanceExceeded() const {
    const MissionGoal& goal = m_Config->BasicGoal;
    return goal.Type == MedalType::Distance && goal.DistanceLimit > 0 &&
           m_MissionLog.Mileage() > float(goal.DistanceLimit);
}

bool MissionKeeper::BasicGoalCargoFailed() const {
    const int required = m_Config->BasicGoal.RequireCargoPercent;
    return required > 0 && m_MissionLog.DeliveredCargoPercent() < required;
}

bool MissionKeeper::BasicGoalRepackFailed() const {
    return m_Config->BasicGoal.RequireNoRepacking() && !m_MissionLog.PerfectPacking();
}

bool MissionKeeper::BasicGoalSkillFailed() const {
    return m_Config->BasicGoal.Type == MedalType::NoSkill && m_MissionLog.ForbiddenSkillUsed();
}

bool MissionKeeper::MissionCargoPercentFailed() const {
    return m_MissionLog.DeliveredCargoPercent() < m_Config->RequireCargoPercent;
}

// With steps 0 and 1 set to activate the next one and step 2 not, UnlockStep(0) sets bits 0, 1 and
// 2. An index past the last step changes nothing.
void MissionKeeper::UnlockStep(int missionStep) {
    for (int index = missionStep; index < m_Config->StepCount(); ++index) {
        SetStepActive(index);
        if (!m_Config->Steps[index].AutoActivateNextStep)
            break;
    }
}

void MissionKeeper::RevealMission() {
    m_KeeperState = RevealedInJournal;
    UnlockStep(0);
}

void MissionKeeper::OnMissionStarted() {
    // A replay keeps its own state, since WasEverCompleted and the merge at the end depend on it.
    if (!IsReplayed())
        m_KeeperState = Active;
    m_MissionLog.OnMissionStarted();
    UnlockStep(0);
}

void MissionKeeper::OnMissionStepCompleted(int missionStep, const std::optional<MissionLog>& replayedMissionLog) {
    const MissionStep& step = m_Config->Steps.at(missionStep);
    SetStepInactive(missionStep);
    SetStepComplete(missionStep);
    // Moves the steps still on offer to the done ones in one go: active 6 and completed 1 become 0
    // and 7.
    if (step.SpecialSettings && step.CompleteAllActiveSteps)
        m_CompletedStepsBitmask |= std::exchange(m_ActiveStepsBitmask, 0);

    if (m_CompletedStepsBitmask == AllSteps()) {
        // The order matters: OnMissionComplete settles this run's cargo figures first, then the
        // merge asks IsReplayed, which turns false once the state below is set.
        m_MissionLog.OnMissionComplete(*m_Config);
        if (replayedMissionLog && IsReplayed())
            m_MissionLog.MergeOtherIntoThis(*replayedMissionLog);
        m_KeeperState = Complete;
    } else if (m_ActiveStepsBitmask == 0) {
        UnlockStep(HighestCompletedStep() + 1);
    }
}

// The old log is wiped here. A caller that wants its result back must copy it first, and hand it
// to OnMissionStepCompleted or AbortMission.
void MissionKeeper::OnCompletedMissionRestarted() {
    m_ActiveStepsBitmask = m_CompletedStepsBitmask = 0;
    m_KeeperState = CompleteAndReplayed;
    m_MissionLog = {};
    UnlockStep(0);
}

void MissionKeeper::AbortMission(const std::optional<MissionLog>& previousMissionLog) {
    if (IsReplayed()) {
        ForceComplete();
        m_MissionLog = previousMissionLog.value_or(m_MissionLog);
    } else {
        // RevealMission only adds bits, so the old ones must go first.
        m_ActiveStepsBitmask = m_CompletedStepsBitmask = 0;
        RevealMission();
    }
}

void MissionKeeper::ForceComplete() {
    m_ActiveStepsBitmask = 0;
    m_CompletedStepsBitmask = AllSteps();
    m_KeeperState = Complete;
}

// Step 0 done and step 1 active in a first run gives "2;2;1", followed by the log's fields if it
// has any.
std::string MissionKeeper::SerializeToString() {
    if (IsRunning())
        m_MissionLog.UpdatePackagesQuality(*m_Config);
    const std::string steps = Format("{};{};{}", int(m_KeeperState), m_ActiveStepsBitmask, m_CompletedStepsBitmask);
    const std::string log = m_MissionLog.Serialize();
    return log.empty() ? steps : steps + ";" + log;
}

void MissionKeeper::DeserializeFromString(std::string_view serializedText) {
    std::vector<std::string_view> fields = SplitDroppingEmpty(serializedText, InternalSeparatorChar);
    // Short text is padded with empty fields, so that the three reads below and subspan(3) stay in
    // range.
    fields.resize(std::max<size_t>(fields.size(), 3));
    const auto state = ParseInt32(fields[0]), active = ParseInt32(fields[1]), completed = ParseInt32(fields[2]);
    const bool stateIsSound = state && *state >= int(Hidden) && *state <= int(CompleteAndReplayed);
    const bool logIsSound = m_MissionLog.Deserialize(std::span(fields).subspan(3));

    m_KeeperState = stateIsSound ? MissionKeeperState(*state) : Hidden;
    m_ActiveStepsBitmask = active.value_or(0);
    m_CompletedStepsBitmask = completed.value_or(0);
    // IsProgressionComplete and CanReachItsEnd read the members, so these must be assigned first.
    const bool stepsAreSound = stateIsSound && active && completed && (IsProgressionComplete() || CanReachItsEnd());
    if (!stepsAreSound)
        RestartDamagedSteps();
    if (!stepsAreSound || !logIsSound)
        engine::Log::Warning("[Progression] The saved state of {} is damaged, keeping what can be read: '{}'",
                             m_Config->MissionId, serializedText);

    // A finished mission never shows a failed basic goal, whatever older saves or changed goals hold.
    if (WasEverCompleted() && !m_MissionLog.GoalIsMet(m_Config->BasicGoal, m_Config->MissionId, Complete))
        m_MissionLog.EnsureGoalMet(m_Config->BasicGoal);
}

// Steps are unlocked only beyond the highest one that is done, and the first must start the mission. So a step that has
// been passed over, or one that the mission doesn't have, would block the story for good.
bool MissionKeeper::CanReachItsEnd() const {
    const int reached = m_ActiveStepsBitmask | m_CompletedStepsBitmask;
    if (m_KeeperState == Hidden || m_Config->Steps.empty())
        return reached == 0;
    // Adding 1 to an unbroken run of low bits leaves a single bit: 7 + 1 = 8 passes, while 5 + 1 =
    // 6 shows that step 1 was skipped.
    const bool hasNoGap = (reached & ~AllSteps()) == 0 && std::has_single_bit(unsigned(reached) + 1);
    // Something must be on offer, or no completion could unlock the next step.
    return hasNoGap && m_ActiveStepsBitmask != 0 && (IsRunning() || IsStepActive(0));
}

// What was finished stays finished; a run whose steps are lost begins anew.
void MissionKeeper::RestartDamagedSteps() {
    m_ActiveStepsBitmask = m_CompletedStepsBitmask = 0;
    if (IsReplayed())
        OnCompletedMissionRestarted(); // its log is that of half a run, and must not become the result
    else if (IsProgressionComplete())
        ForceComplete();
    else if (m_KeeperState != Hidden)
        RevealMission();
}

} // namespace game
