/*
 * Hands the return to the main menu to the journal panel at once, with no question of its own from
 * this button.
 */
#include "game/screens/journal/system/UIJournal_System_ButtonQuitToMenu.h"

#include "game/screens/journal/UIJournalPanelView.h"

namespace game {

DESCRIBE(UIJournal_System_ButtonQuitToMenu) {
    BASE(UIJournal_System_ViewButton);
}

void UIJournal_System_ButtonQuitToMenu::ExecuteMethod() {
    UIJournalPanelView::Find()->BackToMainMenu();
}

} // namespace game
