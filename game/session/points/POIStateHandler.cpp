/*
 * Decides whether the truck may take what a point offers, and runs the accepted offer as a chain
 * of routines. An attempt goes through TakeOffer, which refuses it or hands one routine to
 * StartChain; Run then puts that routine between BeginChain and EndChain. The chain holds m_Turn
 * until its outermost level closes, and a popup set aside meanwhile is shown after that. The
 * handlers share s_SavedLast, the point that saved last, so a save at one point lets another save
 * again.
 */
#include "game/session/points/POIStateHandler.h"

#include "engine/platform/Prefs.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/PackagesDatabase.h"
#include "game/cargo/packing/PackingViewManager.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/progression/achievements/AchievementManager.h"
#include "game/screens/hud/UIGameplayPanelView.h"
#include "game/session/GameProgressController.h"
#include "game/session/StoryMode.h"
#include "game/session/points/OnScenePOI.h"
#include "game/session/points/ScrapMachineController.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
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
    return Turn::IsRoadFree() && TakeOffer({missionConfirmed, endgameAccepted, cargoVolumeAccepted});
}

bool POIStateHandler::OnPromptPressed() {
    // The scrapyard's mark stays set, so pressing again doesn't make the machine complain twice in
    // one visit.
    m_MissingCargoPopupShown = false;
    return OnPlayerTriesToExecute(false, false, false);
}

bool POIStateHandler::TakeOffer(Consent given) {
    if (!State().HasAnyMeaning())
        return true;
    // Both reports are called for any refusal, as each finds out for itself whether it applies.
    if (!PlayerMeetsRequirementsForExecution()) {
        TryReportMissingCargo();
        TryReportScrapyardFail();
        return false;
    }
    const auto step = State().MissionStep();
    // AllowNoCargo lifts the cargo check but not this one; story mode lifts both.
    if (step && MissionContext(step).LacksBossEncounter() && !StoryMode::IsEnabled()) {
        if (const auto display = UIManager::GetMenuView<UIGameplayPanelView>(UIViewType::Gameplay))
            display->ShowMissionBossPopup();
        return false;
    }
    // Cleared before the chain starts, because the offer can run up to its first question inside
    // StartChain, and the return value depends on the flag as it is then.
    m_IsAsking = false;
    // The first match wins: step, dialog, extras. Lore is told at a point that has no extras.
    StartChain(step                       ? TakeMissionStep(MissionContext(step), given)
               : State().Dialog()         ? TakeDialog(State().Dialog())
               : State().Extras().empty() ? TakeLoreDialog(State().LoreDialog())
                                          : TakeExtras());
    return !m_IsAsking;
}

void POIStateHandler::OnPlayerLeftTrigger() {
    m_MissingCargoPopupShown = m_ScrapyardFailReported = AutoActivationSuppressed = false;
    // The next visit compares with the store again, and a point whose save is on the disk and
    // still the current one is refused as before.
    if (s_SavedLast == this)
        s_SavedLast = nullptr;
}

bool POIStateHandler::DebugOpenExtras(POIExtras extras) {
    if (!Turn::IsRoadFree())
        return false;
    // This goes past the checks in TakeOffer. The menu opens without the discovery and dialog of
    // TakeFastTravel, and the exchange without the save that TakeExtras makes after it.
    StartChain(extras == POIExtras::FastTravel ? m_FastTravelMenu.ShowFastTravelMenu() : TakeExchange());
    return true;
}

// The checks.

bool POIStateHandler::PlayerMeetsRequirementsForExecution() {
    // A mission step decides alone; the extras of its point aren't looked at.
    if (State().MissionStep()) {
        const MissionContext mission(State().MissionStep());
        return !mission.ActiveMissionBlocksStartingAnother() && (CargoOptional() || !mission.LacksCargo());
    }
    if (State().Dialog() || State().HasExtras(POIExtras::FastTravel) || State().HasExtras(POIExtras::Garage) ||
        State().HasExtras(POIExtras::Exchange))
        return true;
    if (State().HasExtras(POIExtras::Scrapyard))
        return !ScrapOnTruck().empty();
    return !State().HasExtras(POIExtras::SaveCheckpoint) || !IsSavedHere();
}

// A checkpoint asks in every physics step, and reading the store allocates. One whose save hasn't reached the disk
// tries again on the next visit.
bool POIStateHandler::IsSavedHere() {
    // Comparing pointers comes first because it is cheap. Otherwise the store must hold the scene,
    // a '#' and the ID, such as "Farm#P7" for point P7 in the scene Farm.
    if (s_SavedLast != this && Prefs::IsSaved() &&
        GameProgressController::CurrentSaveJson() == Point().SceneName() + "#" + Point().ID())
        s_SavedLast = this;
    return s_SavedLast == this;
}

