// A mission's life: start, steps, completion, abort, restart and replay.
#include "game/cargo/GeneralCargoController.h"
#include "game/devtools/GameState.h"
#include "game/progression/ProgressionLogic.h"
#include "game/progression/achievements/AchievementManager.h"
#include "game/session/GameProgressController.h"
#include "game/session/points/OnSceneGatePOI.h"
#include "game/session/points/OnScenePOI.h"

namespace game {

// Moves one mission at a time through its run, with m_ActiveMission pointing at the keeper that
// runs. Passing the activation step starts the mission, and the same call then records that step;
// the step that completes the mission leads into FinishRun. A replay also holds the earlier result
// in m_ReplayedMissionLog, the way back in m_ReplayReturnCheckpoint and an overlay over the world.
// Finishing and aborting both drop these three, so code that still needs one must copy it first.
// State changes end in RefreshLogic, which brings the points up to date.
void ProgressionLogic::OnMissionPOIPassed(const MissionStepPOI& meaning) {
    if (meaning.IsMissionActivationStep())
        StartMission(meaning.Mission);
    SetMissionStepComplete(meaning.Mission, meaning.Step);
}

void ProgressionLogic::BeginRun(MissionKeeper& keeper) {
    // A fast travel run and a mission never run side by side; RestoreFastTravel keeps to the same
    // rule when loading.
    CancelFastTravelRun();
    m_ActiveMission = &keeper;
    ClearPopupFlags();
}

void ProgressionLogic::StartMission(Ref<MissionConfig> mission) {
    Ref<MissionKeeper> keeper = GetMission(mission->MissionId);
    if (!keeper)
        return;
    BeginRun(*keeper);
    keeper->OnMissionStarted();
    // The pending warning is used up by whichever mission starts next. If it was accepted for
    // mission A and B starts, it is dropped and A won't get the handicap later.
    if (std::exchange(m_PendingCargoVolumeWarningMissionId, std::nullopt) == mission->MissionId)
        keeper->OnMissionHandicapEncountered(MissionHandicapType::CargoVolumeWarningAccepted);
    if (const auto achievements = AchievementManager::ActiveInstance())
        achievements->ReportMissionStarted();
}

void ProgressionLogic::SetMissionStepComplete(Ref<MissionConfig> mission, int stepIndex) {
    if (!m_ActiveMission || m_ActiveMission->Config() != mission)
        return Log::Error("[Progression] Step {} of {} was passed, which isn't running", stepIndex, mission->MissionId);
    // Read before the step is recorded, because completing the mission may change the keeper's
    // state, and FinishRun has to know what kind of run this was.
    const bool wasReplay = m_ActiveMission->IsReplayed();
    m_ActiveMission->OnMissionStepCompleted(stepIndex, m_ReplayedMissionLog);
    if (m_ActiveMission->IsProgressionComplete())
        FinishRun(wasReplay);
    RefreshLogic(true);
}

void ProgressionLogic::FinishRun(bool wasReplay) {
    if (const auto achievements = AchievementManager::ActiveInstance()) {
        // The reports need the keeper, so they come before m_ActiveMission is reset.
        achievements->ReportMissionCompleted(*m_ActiveMission, CountCompletedMissions());
        achievements->ReportMissionMedals(*m_ActiveMission);
    }
    GameState::MarkMissionCompleted(m_ActiveMission->Config()->MissionId);

    // ClearReplayOverlay empties both return checkpoints. The value is therefore copied here and
    // stored again after the clearing, where TryReturnFromCompletedReplay or another restart picks
    // it up.
    const std::string returnCheckpoint = wasReplay ? m_ReplayReturnCheckpoint : "";
    m_ActiveMission = nullptr;
    m_ReplayedMissionLog.reset();
    ClearReplayOverlay();
    m_CompletedReplayReturnCheckpoint = returnCheckpoint;
}

void ProgressionLogic::CompleteDialog(Ref<DialogKeeper> keeper) {
    if (!keeper)
        return;
    keeper->SetDialogShown();
    // Without this record the mask could hide a dialog again right after it was completed in a
    // replay. Outside an overlay the call does nothing.
    RecordDialogCompletedUnderMask(keeper->Config()->DialogId);
    RefreshLogic(true);
}

void ProgressionLogic::ReportCargoVolumeWarningAccepted(Ref<MissionConfig> mission) {
    m_PendingCargoVolumeWarningMissionId = mission->MissionId;
}

void ProgressionLogic::AbortMission(Ref<MissionConfig> mission) {
    if (!m_ActiveMission || m_ActiveMission->Config() != mission)
        return;
    // The keeper is handed the log from before the replay, so this must happen before the log is
    // reset.
    m_ActiveMission->AbortMission(m_ReplayedMissionLog);
    m_ActiveMission = nullptr;
    m_ReplayedMissionLog.reset();
    ClearPopupFlags();
    ClearReplayOverlay();
    RefreshLogic(true);
}

// Needs a running mission, which the callers check. The cargo is unpacked first because its
// mission id is read through m_ActiveMission, which AbortMission sets to null.
void ProgressionLogic::UnloadAndAbortActiveMission() {
    GeneralCargoController::TryUnpackSelectedPackages(m_ActiveMission->Config()->MissionId);
    AbortMission(m_ActiveMission->Config());
}

void ProgressionLogic::RestartCompletedMission(Ref<MissionConfig> mission) {
    Ref<MissionKeeper> keeper = GetMission(mission->MissionId);
    if (!keeper)
        return;
    // Playing again from a replay's summary still returns to where the first replay began.
    const std::string earlierReturn = std::exchange(m_CompletedReplayReturnCheckpoint, "");
    BeginRun(*keeper);
    // The earlier result is taken before the keeper restarts, so that AbortMission can hand it
    // back if the replay is given up.
    m_ReplayedMissionLog = keeper->Log();
    keeper->OnCompletedMissionRestarted();
    if (const int index = GetMissionIndex(mission); index >= 0) {
        m_ReplayReturnCheckpoint = earlierReturn.empty() ? GameProgressController::CurrentSaveJson() : earlierReturn;
        SetReplayOverlay(GetReplayOverlayPoint(mission, index));
    }
    RefreshLogic(true);
}

void ProgressionLogic::RestartActiveMission() {
    if (!m_ActiveMission) {
        if (IsFastTravelRunActive())
            RestartFastTravelRun();
        return;
    }
    // AbortMission resets m_ActiveMission, so the config, the kind of run and the return
    // checkpoint are all read beforehand.
    const Ref<MissionConfig> mission = m_ActiveMission->Config();
    if (mission->Steps.empty())
        return;
    const bool wasReplay = m_ActiveMission->IsReplayed();
    const std::string returnCheckpoint = m_ReplayReturnCheckpoint;
    UnloadAndAbortActiveMission();
    if (wasReplay) {
        RestartCompletedMission(mission);
        // RestartCompletedMission has just noted the current place as the way back. The place
        // where the first replay began replaces it.
        m_ReplayReturnCheckpoint = returnCheckpoint;
    }
    // A first run is not started here: the player is put at the first step, and passing it starts
    // the mission through OnMissionPOIPassed.
    TeleportToFirstStep(*mission);
}

bool ProgressionLogic::CanReplayCompletedMission(Ref<MissionConfig> mission) const {
    Ref<MissionKeeper> keeper = mission ? GetMission(mission->MissionId) : nullptr;
    if (!keeper || !keeper->IsProgressionComplete() || IsMissionInvalidated(keeper))
        return false;
    // TeleportToFirstStep reads the scene and point of the first step without further checks.
    if (mission->Steps.empty() || !mission->Steps[0].SceneConfig || mission->Steps[0].POI.empty())
        return false;
    // Replaying aborts the running mission, so that one must be postponable or itself a replay.
    return !m_ActiveMission || m_ActiveMission->Config()->CanBePostponed || m_ActiveMission->IsReplayed();
}

void ProgressionLogic::ReplayCompletedMission(Ref<MissionConfig> mission) {
    if (!CanReplayCompletedMission(mission))
        return;
    const std::string firstReturn = m_ActiveMission && m_ActiveMission->IsReplayed() ? m_ReplayReturnCheckpoint : "";
    if (m_ActiveMission)
        UnloadAndAbortActiveMission();
    RestartCompletedMission(mission);
    // When one replay follows another, the way back stays where the first began. From an ordinary
    // run firstReturn is empty, and the place noted by RestartCompletedMission stands.
    if (!firstReturn.empty())
        m_ReplayReturnCheckpoint = firstReturn;
    TeleportToFirstStep(*mission);
}

void ProgressionLogic::AbortActiveMissionAndReturn() {
    if (!m_ActiveMission)
        return CancelFastTravelRun();
    const std::string returnCheckpoint = m_ActiveMission->IsReplayed() ? m_ReplayReturnCheckpoint : "";
    UnloadAndAbortActiveMission();
    TryTeleportToCheckpoint(returnCheckpoint);
}

void ProgressionLogic::TeleportToFirstStep(const MissionConfig& mission) {
    const MissionStep& first = mission.Steps[0];
    GameProgressController::RequestDirtClearOnTargetSceneGate();
    OnScenePOI::SetTeleportTargetPOI(first.POI);
    OnSceneGatePOI::TeleportToOtherScenePOI(first.SceneConfig, first.POI, false, false);
}

bool ProgressionLogic::TryTeleportToCheckpoint(const std::string& checkpoint) {
    if (checkpoint.empty())
        return false;
    // The expected form is scene name and point joined by "#": "harbor#gate" leads to the point
    // "gate" in the scene "harbor". Both "harbor" and "harbor#" are refused with a warning.
    const auto parts = Split(checkpoint, "#");
    const auto scene = m_SceneNameToConfig.find(std::string(parts[0]));
    if (parts.size() != 2 || parts[1].empty() || scene == m_SceneNameToConfig.end()) {
        Log::Warning("[Progression] Replay return checkpoint '{}' is not valid, staying in place", checkpoint);
        return false;
    }
    GameProgressController::RequestDirtClearOnTargetSceneGate();
    OnSceneGatePOI::TeleportToOtherScenePOI(scene->second, std::string(parts[1]), false, false);
    return true;
}

bool ProgressionLogic::TryReturnFromCompletedReplay() {
    // The checkpoint is emptied as it is read, so a second call returns false, even if the first
    // teleport was refused.
    return TryTeleportToCheckpoint(std::exchange(m_CompletedReplayReturnCheckpoint, ""));
}

void ProgressionLogic::ForceRevealMission(Ref<MissionConfig> mission) {
    Ref<MissionKeeper> keeper = GetMission(mission->MissionId);
    if (!keeper || keeper->State() != MissionKeeperState::Hidden)
        return;
    keeper->RevealMission();
    RefreshLogic(true);
}

int ProgressionLogic::ForceCompleteRevealChain(Ref<MissionConfig> mission) {
    const std::vector<Ref<MissionConfig>> chain = m_Content->GetRevealChain(mission);
    for (const auto& earlier : chain) {
        AbortMission(earlier); // or a finished mission would stay the running one
        GetMission(earlier->MissionId)->ForceComplete();
    }
    ForceCompleteAvailableDialogs();
    return int(chain.size());
}

void ProgressionLogic::ForceCompleteAvailableDialogs() {
    // A dialog that was just marked may satisfy the conditions of one already passed over, so the
    // sweep repeats until it marks nothing. If the first dialog depends on the second, sweep one
    // marks the second, sweep two the first, and sweep three ends the loop.
    for (bool markedOne = true; std::exchange(markedOne, false);)
        for (DialogKeeper& keeper : m_Dialogs.All())
            if (!keeper.WasShown() && keeper.Config()->Conditions.IsTrueInProgression(*this)) {
                keeper.SetDialogShown();
                GrantDialogCollectible(keeper.Config());
                markedOne = true;
            }
    RefreshLogic(true);
}

void ProgressionLogic::GrantDialogCollectible(Ref<DialogConfig> dialog) {
    for (const auto& collectible : dialog->CollectiblesToGive)
        if (Ref<CollectibleKeeper> keeper = collectible ? GetCollectible(collectible->CollectibleId) : nullptr)
            keeper->SetFound(GetNextCollectibleFoundOrder());
}

} // namespace game
