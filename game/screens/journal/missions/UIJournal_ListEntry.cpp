/*
 * Hands an entry's focus and its selection to the UIJournal_RowLook beside it as two separate
 * settings, neither of which resets the other.
 */
#include "game/screens/journal/missions/UIJournal_ListEntry.h"

#include "game/screens/journal/UIJournal_RowLook.h"

namespace game {

DESCRIBE(UIJournal_ListEntry) {
    BASE(Component);
}

void UIJournal_ListEntry::SetFocus(bool isFocused) {
    Get<UIJournal_RowLook>()->SetFocus(isFocused);
}

void UIJournal_ListEntry::SetSelected(bool isSelected) {
    using enum UIJournal_RowLook::State;
    Get<UIJournal_RowLook>()->Show(isSelected ? Selected : Default);
}

} // namespace game