void POIStateHandler::TryReportMissingCargo() {
    if (m_MissingCargoPopupShown || IsChainActive() || CargoOptional() || !State().MissionStep())
        return;
    const MissionContext mission(State().MissionStep());
    // The refusal may be due to another active mission, so the cargo is checked again here. A
    // first step that lacks cargo is refused without this popup.
    if (mission.IsFirstStep() || !mission.LacksCargo())
        return;
    m_MissingCargoPopupShown = true;
    PopupManager::ShowConfirm("INFO_POPUP_MISSION_CARGO");
}

void POIStateHandler::TryReportScrapyardFail() {
    if (m_ScrapyardFailReported || IsChainActive() || State().IsImportant() || !State().HasExtras(POIExtras::Scrapyard))
        return;
    // Without this mark the machine would complain in every physics step while the truck stands
    // there.
    m_ScrapyardFailReported = true;
    ScrapMachineController::NotifyScrapyardUsed(Point().GetObject().Position(), false, 0);
}

// The chain.

void POIStateHandler::StartChain(Routine offer) {
    if (const RoutineHandle level = Point().StartRoutine(Run(std::move(offer))))
        m_Level = level; // one that has ended already may have opened the next within it
}

// The offer is taken by value, so it lives in this routine's frame while it runs. A routine that
// is stopped doesn't reach EndChain, which is why ResetChain calls it.
Routine POIStateHandler::Run(Routine offer) {
    BeginChain();
    co_await std::move(offer);
    EndChain();
}

void POIStateHandler::BeginChain() {
    ++m_ChainDepth;
    // RecoverLostChain doesn't touch this time while no chain is active, so without a fresh start
    // a new chain could be judged by an old time.
    m_LastAliveTime = Clock::UnscaledTime();
    m_Turn.Take();
}

void POIStateHandler::EndChain() {
    // With two levels open, the first call lowers the depth to 1 and returns, and the second
    // reaches 0 and closes the chain. A call without a chain leaves the depth alone, so it can't
    // drop below zero.
    if (!IsChainActive() || --m_ChainDepth > 0)
        return;
    // The turn goes back before the popup is asked for, and the exchange empties the text first,
    // so it is shown once.
    m_Turn.GiveBack();
    if (!m_PendingEventPopup.empty())
        PopupManager::ShowAuto(std::exchange(m_PendingEventPopup, {}));
}

void POIStateHandler::ResetChain() {
    // Stopping comes first, or a routine that went on could close a level a second time. The last
    // EndChain still shows a pending popup.
    Point().StopAllRoutines();
    while (IsChainActive())
        EndChain();
}

void POIStateHandler::RecoverLostChain() {
    constexpr float k_Patience = 0.5f;
    if (!IsChainActive())
        return;
    const float now = Clock::UnscaledTime();
    const bool goesOnByItself = m_Level && !m_Asked;
    // Each of these counts as a sign of life and moves the deadline. If the last one was at 10.0,
    // the chain still stands at 10.4 and ends in the first frame from 10.5 on.
    if (goesOnByItself || !Turn::IsNoWindowDue() || !Turn::MayAsk() || PopupManager::IsShowing())
        m_LastAliveTime = now;
    if (now - m_LastAliveTime < k_Patience)
        return;
    if (m_WaitingForGarageClose)
        Log::Error("[POI] Garage session lost without GarageClosed, recovering POI {}", Point().ID());
    else
        Log::Error("[POI] The chain of {} waits for nothing any more, so it ends", Point().ID());
    StopWaitingForGarage();
    // Or the next session that is cancelled would bring back the cargo of this chain's start.
    if (const Ref<PackingViewManager> packing = PackingViewManager::ActiveInstance())
        packing->ClearCargoSnapshotForSession();
    ResetChain();
}

void POIStateHandler::SetPendingEventPopup(const std::string& textId) {
    // There is room for one text: a later one replaces it, an empty one leaves it.
    if (!textId.empty())
        m_PendingEventPopup = textId;
}

void POIStateHandler::SaveProgressInPOINow() {
    GameProgressController::SaveGame(Point().SceneName(), Point().ID());
    // Set even if the save didn't reach the disk, or a checkpoint would save again in every
    // physics step.
    s_SavedLast = this;
}

void POIStateHandler::OnAccepted(const MissionContext& mission) {
    m_IsAsking = false;
    if (const Ref<PackingViewManager> packing = PackingViewManager::ActiveInstance();
        packing && mission.Step().GiveCargo)
        packing->SnapshotCargoForPackingSession();
}

