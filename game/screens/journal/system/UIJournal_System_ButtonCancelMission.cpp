/*
 * Turns one button into either "give up" or "restart", depending on whether the active mission
 * binds. OnFrame keeps icon and label in line with that, and ExecuteMethod tests the same
 * condition.
 */
#include "game/screens/journal/system/UIJournal_System_ButtonCancelMission.h"

#include "engine/canvas/Image.h"
#include "game/localisation/TranslatedText.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/screens/journal/UIJournalPanelView.h"

namespace game {

DESCRIBE(UIJournal_System_ButtonCancelMission) {
    BASE(UIJournal_System_ViewButton);
    FIELD(m_Icon);
    FIELD(m_RestartIcon);
}

void UIJournal_System_ButtonCancelMission::OnFrame() {
    if (!m_TranslatedLabel) {
        m_TranslatedLabel = GetObject().FindInChildren<TranslatedText>(Search::IncludeInactive);
        // The original sprite has to be saved before the first swap below, or it would be lost.
        m_GiveUpIcon = m_Icon->sprite;
    }
    const bool restarts = IsActiveMissionBinding();
    m_Icon->sprite = restarts ? m_RestartIcon : m_GiveUpIcon;
    const char* key = restarts ? "UI_JOURNAL_GAME_RESTART" : "UI_JOURNAL_GAME_ABORT";
    if (m_TranslatedLabel->TextForGamepad != key)
        m_TranslatedLabel->UpdateKeys(key);
}

void UIJournal_System_ButtonCancelMission::ExecuteMethod() {
    if (IsActiveMissionBinding())
        return ConfirmRestart();
    Confirm("MENU_POPUP_CANCEL_MISSION", "MENU_POPUP_ABORT", [] {
        // Checked again, because the answer comes later than the question and the mission may have
        // ended meanwhile.
        if (IsMissionOrRunActive())
            UIJournalPanelView::Find()->BackToGame(
                [] { ContentManager::ProgressionLogic()->AbortActiveMissionAndReturn(); });
    });
}

} // namespace game
