/*
 * Hides the right pages in its list one and all, so the caller need not know which is open.
 */
#include "game/screens/journal/UIJournal_ExtendedViewController.h"

namespace game {

DESCRIBE(UIJournal_ExtendedViewController) {
    BASE(Component);
    FIELD(m_ExtendedViews);
}

void UIJournal_ExtendedViewController::HideAllViews() {
    for (const Ref<UIJournalExtendedViewBase> view : m_ExtendedViews)
        view->Hide();
}

} // namespace game
