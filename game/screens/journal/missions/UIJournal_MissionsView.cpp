/*
 * Runs a list in which a fixed cargo entry stands before the mission rows, and keeps the right
 * page in step with it. Open binds the input, builds the rows and makes the first selection. After
 * that both stepping and pointer events end in SelectButton, which moves the highlight and fills
 * the page. Replay starts from the selected row, with a question first if something is already
 * under way.
 */
#include "game/screens/journal/missions/UIJournal_MissionsView.h"

#include "game/input/InputController.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/screens/journal/UIJournalPanelView.h"
#include "game/screens/journal/missions/UIJournal_Extended_Missions.h"
#include "game/screens/journal/missions/UIJournal_MissionRow.h"
#include "game/screens/journal/missions/UIJournal_Missions_CargoButton.h"
#include "game/ui/popups/PopupManager.h"

namespace game {

DESCRIBE(UIJournal_MissionsView) {
    BASE(UIJournal_MissionListView);
    FIELD(m_NoMissionsFound);
    FIELD(m_CargoButton);
    OPERATION(GetSelectedButtonId);
}

void UIJournal_MissionsView::Open() {
    Close();
    auto& menu = InputController::MenuInput();
    m_Input.Add(menu.SelectNorth, this, &UIJournal_MissionsView::OnNorthSelected);
    m_Input.Add(menu.SelectSouth, this, &UIJournal_MissionsView::OnSouthSelected);
    m_Input.Add(menu.SpecialAction, this, &UIJournal_MissionsView::OnReplayMission);
    Page().InitReplayButton(this);

    const Ref<MissionKeeper> active = ContentManager::ProgressionLogic()->ActiveMission();
    m_CargoButton->Init(this);
    AddRowsInJournalOrder(active);
    m_NoMissionsFound->SetActive(RowCount() == 0);
    // Id 1 is the first row, so with an active mission the selection starts there, and otherwise
    // on the cargo entry.
    SelectButton(GetSelectedButton(active ? 1 : 0));
    JumpToTop();
}

void UIJournal_MissionsView::Step(int direction) {
    // The extra one is the cargo entry, and adding count keeps the remainder from going negative.
    // With three rows, north from id 0 gives (0 - 1 + 4) % 4 = 3, the last row.
    if (const int count = RowCount() + 1; count > 1)
        SelectButton(GetSelectedButton((GetSelectedButtonId() + direction + count) % count));
}

void UIJournal_MissionsView::SelectButton(Ref<UIJournal_ListEntry> entry) {
    if (m_SelectedButton)
        m_SelectedButton->SetSelected(false);
    m_SelectedButton = entry;
    FocusButton(entry);
    entry->SetSelected(true);

    const Ref<MissionKeeper> active = ContentManager::ProgressionLogic()->ActiveMission();
    // The cargo entry is no mission row, so the cast yields null and the page is set up without a
    // mission.
    if (const auto row = entry.As<UIJournal_MissionRow>())
        Page().Init(row->Config(), active && active->Config() == row->Config());
    else
        Page().Init();
}

void UIJournal_MissionsView::FocusButton(Ref<UIJournal_ListEntry> entry) {
    if (m_FocusedButton)
        m_FocusedButton->SetFocus(false);
    m_FocusedButton = entry;
    entry->SetFocus(true);
}

void UIJournal_MissionsView::OnReplayMission() {
    // This check must come first: the cast to a mission row below has no null check of its own.
    if (!Page().IsReplayAvailable() || !UIJournalPanelView::Find()->TakesActions())
        return;
    const Ref<MissionConfig> mission = m_SelectedButton.As<UIJournal_MissionRow>()->Config();
    if (!ContentManager::ProgressionLogic()->HasActiveMissionOrFastTravelRun())
        return StartReplay(mission);
    PopupManager::ShowChoice(
        "MENU_POPUP_REPLAY_MISSION",
        {{"KILL_POPUP_RESTART_MISSION", PopupButtonSlot::Y}, {PopupLabels::Back, PopupButtonSlot::B}},
        [mission](int choice) {
            if (choice == 0)
                StartReplay(mission);
        });
}

void UIJournal_MissionsView::StartReplay(Ref<MissionConfig> mission) {
    // Both paths into a replay meet here, so the condition is also tested after the popup has been
    // answered.
    if (ContentManager::ProgressionLogic()->CanReplayCompletedMission(mission))
        UIJournalPanelView::Find()->BackToGame(
            [mission] { ContentManager::ProgressionLogic()->ReplayCompletedMission(mission); });
}

Ref<UIJournal_ListEntry> UIJournal_MissionsView::GetSelectedButton(int id) const {
    if (id == 0)
        return m_CargoButton;
    return GetButton(id - 1);
}

int UIJournal_MissionsView::GetSelectedButtonId() const {
    // The cargo entry is not among the rows, so it gives -1 + 1 = 0, while row 0 gives 1.
    return GetButtonId(*m_SelectedButton).value_or(-1) + 1;
}

UIJournal_Extended_Missions& UIJournal_MissionsView::Page() const {
    return *m_AssignedExtendedView.As<UIJournal_Extended_Missions>();
}

} // namespace game