void POIStateHandler::OnActivated() {
    Point().OnPOIActivated.Raise();
}

void POIStateHandler::TryExecutingNextActionIfImportant() {
    const auto step = State().MissionStep();
    // Such a step waits for the player instead of following on by itself. The other branch calls
    // TakeOffer without the road check, and opens a nested level if a chain is still active.
    if (step && step->IsMissionActivationStep() && step->Mission->IsSideMission)
        AutoActivationSuppressed = true;
    else if (State().IsImportant() && !Turn::IsRunEnding())
        TakeOffer({});
}

// The services.

Routine POIStateHandler::TakeExtras() {
    // One service runs for each offer, in this order, even if the point has several. What matches
    // none of the four is treated as a checkpoint.
    if (State().HasExtras(POIExtras::FastTravel)) {
        co_await TakeFastTravel();
        co_return;
    }
    if (State().HasExtras(POIExtras::Garage)) {
        co_await VisitGarage();
    } else if (State().HasExtras(POIExtras::Exchange)) {
        // The variable keeps the answer readable after the wait. If nothing was exchanged, the
        // point neither saves nor activates.
        const Answer<bool> hasExchanged = Exchange();
        co_await hasExchanged;
        if (!*hasExchanged)
            co_return;
    } else if (State().HasExtras(POIExtras::Scrapyard)) {
        SellScrap();
    } else {
        SaveProgressInPOINow();
        if (Prefs::IsSaved()) // or a flag would be hoisted for what isn't on the disk
            OnActivated();
        co_return;
    }
    SaveProgressInPOINow();
    OnActivated();
}

Routine POIStateHandler::TakeExchange() {
    co_await Exchange();
}

Routine POIStateHandler::TakeFastTravel() {
    ProgressionLogic& story = *ContentManager::ProgressionLogic();
    // Asked before the run is checked, so reaching a run's target counts as a visit here too.
    const bool isNew = story.DiscoverFastTravel(Point().ID());
    if (story.IsFastTravelRunActive() && story.FastTravelRunTarget() == Point().ID()) {
        co_await m_FastTravelMenu.ShowFastTravelRunResult();
        SaveProgressInPOINow();
        OnActivated();
        co_return;
    }
    co_await TalkOfFastTravel(isNew ? FastTravelUnlockDialogId : FastTravelUseDialogId);
    // A discovery is saved before the menu opens, so it doesn't depend on what the player does
    // there.
    if (isNew)
        SaveProgressInPOINow();
    co_await m_FastTravelMenu.ShowFastTravelMenu();
}

// A scrapyard asks in every physics step, so a load without scrap makes no list.
PackageList POIStateHandler::ScrapOnTruck() {
    PackageList scrap;
    if (const CargoDataHandler* cargo = GeneralCargoController::CargoData())
        for (const auto& package : cargo->Content())
            if (package->State == PackageState::OnTruck && package->IsScrapSource())
                scrap.push_back(package);
    return scrap;
}

void POIStateHandler::SellScrap() {
    const Vec3 here = Point().GetObject().Position();
    // The list is made before unpacking, because it is the packages' OnTruck state that finds
    // them, and the sum below still needs them.
    const PackageList scrap = ScrapOnTruck();
    if (scrap.empty()) {
        ScrapMachineController::NotifyScrapyardUsed(here, false, 0);
        return PopupManager::ShowAuto("INFO_POPUP_SCRAP_EMPTY");
    }
    GeneralCargoController::TryUnpackSelectedPackages(scrap);
    // Values of 4 and 9 and one package without info make 13; the third adds nothing and is
    // logged.
    int amount = 0;
    for (const auto& package : scrap) {
        if (const Ref<PackageInfo> kind = PackagesDatabase::GetPackage(package->PackageId))
            amount += kind->ScrapValue;
        else
            Log::Error("Missing package info for scrap {}", package->PackageId);
    }
    if (const Ref<PlayerSetup> loadout = PlayerCar::ActiveSetup()) {
        loadout->GainScrap(amount);
        if (const Ref<AchievementManager> achievements = AchievementManager::ActiveInstance())
            achievements->ReportScrapEarned(amount);
    }
    m_ScrapyardFailReported = true; // or the empty bed would make the machine complain at once
    ScrapMachineController::NotifyScrapyardUsed(here, true, amount);
    if (TutorialManager::TryMarkShownOnce("INFO_POPUP_SCRAP_SOLD"))
        PopupManager::ShowAuto("INFO_POPUP_SCRAP_SOLD");
}

} // namespace game
