/*
 * Passes each click on to the journal panel, which decides whether it counts.
 */
#include "game/screens/journal/UIJournal_CheatPin.h"

#include "game/screens/journal/UIJournalPanelView.h"

namespace game {

DESCRIBE(UIJournal_CheatPin) {
    BASE(Component);
}

void UIJournal_CheatPin::OnPointerClick(const PointerEvent&) {
    UIJournalPanelView::Find()->RegisterCheatTap();
}

} // namespace game
