/*
 * Shows and hides the settings' right panel together with the page, by switching the panel's own
 * object after the base class has done its part.
 */
#include "game/screens/journal/system/UIJournal_Extended_System.h"

#include "engine/canvas/Rectangle.h"

namespace game {

DESCRIBE(UIJournal_Extended_System) {
    BASE(UIJournalExtendedViewBase);
    FIELD(m_SettingsRightPanel);
}

void UIJournal_Extended_System::Show() {
    UIJournalExtendedViewBase::Show();
    m_SettingsRightPanel->GetObject().SetActive(true);
}

void UIJournal_Extended_System::Hide() {
    UIJournalExtendedViewBase::Hide();
    m_SettingsRightPanel->GetObject().SetActive(false);
}

} // namespace game
