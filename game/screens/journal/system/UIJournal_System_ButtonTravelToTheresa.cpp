/*
 * Offers a journey that depends on an earlier meeting, which is worked out from mission progress
 * on each query and not stored. The journey is confirmed first, and the journal panel receives the
 * giving up of the mission as a callback.
 */
#include "game/screens/journal/system/UIJournal_System_ButtonTravelToTheresa.h"

#include "game/cargo/GeneralCargoController.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/screens/journal/UIJournalPanelView.h"

namespace game {

DESCRIBE(UIJournal_System_ButtonTravelToTheresa) {
    BASE(UIJournal_System_ViewButton);
}

namespace {
constexpr const char* TravelLabel = "MENU_TELEPORT";
}

bool UIJournal_System_ButtonTravelToTheresa::HasMetTheresa() {
    for (const Ref<MissionKeeper> keeper : ContentManager::ProgressionLogic()->GetAllRevealedMissions())
        for (int index = 0; index < keeper->Config()->StepCount(); ++index) {
            const MissionStep& step = keeper->Config()->Steps[index];
            // A dialogue step at that place counts once it is done. A mission completed before
            // counts as a whole, whatever its steps say now.
            if (step.Dialogue && step.POI == UIJournalPanelView::TheresaPoiId &&
                (keeper->WasEverCompleted() || keeper->IsStepComplete(index)))
                return true;
        }
    return false;
}

void UIJournal_System_ButtonTravelToTheresa::ExecuteMethod() {
    const auto giveUpMission = [] {
        // The mission is looked up when the callback runs, not when the question is asked; with
        // none active, nothing happens here.
        if (const Ref<MissionKeeper> mission = ActiveMission()) {
            GeneralCargoController::TryUnpackSelectedPackages(mission->Config()->MissionId);
            ContentManager::ProgressionLogic()->AbortMission(mission->Config());
        }
    };
    Confirm(IsMissionOrRunActive() ? "MENU_TELEPORT_POPUP_MISSION" : "MENU_TELEPORT_POPUP", TravelLabel,
            [giveUpMission] { UIJournalPanelView::Find()->TeleportToTheresa(giveUpMission); });
}

} // namespace game
