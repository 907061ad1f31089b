/*
 * Shows and hides a left page together with its Open and Close hooks, and hands requests and news
 * on to its right page, if it has one.
 */
#include "game/screens/journal/UIJournalViewBase.h"

namespace game {

DESCRIBE(UIJournalViewBase) {
    BASE(Component);
    FIELD(m_AssignedExtendedView);
    OPERATION(IsVisible);
}

void UIJournalViewBase::RecordIsExtendedViewVisible(bool isVisible) {
    if (m_AssignedExtendedView)
        m_AssignedExtendedView->RecordIsExtendedViewVisible(isVisible);
}

void UIJournalViewBase::SetVisible(bool isVisible) {
    m_IsVisible = isVisible;
    // Close runs while the object is still active, and Open only once it is active again.
    if (!isVisible)
        Close();
    GetObject().SetActive(isVisible);
    if (isVisible)
        Open();
}

void UIJournalViewBase::SetExtendedViewVisible(bool isVisible) {
    if (!IsExtendedViewEnabled() || !m_AssignedExtendedView)
        return;
    if (isVisible)
        m_AssignedExtendedView->Show();
    else
        m_AssignedExtendedView->Hide();
}

} // namespace game
