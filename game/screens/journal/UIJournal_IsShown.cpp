/*
 * Reports the right page's arrival and departure to the journal panel as true and false, and keeps
 * no state of its own.
 */
#include "game/screens/journal/UIJournal_IsShown.h"

#include "game/screens/journal/UIJournalPanelView.h"

namespace game {

DESCRIBE(UIJournal_IsShown) {
    BASE(Component);
    OPERATION(OnStateEnter);
    OPERATION(OnStateExit);
}

void UIJournal_IsShown::OnStateEnter() {
    UIJournalPanelView::Find()->RecordIsExtendedViewVisible(true);
}

void UIJournal_IsShown::OnStateExit() {
    UIJournalPanelView::Find()->RecordIsExtendedViewVisible(false);
}

} // namespace game
