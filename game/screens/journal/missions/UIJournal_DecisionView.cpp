/*
 * Rebuilds the list on each opening and keeps one row selected, whose mission the subclass shows
 * through ShowMission; clicks and steps both end in SetSelectedButtonId.
 */
#include "game/screens/journal/missions/UIJournal_DecisionView.h"

#include "game/screens/journal/missions/UIJournal_Commissions_MissionButton.h"

namespace game {

DESCRIBE(UIJournal_DecisionView) {
    BASE(UIJournal_MissionListView);
    STATE(m_SelectedButtonId);
}

void UIJournal_DecisionView::Open() {
    // Without this the rows and input handlers of the last opening would still be there beside the
    // new ones.
    Close();
    RegisterInput();
    GenerateContent();
    JumpToTop();
    SetSelectedButtonId(0);
}

void UIJournal_DecisionView::SelectMissionButton(UIJournal_Commissions_MissionButton& row) {
    SetSelectedButtonId(GetButtonId(row).value_or(0));
}

void UIJournal_DecisionView::FocusMissionButton(UIJournal_Commissions_MissionButton& row) {
    if (const Ref<UIJournal_MissionRow> last = GetButton(m_FocusedButtonId))
        last->SetFocus(false);
    m_FocusedButtonId = GetButtonId(row).value_or(0);
    row.SetFocus(true);
}

void UIJournal_DecisionView::Step(int direction) {
    // Adding count keeps a step back from going negative: with 4 rows, (0 - 1 + 4) % 4 is 3.
    if (const int count = RowCount(); count > 1)
        SetSelectedButtonId((m_SelectedButtonId + direction + count) % count);
}

void UIJournal_DecisionView::SetSelectedButtonId(int id) {
    if (const Ref<UIJournal_MissionRow> last = GetButton(m_SelectedButtonId))
        last->SetSelected(false);
    m_SelectedButtonId = id;
    if (const Ref<UIJournal_MissionRow> row = GetButton(id)) {
        ShowMission(*row);
        row->SetSelected(true);
    }
}

} // namespace game
