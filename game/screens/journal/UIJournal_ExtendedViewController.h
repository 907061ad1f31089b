// Knows every right page of the journal.
#pragma once

#include "game/screens/journal/UIJournalExtendedViewBase.h"

namespace game {

class UIJournal_ExtendedViewController final : public Component {
    DESCRIBED(UIJournal_ExtendedViewController)

    void HideAllViews();

private:
    std::vector<Ref<UIJournalExtendedViewBase>> m_ExtendedViews;
};

} // namespace game
