/*
 * Asks through the base class's Confirm and, once the player agrees, has the journal panel restart
 * the game; declining leaves the button usable again.
 */
#include "game/screens/journal/system/UIJournal_System_ButtonReloadCheckpoint.h"

#include "game/screens/journal/UIJournalPanelView.h"

namespace game {

DESCRIBE(UIJournal_System_ButtonReloadCheckpoint) {
    BASE(UIJournal_System_ViewButton);
}

void UIJournal_System_ButtonReloadCheckpoint::ExecuteMethod() {
    Confirm("MENU_POPUP_RELOAD_CHECKPOINT", "KILL_POPUP_LOAD_CHECKPOINT",
            [] { UIJournalPanelView::Find()->RestartGame(); });
}

} // namespace game
