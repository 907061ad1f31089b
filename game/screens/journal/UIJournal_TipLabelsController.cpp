/*
 * Chooses the button hints for the open view. Whether the panel shows at all is settled by
 * SetVisible and RefreshVisibility, and which hints are active in it by ShowOnly; neither changes
 * the other.
 */
#include "game/screens/journal/UIJournal_TipLabelsController.h"

#include "game/input/InputController.h"

namespace game {

DESCRIBE(UIJournal_TipLabelsController) {
    BASE(Component);
    FIELD(m_SwitchTab);
    FIELD(m_NavigateUpDown);
    FIELD(m_Navigate);
    FIELD(m_Select);
    FIELD(m_Close);
}

void UIJournal_TipLabelsController::SetVisible(bool isVisible) {
    m_RequestedVisible = isVisible;
    RefreshVisibility();
}

void UIJournal_TipLabelsController::RefreshVisibility() {
    // The request is remembered apart from the result, so a later refresh can bring the hints back
    // once touch is no longer in use.
    GetObject().SetActive(m_RequestedVisible && !InputController::UseTouchHints());
}

void UIJournal_TipLabelsController::UpdateView(UIJournalViewType viewType) {
    switch (viewType) {
    case UIJournalViewType::System:
        return ShowOnly({m_SwitchTab, m_NavigateUpDown, m_Select, m_Close});
    case UIJournalViewType::Missions:
    case UIJournalViewType::Collectibles:
        return ShowOnly({m_SwitchTab, m_NavigateUpDown, m_Close});
    case UIJournalViewType::Map:
        return ShowOnly({m_SwitchTab, m_Navigate, m_Close});
    default:
        return HideAll();
    }
}

void UIJournal_TipLabelsController::ShowOnly(std::initializer_list<Ref<Object>> hints) {
    // Goes through all five hints, so those of the previous view are switched off; an empty list
    // switches off every one.
    for (const Ref<Object> hint : {m_SwitchTab, m_NavigateUpDown, m_Navigate, m_Select, m_Close})
        hint->SetActive(std::ranges::count(hints, hint) > 0);
}

} // namespace game
