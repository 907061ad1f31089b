/*
 * Offers repacking only while there are packages on the truck, and hands its work to BackToGame as
 * a callback instead of doing it in place.
 */
#include "game/screens/journal/system/UIJournal_System_ButtonRepackCargo.h"

#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/packing/PackingViewManager.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/screens/journal/UIJournalPanelView.h"

namespace game {

DESCRIBE(UIJournal_System_ButtonRepackCargo) {
    BASE(UIJournal_System_ViewButton);
}

bool UIJournal_System_ButtonRepackCargo::ValidateIsAvailable() const {
    return !GeneralCargoController::GetPackagesOnTruck().empty();
}

void UIJournal_System_ButtonRepackCargo::ExecuteMethod() {
    UIJournalPanelView::Find()->BackToGame([] {
        // The handicap is reported as soon as packing is opened, whether or not the player then
        // moves anything.
        ContentManager::ProgressionLogic()->ReportMissionHandicap(MissionHandicapType::PerfectPackingFailed);
        PackingViewManager::ActiveInstance()->ShowPackingView(false);
    });
}

} // namespace game
