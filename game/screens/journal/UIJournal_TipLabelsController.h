// The hints at the foot of the journal: which buttons do what in the open view. Fingers need none.
#pragma once

#include "game/screens/journal/UIJournalViewType.h"

namespace game {

class UIJournal_TipLabelsController final : public Component {
    DESCRIBED(UIJournal_TipLabelsController)

    void SetVisible(bool isVisible);
    void RefreshVisibility();
    void HideAll() { ShowOnly({}); }
    void ShowSettingsTips() { ShowOnly({m_NavigateUpDown, m_Select, m_Close}); }
    void UpdateView(UIJournalViewType viewType);

private:
    void ShowOnly(std::initializer_list<Ref<Object>> hints);

    Ref<Object> m_SwitchTab, m_NavigateUpDown, m_Navigate, m_Select, m_Close;

    bool m_RequestedVisible = false;
};

} // namespace game
