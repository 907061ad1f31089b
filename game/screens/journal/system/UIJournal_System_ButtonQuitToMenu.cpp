#include "game/screens/journal/system/UIJournal_System_ButtonQuitToMenu.h"

#include "game/screens/journal/UIJournalPanelView.h"

namespace game {

DESCRIBE(UIJournal_System_ButtonQuitToMenu) {
    BASE(UIJournal_System_ViewButton);
}

void UIJournal_System_ButtonQuitToMenu::ExecuteMethod() {
    ConfirmLoss("MENU_POPUP_QUIT", "UI_JOURNAL_GAME_QUIT", [] { UIJournalPanelView::Find()->BackToMainMenu(); });
}

} // namespace game
