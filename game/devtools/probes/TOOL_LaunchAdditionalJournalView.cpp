/*
 * On the frame in which J goes down, looks up the journal panel and has it show the Commission
 * view. Without a panel the key does nothing.
 */
#include "game/devtools/probes/TOOL_LaunchAdditionalJournalView.h"

#include "engine/input/Input.h"
#include "game/screens/journal/UIJournalPanelView.h"

namespace game {

DESCRIBE(TOOL_LaunchAdditionalJournalView) {
    BASE(Component);
}

void TOOL_LaunchAdditionalJournalView::OnFrame() {
    if (Input::KeyWentDown("j") && UIJournalPanelView::Find())
        UIJournalPanelView::Find()->ShowAdditionalView(UIJournalViewType::Commission);
}

} // namespace game
