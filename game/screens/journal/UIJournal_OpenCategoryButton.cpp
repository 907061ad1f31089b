/*
 * Opens its category through the journal panel when clicked, and wears one of two looks according
 * to the number that UIJournal_Tabs hands it. With any number but its own it looks closed.
 */
#include "game/screens/journal/UIJournal_OpenCategoryButton.h"

#include "game/screens/journal/UIJournalPanelView.h"

namespace game {

DESCRIBE(UIJournal_OpenCategoryButton) {
    BASE(Component);
    FIELD(m_SelectedCategory);
    FIELD(m_OpenLook);
    FIELD(m_ClosedLook);
    OPERATION(ExecuteAction);
}

void UIJournal_OpenCategoryButton::ExecuteAction() {
    UIJournalPanelView::Find()->ShowView(m_SelectedCategory);
}

void UIJournal_OpenCategoryButton::ShowOpenCategory(int category) {
    m_OpenLook->SetActive(category == m_SelectedCategory);
    m_ClosedLook->SetActive(category != m_SelectedCategory);
}

} // namespace game
