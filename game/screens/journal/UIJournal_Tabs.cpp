/*
 * Polls the journal's current view late in each frame. The row and the close button are set every
 * time, the tabs' looks only when the type has changed. Disabling forgets the type, so the next
 * opening refreshes the tabs without raising the event.
 */
#include "game/screens/journal/UIJournal_Tabs.h"

#include "game/input/InputController.h"
#include "game/screens/journal/UIJournalViewVariants.h"
#include "game/screens/journal/UIJournal_OpenCategoryButton.h"

namespace game {

DESCRIBE(UIJournal_Tabs) {
    BASE(Component);
    FIELD(m_Variants);
    FIELD(m_Row);
    FIELD(m_CloseButton);
    FIELD(m_CategoryChanged);
}

void UIJournal_Tabs::OnLateFrame() {
    const UIJournalViewType type = m_Variants->CurrentViewType();
    const bool isPointing = InputController::UseTouchHints() ||
                            InputController::LastDetectedDevice() == InputController::InputDeviceType::Mouse;
    // The type serves as a place in the list; NotDefined, being -1, is no category and hides the
    // row.
    m_Row->SetActive(m_Variants->IsCategory(int(type)) && !m_Variants->CurrentViewBlocksCategoryChange());
    m_CloseButton->SetActive(m_Row->IsActiveSelf() && isPointing);
    if (type == m_ShownType)
        return;
    for (const auto tab : GetObject().FindAllInChildren<UIJournal_OpenCategoryButton>(Search::IncludeInactive))
        tab->ShowOpenCategory(int(type));
    if (std::exchange(m_ShownType, type) != UIJournalViewType::NotDefined)
        m_CategoryChanged.Raise();
}

} // namespace game
