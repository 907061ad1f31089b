// The journal's views, of which it shows one at a time. The right page follows only when told to.
#pragma once

#include "game/screens/journal/UIJournalViewBase.h"

namespace game {

class UIJournal_ExtendedViewController;
class UIJournalPanelView;

class UIJournalViewVariants final : public Component {
    DESCRIBED(UIJournalViewVariants)

    int Count() const { return int(m_Views.size()); }
    bool IsCategory(int position) const; // false for an additional view, and outside the list
    Ref<UIJournalViewBase> GetViewByType(UIJournalViewType viewType) const;
    UIJournalViewType CurrentViewType() const { return m_CurrentVisibleViewType; }
    Ref<UIJournalViewBase> CurrentView() const { return GetViewByType(m_CurrentVisibleViewType); }
    bool CurrentViewBlocksCategoryChange() const { return CurrentView() && CurrentView()->BlocksCategoryChange(); }

    void SetActive(UIJournalViewType viewType);
    void AdjustExtendedView();
    void ShowExtendedViewAnew(); // for a view that has only now got a right page
    void HideAllExtendedViews();
    void RecordIsExtendedViewVisible(bool isVisible);

private:
    void Validate(Validation& validation) override;

    Ref<UIJournal_ExtendedViewController> m_ExtendedViewController;
    std::vector<Ref<UIJournalViewBase>> m_Views; // each category at the place that is its number, then the others
    Ref<UIJournalPanelView> m_Owner;

    UIJournalViewType m_CurrentVisibleViewType = UIJournalViewType::NotDefined;
    UIJournalViewType m_LastVisibleViewType = UIJournalViewType::NotDefined; // whose right page was last shown
};

} // namespace game
