// The row of tabs. It follows the journal's view, and gives way while no other category can be opened.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/screens/journal/UIJournalViewType.h"

namespace game {

class UIJournalViewVariants;

class UIJournal_Tabs final : public Component {
    DESCRIBED(UIJournal_Tabs)

private:
    void OnDisable() override { m_ShownType = UIJournalViewType::NotDefined; }
    void OnLateFrame() override;

    Ref<UIJournalViewVariants> m_Variants;
    Ref<Object> m_Row;
    Ref<Object> m_CloseButton;      // for mice and fingers
    WiredEvent<> m_CategoryChanged; // not when the journal opens

    UIJournalViewType m_ShownType = UIJournalViewType::NotDefined;
};

} // namespace game
