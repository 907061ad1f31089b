#include "game/screens/journal/system/UIJournal_System_ButtonCancelMission.h"

#include "game/localisation/TranslatedText.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/screens/journal/UIJournalPanelView.h"

namespace game {

DESCRIBE(UIJournal_System_ButtonCancelMission) {
    BASE(UIJournal_System_ViewButton);
}

void UIJournal_System_ButtonCancelMission::OnFrame() {
    if (!m_TranslatedLabel)
        m_TranslatedLabel = GetObject().FindInChildren<TranslatedText>(Search::IncludeInactive);
    const char* key = IsActiveMissionBinding() ? "UI_JOURNAL_GAME_RESTART" : "UI_JOURNAL_GAME_ABORT";
    if (m_TranslatedLabel->TextForGamepad != key)
        m_TranslatedLabel->UpdateKeys(key);
}

void UIJournal_System_ButtonCancelMission::ExecuteMethod() {
    if (IsActiveMissionBinding())
        return ConfirmRestart();
    Confirm("MENU_POPUP_CANCEL_MISSION", "MENU_POPUP_ABORT", [] {
        if (IsMissionOrRunActive())
            UIJournalPanelView::Find()->BackToGame(
                [] { ContentManager::ProgressionLogic()->AbortActiveMissionAndReturn(); });
    });
}

} // namespace game
