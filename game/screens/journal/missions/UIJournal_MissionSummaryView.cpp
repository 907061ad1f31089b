/*
 * Lists the missions with the completed one in front, and lets the player accept its result or
 * play it again. Init with isCompletedMission set must come before Open for that mission to lead
 * the list. Open then selects row 0, which comes back to Init through ShowMission. Accepting and
 * replaying both end in HideExtendedView, each with its own callback.
 */
#include "game/screens/journal/missions/UIJournal_MissionSummaryView.h"

#include "game/input/InputController.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/screens/journal/UIJournalPanelView.h"
#include "game/screens/journal/missions/UIJournal_Extended_MissionSummary.h"
#include "game/screens/journal/missions/UIJournal_Extended_SelectionButton.h"
#include "game/screens/journal/missions/UIJournal_MissionRow.h"
#include "game/ui/popups/PopupManager.h"

namespace game {

DESCRIBE(UIJournal_MissionSummaryView) {
    BASE(UIJournal_DecisionView);
    FIELD(m_ConfirmButton);
    FIELD(m_RestartButton);
    OPERATION(OnCloseView);
}

void UIJournal_MissionSummaryView::RegisterInput() {
    auto& menu = InputController::MenuInput();
    m_Input.Add(menu.SelectNorth, this, &UIJournal_MissionSummaryView::SelectPrevious);
    m_Input.Add(menu.SelectSouth, this, &UIJournal_MissionSummaryView::SelectNext);
    m_Input.Add(menu.Accept, this, &UIJournal_MissionSummaryView::ConfirmAction);
    m_Input.Add(menu.BackToGame, this, &UIJournal_MissionSummaryView::OnCloseView);
    m_Input.Add(menu.SpecialAction, this, &UIJournal_MissionSummaryView::OnRestartMission);
}

void UIJournal_MissionSummaryView::GenerateContent() {
    // As the first row of the first section the completed mission gets number 0, the one that Open
    // selects.
    AddRowsInJournalOrder(m_CompletedMissionConfig
                              ? ContentManager::ProgressionLogic()->GetMission(m_CompletedMissionConfig->MissionId)
                              : nullptr);
    m_ConfirmButton->Init(this);
    m_RestartButton->Init(this);
}

void UIJournal_MissionSummaryView::ShowMission(const UIJournal_MissionRow& row) {
    // The callbacks are copied into Init's parameters and moved back, so they outlast each change
    // of row. The false keeps the completed mission as it is.
    Init(row.Config(), m_OnResultAccepted, m_OnMissionReplayed, false);
}

void UIJournal_MissionSummaryView::Init(Ref<MissionConfig> missionConfig, Delegate<void()> onResultAccepted,
                                        Delegate<void()> onMissionReplayed, bool isCompletedMission) {
    m_OnResultAccepted = std::move(onResultAccepted);
    m_OnMissionReplayed = std::move(onMissionReplayed);
    if (isCompletedMission)
        m_CompletedMissionConfig = missionConfig;
    // Compared, not taken from the flag, so that returning to the completed mission's row brings
    // its buttons back.
    m_IsCompletedMissionSelected = m_CompletedMissionConfig == missionConfig;
    m_AssignedExtendedView.As<UIJournal_Extended_MissionSummary>()->Init(missionConfig, m_IsCompletedMissionSelected);
}

void UIJournal_MissionSummaryView::ConfirmAction() {
    ExecuteFunctionalButton(*m_ConfirmButton);
}

void UIJournal_MissionSummaryView::OnRestartMission() {
    ExecuteFunctionalButton(*m_RestartButton);
}

// Unlike the confirm button, this works under any mission's sheet.
void UIJournal_MissionSummaryView::OnCloseView() {
    UIJournalPanelView::Find()->HideExtendedView(m_OnResultAccepted);
}

void UIJournal_MissionSummaryView::ExecuteFunctionalButton(UIJournal_Extended_SelectionButton& button) {
    // Accept and restart concern the completed mission only, and do nothing under another's sheet.
    if (!m_IsCompletedMissionSelected)
        return;
    m_ConfirmButton->SetSelected(m_ConfirmButton == &button);
    m_RestartButton->SetSelected(m_RestartButton == &button);
    if (m_ConfirmButton == &button)
        return OnCloseView();
    // The callback holds copies, so it doesn't depend on what this view's fields hold by the time
    // it runs.
    UIJournalPanelView::Find()->HideExtendedView(
        [onReplayed = m_OnMissionReplayed, mission = m_CompletedMissionConfig] {
            // With no handler for the replay there is no teleport either.
            if (!onReplayed)
                return;
            onReplayed();
            // After the messages that this has called up, which would go with the scene.
            PopupManager::RunAfterPopups([mission] { ProgressionLogic::TeleportToFirstStep(*mission); });
        });
}

} // namespace game
