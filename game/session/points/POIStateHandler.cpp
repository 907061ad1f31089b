#include "game/session/points/POIStateHandler.h"

#include "game/cargo/CargoController.h"
#include "game/cargo/PackageInfo.h"
#include "game/cargo/PackagesDatabase.h"
#include "game/cargo/packing/PackingViewManager.h"
#include "game/input/InputController.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/screens/hud/UIGameplayPanelView.h"
#include "game/screens/journal/UIJournalPanelView.h"
#include "game/session/GameProgressController.h"
#include "game/session/NextStop.h"
#include "game/session/StoryMode.h"
#include "game/session/points/OnScenePOI.h"
#include "game/session/points/ScrapMachineController.h"
#include "game/ui/UIManager.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/tutorials/TutorialManager.h"

namespace game {

DESCRIBE(POIStateHandler) {
    STATE(AutoActivationSuppressed);
    OPERATION(IsChainActive);
}

POIStateHandler::POIStateHandler(std::shared_ptr<POIState> poiState, Ref<OnScenePOI> onScenePoi)
    : m_POIState(std::move(poiState)), m_OnScenePOI(onScenePoi) {}

OnScenePOI& POIStateHandler::Point() const {
    return *m_OnScenePOI;
}

bool POIStateHandler::CargoOptional() {
    return AllowNoCargo || StoryMode::IsEnabled();
}

bool POIStateHandler::OnPlayerTriesToExecute(bool missionConfirmed, bool endgameAccepted, bool cargoVolumeAccepted) {
    if (!m_Turn.MayTake())
        return false;
    if (!State().HasAnyMeaning())
        return true;
    if (!PlayerMeetsRequirementsForExecution()) {
        TryReportMissingCargo();
        TryReportScrapyardFail();
        return false;
    }
    if (const auto step = State().MissionStep())
        return TryStartMissionStep(MissionContext(step), missionConfirmed, endgameAccepted, cargoVolumeAccepted);

    BeginChain();
    if (State().Dialog()) {
        EnqueueDialog(State().Dialog());
    } else if (State().HasExtras(POIExtras::FastTravel)) {
        EnqueueFastTravel();
    } else if (State().Extras().empty()) {
        EnqueueLoreDialog(State().LoreDialog());
    } else {
        if (State().HasExtras(POIExtras::Garage))
            EnqueueAction([this] { OpenGarage(); });
        else if (State().HasExtras(POIExtras::Exchange))
            EnqueueAction([this] { ShowExchangeMenu(); });
        else if (State().HasExtras(POIExtras::Scrapyard))
            EnqueueInstant([this] { SellScrap(); });
        EnqueueSavingAndActivation();
    }
    PerformNextEnqueuedAction();
    return true;
}

void POIStateHandler::DiscoverStop() {
    if (State().HasExtras(POIExtras::FastTravel))
        ContentManager::ProgressionLogic()->DiscoverFastTravel(Point().ID());
}

void POIStateHandler::OnPlayerLeftTrigger() {
    m_MissingCargoPopupShown = m_ScrapyardFailReported = m_WasSavedOnThisVisit = AutoActivationSuppressed = false;
}

bool POIStateHandler::DebugOpenExtras(POIExtras extras) {
    if (!Turn::IsRoadFree())
        return false;
    BeginChain();
    if (extras == POIExtras::FastTravel)
        m_FastTravelMenu.ShowFastTravelMenu();
    else
        ShowExchangeMenu();
    return true;
}

// The checks.

bool POIStateHandler::PlayerMeetsRequirementsForExecution() {
    if (!m_EnqueuedActions.empty())
        return false;
    if (State().MissionStep()) {
        const MissionContext mission(State().MissionStep());
        return !mission.ActiveMissionBlocksStartingAnother() &&
               (CargoOptional() || !(mission.LacksCargoToReceive() || mission.LacksCargoToRequire()));
    }
    if (State().Dialog() || State().HasExtras(POIExtras::FastTravel) || State().HasExtras(POIExtras::Garage) ||
        State().HasExtras(POIExtras::Exchange))
        return true;
    if (State().HasExtras(POIExtras::Scrapyard))
        return !ScrapOnTruck().empty();
    if (State().HasExtras(POIExtras::SaveCheckpoint))
        return !ContentManager::ProgressionLogic()->IsActiveMissionLost() && !IsSavedHere();
    return true;
}

// A checkpoint asks in every physics step, and reading the store allocates.
bool POIStateHandler::IsSavedHere() {
    const bool isKnown = m_WasSavedOnThisVisit && Point().IsTruckInside();
    m_WasSavedOnThisVisit =
        isKnown || GameProgressController::CurrentSaveJson() == Point().SceneName() + "#" + Point().ID();
    return m_WasSavedOnThisVisit;
}

void POIStateHandler::RecoverLostChain() {
    constexpr float k_Patience = 0.5f;
    if (!IsChainActive())
        return;
    const float now = Clock::UnscaledTime();
    if (!Turn::IsNoWindowDue() || !Turn::MayAsk() || PopupManager::IsShowing())
        m_LastAliveTime = now;
    if (now - m_LastAliveTime < k_Patience)
        return;
    Log::Error("[POI] The chain of {} waits for nothing any more, so it ends", Point().ID());
    StopWaitingForGarage();
    // Or the next session that is cancelled would bring back the cargo of this chain's start.
    if (const Ref<PackingViewManager> packing = PackingViewManager::ActiveInstance())
        packing->ClearCargoSnapshotForSession();
    ResetChain();
}

void POIStateHandler::TryReportMissingCargo() {
    // Once a visit where the point tries by itself; a press is always answered.
    if ((m_MissingCargoPopupShown && Point().ShouldActivateAutomatically()) || IsChainActive() || CargoOptional() ||
        !State().MissionStep())
        return;
    // Also for cargo that is only to be shown: a refusal without a word would look like a broken button.
    const MissionContext mission(State().MissionStep());
    if (mission.IsFirstStep() || !(mission.LacksCargoToReceive() || mission.LacksCargoToRequire()))
        return;
    m_MissingCargoPopupShown = true;
    const auto missing = mission.LacksCargoToReceive() ? mission.GetExactPackagesToReceiveOnMissionStep().missingCargo
                                                       : mission.GetExactPackagesToRequireOnMissionStep().missingCargo;
    const Ref<PackageInfo> kind = PackagesDatabase::GetPackage(missing.front());
    PopupManager::ShowConfirm("INFO_POPUP_MISSION_CARGO", {}, "POPUP_OK", kind ? kind->PackageImage : Ref<Sprite>());
}

void POIStateHandler::TryReportScrapyardFail() {
    if (m_ScrapyardFailReported || IsChainActive() || State().IsImportant() || !State().HasExtras(POIExtras::Scrapyard))
        return;
    m_ScrapyardFailReported = true;
    ScrapMachineController::NotifyScrapyardUsed(Point().GetObject().Position(), false, 0);
}

// The questions.

bool POIStateHandler::TryStartMissionStep(const MissionContext& mission, bool missionConfirmed, bool endgameAccepted,
                                          bool cargoVolumeAccepted) {
    const MissionStep& step = mission.Step();
    const bool isFirst = mission.IsFirstStep();
    if (mission.LacksBossEncounter() && !StoryMode::IsEnabled()) {
        if (const auto display = UIManager::GetMenuView<UIGameplayPanelView>(UIViewType::Gameplay))
            display->ShowMissionBossPopup();
    } else if (isFirst && !missionConfirmed) {
        AskForCommission(mission.Config());
    } else if (isFirst && mission.Config()->ConfirmEndgame && !endgameAccepted &&
               !mission.Keeper().WasEverCompleted()) {
        AskToContinue("MENU_POPUP_ENDGAME", [this] { OnPlayerTriesToExecute(true, true, false); });
    } else if (isFirst && step.GiveCargo && !cargoVolumeAccepted &&
               CargoController::CargoExceedsDefaultCapacity(step.CargoToGive)) {
        AskToContinue("MENU_POPUP_MISSION_VOLUME", [this, config = mission.Config()] {
            ContentManager::ProgressionLogic()->ReportCargoVolumeWarningAccepted(config);
            OnPlayerTriesToExecute(true, true, true);
        });
    } else {
        BeginChain();
        if (const Ref<PackingViewManager> packing = PackingViewManager::ActiveInstance(); packing && step.GiveCargo)
            packing->SnapshotCargoForPackingSession();
        mission.UnloadActiveMission();
        EnqueueMissionStep(mission);
        PerformNextEnqueuedAction();
        return true;
    }
    return false;
}

void POIStateHandler::AskForCommission(Ref<MissionConfig> mission) {
    const auto journal = UIManager::GetMenuView<UIJournalPanelView>(UIViewType::Journal);
    if (!journal)
        return Log::Error("[UI] Journal could not be found!");
    const auto onComplete = [this](bool isConfirmed) {
        OnQuestionAnswered(isConfirmed, [this] { OnPlayerTriesToExecute(true, false, false); });
    };
    BeginChain();
    journal->ShowCommission(mission, {this, onComplete});
}

void POIStateHandler::AskToContinue(const char* question, Action onContinue) {
    const auto onChosen = [this, onContinue](int index) { OnQuestionAnswered(index == 0, onContinue); };
    BeginChain();
    PopupManager::ShowChoice(question,
                             {{"MENU_POPUP_CONTINUE", PopupButtonSlot::Y}, {PopupLabels::Back, PopupButtonSlot::B}},
                             {this, onChosen});
}

void POIStateHandler::OnQuestionAnswered(bool isAccepted, const Action& onAccepted) {
    if (isAccepted)
        onAccepted();
    else
        AutoActivationSuppressed = true;
    EndChain();
}

// What each offer queues.

void POIStateHandler::EnqueueMissionStep(const MissionContext& mission) {
    const MissionStep& step = mission.Step(); // authored, so it outlives the chain
    // The pay comes first: what the mechanic recommends may cost it.
    const bool endsInGarage = step.OpenGarage && mission.Offer().IsLastIncompleteMissionStep();
    if (step.Dialogue)
        EnqueueAction([this, &step] { Point().ShowDialog(step.DialogId, step.DialogStages, Next()); });
    if (step.UnlockCarParts)
        EnqueueInstant([this, &step] { UnlockCarParts(step.CarPartsToUnlock); });
    if (step.OpenGarage && !endsInGarage)
        EnqueueAction([this] { OpenGarage(); });
    if (step.ReceiveCargo)
        EnqueueInstant([mission] { mission.ReceiveCargo(); });
    if (step.GiveCargo)
        EnqueueAction([this, mission] { GiveCargo(mission); });
    if (step.GiveCollectible && step.CollectibleToGive)
        EnqueueAction([this, &step] { GiveCollectible(step.CollectibleToGive); });
    EnqueueInstant([mission] { mission.PrepareMissionStart(); });
    EnqueueInstant([this, mission] { PassStep(mission); });
    EnqueueAction([this, isCovered = step.Dialogue || step.GiveCargo || step.OpenGarage] { FaceTheWay(isCovered); });
    EnqueueSavingAndActivation();
    EnqueueAction([this, mission] { ShowJournalConfirmationIfNeeded(mission); });
    if (endsInGarage) {
        EnqueueAction([this] { OpenGarage(); });
        EnqueueInstant([this] { SaveProgressInPOINow(); });
    }
    EnqueueAction([this] { TryExecutingNextActionIfImportant(); });
}

void POIStateHandler::FaceTheWay(bool isRoadCovered) {
    const Object& place = *Point().SpawnPoint();
    if (!NextStop::MustTurnTruck(place))
        return PerformNextEnqueuedAction();
    const auto turn = [&place] { NextStop::PutTruck(place.Position(), place.Rotation()); };
    if (!isRoadCovered)
        return UIManager::BehindBlack({this, turn}, {this, &POIStateHandler::PerformNextEnqueuedAction});
    turn();
    PerformNextEnqueuedAction();
}

void POIStateHandler::EnqueueDialog(const POIState::Offer<DialogPOI>& offer) {
    EnqueueTalkAndGifts(offer->Dialog);
    EnqueueInstant([this, offer] {
        ContentManager::ProgressionLogic()->OnDialogPOIPassed(*offer);
        SetPendingEventPopup(offer->Dialog->EventPopupKey);
    });
    EnqueueSavingAndActivation();
    if (!offer->Dialog->CarPartsToUnlock.empty())
        EnqueueAction([this] { AnnounceUnlockedParts(Next()); });
    EnqueueAction([this] { TryExecutingNextActionIfImportant(); });
}

void POIStateHandler::EnqueueLoreDialog(const POIState::Offer<LoreDialogPOI>& offer) {
    EnqueueTalkAndGifts(offer->LoreDialog);
    EnqueueInstant([offer] { ContentManager::ProgressionLogic()->OnLoreDialogPassed(*offer); });
    if (!offer->LoreDialog->CarPartsToUnlock.empty())
        EnqueueAction([this] { AnnounceUnlockedParts(Next()); });
    EnqueueInstant([this] { Point().OnPOIActivated.Raise(); });
}

void POIStateHandler::EnqueueTalkAndGifts(Ref<DialogConfig> dialog) {
    EnqueueAction([this, dialog] { Point().ShowDialog(*dialog, Next()); });
    EnqueueInstant([this, dialog] { UnlockCarParts(dialog->CarPartsToUnlock); });
    for (const Ref<CollectibleConfig> collectible : dialog->CollectiblesToGive)
        if (collectible)
            EnqueueAction([this, collectible] { GiveCollectible(collectible); });
}

void POIStateHandler::EnqueueFastTravel() {
    ProgressionLogic& story = *ContentManager::ProgressionLogic();
    DiscoverStop();
    if (story.IsFastTravelRunActive() && story.FastTravelRunTarget() == Point().ID()) {
        EnqueueAction([this] { m_FastTravelMenu.ShowFastTravelRunResult(); });
        return EnqueueSavingAndActivation();
    }
    const bool isFirst = TutorialManager::TryMarkShownOnce(FastTravelUnlockDialogId);
    EnqueueAction(
        [this, isFirst] { ShowFastTravelDialog(isFirst ? FastTravelUnlockDialogId : FastTravelUseDialogId); });
    if (isFirst)
        EnqueueInstant([this] { SaveProgressInPOINow(); });
    EnqueueAction([this] { m_FastTravelMenu.ShowFastTravelMenu(); });
}

void POIStateHandler::EnqueueSavingAndActivation() {
    EnqueueInstant([this] {
        // Where a job has a stop at a flag, that saves no lost run either.
        if (State().HasExtras(POIExtras::SaveCheckpoint) && ContentManager::ProgressionLogic()->IsActiveMissionLost())
            return;
        SaveProgressInPOINow();
        Point().OnPOIActivated.Raise();
    });
}

// The chain.

void POIStateHandler::EnqueueInstant(Action action) {
    EnqueueAction([this, action = std::move(action)] {
        action();
        PerformNextEnqueuedAction();
    });
}

void POIStateHandler::BeginChain() {
    ++m_ChainDepth;
    m_LastAliveTime = Clock::UnscaledTime();
    m_Turn.Take();
}

void POIStateHandler::EndChain() {
    if (!IsChainActive())
        return;
    if (--m_ChainDepth > 0)
        return;
    m_Turn.GiveBack();
    if (!m_PendingEventPopup.empty())
        PopupManager::ShowAuto(std::exchange(m_PendingEventPopup, {}));
}

void POIStateHandler::ResetChain() {
    m_EnqueuedActions.clear();
    while (IsChainActive())
        EndChain();
}

void POIStateHandler::PerformNextEnqueuedAction() {
    if (m_EnqueuedActions.empty())
        return EndChain();
    const Action action = std::move(m_EnqueuedActions.front());
    m_EnqueuedActions.pop_front();
    action();
}

void POIStateHandler::SetPendingEventPopup(const std::string& textId) {
    if (!textId.empty())
        m_PendingEventPopup = textId;
}

} // namespace game
