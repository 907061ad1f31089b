/*
 * Carries out what a story point does to the player: garage, cargo, collectibles, mission results,
 * exchange and scrap. Methods that open a screen return at once, and the chain goes on from that
 * screen's callback; where the screen is missing they continue or cancel directly, so the chain
 * does not hang. Clearing m_EnqueuedActions is how a refusal drops the steps still to come. Newly
 * unlocked parts collect in m_PendingUnlockedPartNotifications until AnnounceUnlockedParts tells
 * of them and runs its callback behind the popups.
 */
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/PackagesDatabase.h"
#include "game/cargo/packing/PackingViewManager.h"
#include "game/foundation/GeneralMediator.h"
#include "game/localisation/TranslationManager.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/progression/achievements/AchievementManager.h"
#include "game/screens/garage/GarageManager.h"
#include "game/screens/garage/UIGaragePanelView.h"
#include "game/screens/journal/UIJournalPanelView.h"
#include "game/session/GameProgressController.h"
#include "game/session/points/OnScenePOI.h"
#include "game/session/points/POIStateHandler.h"
#include "game/session/points/ScrapMachineController.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/ui/UIManager.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/tutorials/TutorialManager.h"

namespace game {

void POIStateHandler::SaveProgressInPOINow() const {
    GameProgressController::SaveGame(Point().SceneName(), Point().ID());
}

// Only parts for which UnlockCarPart returns true are noted for the announcement. Without an
// active setup nothing is unlocked or noted.
void POIStateHandler::UnlockCarParts(const std::vector<std::string>& parts) {
    if (const Ref<PlayerSetup> loadout = PlayerCar::ActiveSetup())
        for (const std::string& part : parts)
            if (loadout->UnlockCarPart(part, false))
                m_PendingUnlockedPartNotifications.push_back(part);
}

void POIStateHandler::AnnounceUnlockedParts(Delegate<void()> then) {
    // The list is emptied before the first notification goes out, so no part is told of twice.
    // With an empty list the callback is still handed on.
    for (const std::string& part : std::exchange(m_PendingUnlockedPartNotifications, {}))
        GeneralMediator::UpdateCarPartUnlocked(part);
    PopupManager::RunAfterPopups(std::move(then));
}

void POIStateHandler::OpenGarage() {
    const Ref<GarageManager> garage = GarageManager::Instance();
    const auto panel = UIManager::GetMenuView<UIGaragePanelView>(UIViewType::GarageView);
    if (!garage || !panel) {
        Log::Warning("[POI] The scene has no garage, skipped at POI {}", Point().ID());
        return PerformNextEnqueuedAction();
    }
    // Subscribed before the panel opens, so that a closing cannot slip by unheard.
    garage->GarageClosed.Subscribe(this, &POIStateHandler::OnGarageClosed);
    panel->OpenGarage();
    garage->RespawnPoint = Point().SpawnPoint();
    garage->DroppedCargoZone = Point().DroppedCargoZone();
    m_WaitingForGarageClose = true;
}

void POIStateHandler::OnGarageClosed() {
    m_PendingUnlockedPartNotifications.clear(); // they were on its shelf, and may be bought by now
    // Unsubscribing comes before the next action, because that action may open the garage again
    // and its fresh subscription would otherwise be removed here.
    StopWaitingForGarage();
    PerformNextEnqueuedAction();
}

void POIStateHandler::StopWaitingForGarage() {
    m_WaitingForGarageClose = false;
    if (const Ref<GarageManager> garage = GarageManager::Instance())
        garage->GarageClosed.Unsubscribe(this, &POIStateHandler::OnGarageClosed);
}

void POIStateHandler::GiveCargo(const MissionContext& mission) {
    const Ref<PackingViewManager> packing = PackingViewManager::ActiveInstance();
    if (!packing) {
        // A missing view is treated like a cancelled packing, so the mission step is not passed
        // without its cargo.
        Log::Error("[POI] The scene has no packing view, so POI {} can't give its cargo", Point().ID());
        return OnPackingCancelled();
    }
    packing->RegisterPackagesToPackingView(mission.Step().CargoToGive, mission.Config()->MissionId, true);
    packing->MissionCargoSessionId = mission.Config()->MissionId;
    packing->DroppedCargoZone = Point().DroppedCargoZone();
    // Handlers left from an earlier packing would otherwise run along with the new ones and move
    // the chain on twice.
    packing->OnPackingClosing.Clear();
    packing->OnPackingClosing.Subscribe(Next());
    packing->OnPackingCancelled.Clear();
    packing->OnPackingCancelled.Subscribe(this, &POIStateHandler::OnPackingCancelled);
    packing->ShowPackingView(false);
}

// Drops the remaining actions, then ends the chain once the unlocked parts have been announced. If
// the cancelled step is the one that activates a mission being replayed, the replay is aborted as
// well; cancelling at a later step leaves the mission active.
void POIStateHandler::OnPackingCancelled() {
    m_EnqueuedActions.clear();
    ProgressionLogic& story = *ContentManager::ProgressionLogic();
    story.ClearPendingCargoVolumeWarning();
    const auto step = State().MissionStep();
    const Ref<MissionKeeper> active = story.ActiveMission();
    // Worked out now and captured by value, because the callback runs only after the popups.
    const bool givesUpReplay =
        step && step->IsMissionActivationStep() && active && active->IsReplayed() && active->Config() == step->Mission;
    AnnounceUnlockedParts({this, [this, givesUpReplay] {
                               EndChain();
                               if (givesUpReplay)
                                   ContentManager::ProgressionLogic()->AbortActiveMissionAndReturn();
                           }});
}

void POIStateHandler::GiveCollectible(Ref<CollectibleConfig> collectible) {
    // The find is recorded before the popup opens, so it does not depend on the popup being
    // closed.
    ContentManager::ProgressionLogic()->SetCollectibleFound(collectible);
    PopupManager::ShowConfirm(collectible->Title + "\n" + collectible->Description, Next(), "POPUP_OK",
                              collectible->JournalImage);
}

void POIStateHandler::PassStep(const MissionContext& mission) {
    // Read before the step is passed, so that the choice about the event popup rests on the state
    // in which the step was taken. A replay sets no event popup.
    const bool isReplay = mission.Keeper().IsReplayed();
    ContentManager::ProgressionLogic()->OnMissionPOIPassed(mission.Offer());
    if (!isReplay)
        SetPendingEventPopup(mission.Step().EffectiveEventPopupKey());
}

// Only a completed mission gets the results page, and only if there is a journal; otherwise the
// parts are announced and the chain goes on. The page leads either to OnMissionResultAccepted or
// to OnMissionReplayed.
void POIStateHandler::ShowJournalConfirmationIfNeeded(const MissionContext& mission) {
    const auto journal = UIManager::GetMenuView<UIJournalPanelView>(UIViewType::Journal);
    if (!journal || !mission.Keeper().IsProgressionComplete())
        return AnnounceUnlockedParts(Next());
    journal->ShowMissionDetails(mission.Config(), {this, &POIStateHandler::OnMissionResultAccepted},
                                {this, [this, config = mission.Config()] { OnMissionReplayed(config); }});
}

void POIStateHandler::OnMissionResultAccepted() {
    SaveProgressInPOINow();
    // Returning from a completed replay resets the chain instead of going on with it. The save
    // comes before, so the accepted result is written first.
    if (ContentManager::ProgressionLogic()->TryReturnFromCompletedReplay())
        AnnounceUnlockedParts({this, &POIStateHandler::ResetChain});
    else
        AnnounceUnlockedParts(Next());
    GeneralMediator::UpdateMissionSummaryAccepted();
}

void POIStateHandler::OnMissionReplayed(Ref<MissionConfig> mission) {
    m_EnqueuedActions.clear();
    ProgressionLogic& story = *ContentManager::ProgressionLogic();
    // The test for an empty list has to come first, as Steps[0] would not exist. A mission whose
    // first step lies at this point is repeated from here; one that begins elsewhere is restarted.
    const bool beginsHere = !mission->Steps.empty() && mission->Steps[0].POI == Point().ID();
    beginsHere ? story.RepeatCompletedMission(mission) : story.RestartCompletedMission(mission);
    SaveProgressInPOINow();
    AnnounceUnlockedParts({this, &POIStateHandler::EndChain});
}

void POIStateHandler::TryExecutingNextActionIfImportant() {
    const auto step = State().MissionStep();
    // The start of a side mission is not opened on its own. Automatic activation is suppressed for
    // it, while other important offers are tried at once.
    if (step && step->IsMissionActivationStep() && step->Mission->IsSideMission)
        AutoActivationSuppressed = true;
    else if (State().IsImportant())
        OnPlayerTriesToExecute(false, false, false);
    EndChain();
}

// A dialog without stages is skipped with an error, so that the journey goes on without words
// instead of waiting for a dialog that shows nothing.
void POIStateHandler::ShowFastTravelDialog(const std::string& dialogId) {
    std::vector<std::string> stageIds;
    if (!TranslationManager::GetSerializedDataForDialog(dialogId, stageIds).empty())
        return Point().ShowDialog(dialogId, {}, Next());
    Log::Error("[FastTravel] Dialog {} has no stages in the text file, skipped", dialogId);
    PerformNextEnqueuedAction();
}

void POIStateHandler::ShowExchangeMenu() {
    // Closing without an exchange empties the queue, so the following call finds no further
    // action. A missing setup takes the same path.
    const auto onClosed = [this](bool hasExchanged) {
        if (!hasExchanged)
            m_EnqueuedActions.clear();
        PerformNextEnqueuedAction();
    };
    if (const Ref<PlayerSetup> loadout = PlayerCar::ActiveSetup())
        PopupManager::ShowExchange("EXCHANGE_POPUP", loadout, {this, onClosed});
    else
        onClosed(false);
}

// A scrapyard asks in every physics step, so a load without scrap makes no list.
PackageList POIStateHandler::ScrapOnTruck() {
    PackageList scrap;
    // Without cargo data the list stays empty. Only scrap sources that are on the truck count.
    if (const CargoDataHandler* cargo = GeneralCargoController::CargoData())
        for (const auto& package : cargo->Content())
            if (package->State == PackageState::OnTruck && package->IsScrapSource())
                scrap.push_back(package);
    return scrap;
}

void POIStateHandler::SellScrap() {
    const Vec3 here = Point().GetObject().Position();
    const PackageList scrap = ScrapOnTruck();
    if (scrap.empty()) {
        ScrapMachineController::NotifyScrapyardUsed(here, false, 0);
        return PopupManager::ShowAuto("INFO_POPUP_SCRAP_EMPTY");
    }
    // Unpacked from a list made beforehand, which also serves for adding up the amount.
    GeneralCargoController::TryUnpackSelectedPackages(scrap);
    int amount = 0;
    for (const auto& package : scrap) {
        // A kind missing from the database is logged and adds nothing: values of 5 and 8 beside
        // one unknown package give 13.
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
    // The explanation appears with the first sale only, whereas the scrapyard is notified of each
    // one.
    if (TutorialManager::TryMarkShownOnce("INFO_POPUP_SCRAP_SOLD"))
        PopupManager::ShowAuto("INFO_POPUP_SCRAP_SOLD");
}

} // namespace game
