/*
 * Offers the button's click as an operation and treats it like the pause key; without a journal it
 * does nothing.
 */
#include "game/screens/journal/UIJournalIcon.h"

#include "game/screens/journal/UIJournalPanelView.h"

namespace game {

DESCRIBE(UIJournalIcon) {
    BASE(Component);
    OPERATION(OnJournalIconClicked);
}

void UIJournalIcon::OnJournalIconClicked() {
    if (const auto journal = UIJournalPanelView::Find())
        journal->OnPausePerformed();
}

} // namespace game
