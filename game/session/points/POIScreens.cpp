// The screens of a chain. Each answers when it has closed.
#include "game/cargo/packing/PackingViewManager.h"
#include "game/foundation/GeneralMediator.h"
#include "game/localisation/TranslationManager.h"
#include "game/screens/garage/GarageManager.h"
#include "game/screens/garage/UIGaragePanelView.h"
#include "game/screens/journal/UIJournalPanelView.h"
#include "game/session/points/OnScenePOI.h"
#include "game/session/points/POIStateHandler.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/ui/UIManager.h"
#include "game/ui/popups/PopupManager.h"

namespace game {

// Without a journal the answer is no, so a mission is not taken on without the player having seen
// it.
Answer<bool> POIStateHandler::AskForCommission(Ref<MissionConfig> mission) {
    m_IsAsking = true;
    const auto journal = UIJournalPanelView::Find();
    if (!journal) {
        Log::Error("[UI] Journal could not be found!");
        return false;
    }
    const Answer<bool> isTaken = Ask<bool>();
    journal->ShowCommission(mission, isTaken);
    return isTaken;
}

Answer<bool> POIStateHandler::AskToContinue(const char* question) {
    m_IsAsking = true;
    const Answer<bool> isAccepted = Ask<bool>();
    // Index 0 is the continue button. Any other index, such as 1 for going back, counts as a
    // refusal.
    PopupManager::ShowChoice(question,
                             {{"MENU_POPUP_CONTINUE", PopupButtonSlot::Y}, {PopupLabels::Back, PopupButtonSlot::B}},
                             [isAccepted](int index) { isAccepted(index == 0); });
    return isAccepted;
}

Answer<bool> POIStateHandler::Talk(const std::string& dialogId, const std::vector<DialogStage>& stages) {
    const Answer<bool> isOver = Ask<bool>();
    // True says only that the dialog has ended; there is no way to refuse it.
    Point().ShowDialog(dialogId, stages, isOver.With(true));
    return isOver;
}

Answer<bool> POIStateHandler::TalkOfFastTravel(const std::string& dialogId) {
    std::vector<std::string> stageIds;
    if (!TranslationManager::GetSerializedDataForDialog(dialogId, stageIds).empty())
        return Talk(dialogId, {});
    Log::Error("[FastTravel] Dialog {} has no stages in the text file, skipped", dialogId);
    // Answers at once, so that the journey is not held up by a dialog that has nothing to show.
    return true;
}

Answer<bool> POIStateHandler::VisitGarage() {
    const Ref<GarageManager> garage = GarageManager::Instance();
    const auto panel = UIManager::GetMenuView<UIGaragePanelView>(UIViewType::GarageView);
    if (!garage || !panel) {
        Log::Warning("[POI] The scene has no garage, skipped at POI {}", Point().ID());
        // A scene without a garage counts as a finished visit, and the chain goes on.
        return true;
    }
    const Answer<bool> isClosed = Ask<bool>();
    garage->GarageClosed.Subscribe(this, [this, isClosed] {
        // Unsubscribing comes before the answer, because the answer lets the waiting routine go
        // on, and a garage visit opened from there would lose its new subscription.
        StopWaitingForGarage();
        isClosed(true);
    });
    panel->OpenGarage();
    garage->RespawnPoint = Point().SpawnPoint();
    garage->DroppedCargoZone = Point().DroppedCargoZone();
    m_WaitingForGarageClose = true;
    return isClosed;
}

void POIStateHandler::StopWaitingForGarage() {
    m_WaitingForGarageClose = false;
    if (const Ref<GarageManager> garage = GarageManager::Instance())
        garage->GarageClosed.UnsubscribeAllOf(this);
}

// Registers the mission's cargo, opens the packing view and answers true when it closes with the
// cargo packed, false when it is cancelled. A missing view also answers false, and TakeMissionStep
// then stops before passing the step.
Answer<bool> POIStateHandler::Pack(const MissionContext& mission) {
    const Ref<PackingViewManager> packing = PackingViewManager::ActiveInstance();
    if (!packing) {
        Log::Error("[POI] The scene has no packing view, so POI {} can't give its cargo", Point().ID());
        return false;
    }
    packing->RegisterPackagesToPackingView(mission.Step().CargoToGive, mission.Config()->MissionId, true);
    packing->MissionCargoSessionId = mission.Config()->MissionId;
    packing->DroppedCargoZone = Point().DroppedCargoZone();
    const Answer<bool> isPacked = Ask<bool>();
    // Both events are cleared first, so handlers from an earlier packing do not answer again for a
    // chain that is over.
    packing->OnPackingClosing.Clear();
    packing->OnPackingClosing.Subscribe(isPacked.With(true));
    packing->OnPackingCancelled.Clear();
    packing->OnPackingCancelled.Subscribe(isPacked.With(false));
    packing->ShowPackingView(false);
    return isPacked;
}

Answer<bool> POIStateHandler::ShowFind(const CollectibleConfig& collectible) {
    const Answer<bool> isClosed = Ask<bool>();
    PopupManager::ShowConfirm("INFO_POPUP_COLLECTIBLE", isClosed.With(true), "POPUP_OK", collectible.JournalImage);
    return isClosed;
}

Answer<bool> POIStateHandler::ShowSummary(Ref<MissionConfig> mission) {
    const auto journal = UIJournalPanelView::Find();
    if (!journal)
        return true;
    const Answer<bool> isAccepted = Ask<bool>();
    journal->ShowMissionDetails(mission, isAccepted.With(true), isAccepted.With(false));
    return isAccepted;
}

// The answer comes once the popups are through. An empty list announces nothing but still waits
// for popups that are already open.
Answer<bool> POIStateHandler::TellOf(const std::vector<std::string>& parts) {
    for (const std::string& part : parts)
        GeneralMediator::UpdateCarPartUnlocked(part);
    const Answer<bool> isRead = Ask<bool>();
    PopupManager::RunAfterPopups(isRead.With(true));
    return isRead;
}

Answer<bool> POIStateHandler::Exchange() {
    const Ref<PlayerSetup> loadout = PlayerCar::ActiveSetup();
    if (!loadout)
        return false;
    const Answer<bool> hasExchanged = Ask<bool>();
    PopupManager::ShowExchange("EXCHANGE_POPUP", loadout, hasExchanged);
    return hasExchanged;
}

} // namespace game
