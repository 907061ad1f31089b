// Not built yet: the map. This keeps its place among the categories.
#pragma once

#include "game/screens/journal/UIJournalViewBase.h"

namespace game {

class UIJournal_BlankView final : public UIJournalViewBase {
    DESCRIBED(UIJournal_BlankView)

    UIJournalViewType ViewType() const override { return UIJournalViewType::Map; }
    bool IsAdditionalView() const override { return false; }
    void Open() override {}
    void Close() override {}
};

} // namespace game
