#include "game/screens/journal/UIJournalIcon.h"

#include "game/screens/journal/UIJournalPanelView.h"
#include "game/ui/UIManager.h"

namespace game {

DESCRIBE(UIJournalIcon) {
    BASE(Component);
    OPERATION(OnJournalIconClicked);
}

void UIJournalIcon::OnJournalIconClicked() {
    if (const auto journal = UIManager::GetMenuView<UIJournalPanelView>(UIViewType::Journal))
        journal->OnPausePerformed();
}

} // namespace game
