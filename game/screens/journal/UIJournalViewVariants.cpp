/*
 * Switches between the journal's left pages, and lets the right page follow in a separate step.
 * SetActive changes the current type, tells the owner and shows one view while hiding the others.
 * AdjustExtendedView later compares that type with the one whose right page was last shown, and
 * swaps the right pages if they differ. HideAllExtendedViews forgets the last type, so the next
 * adjustment shows a right page even for the same view.
 */
#include "game/screens/journal/UIJournalViewVariants.h"

#include "engine/scene/Validation.h"
#include "game/screens/journal/UIJournalPanelView.h"
#include "game/screens/journal/UIJournal_ExtendedViewController.h"

namespace game {

DESCRIBE(UIJournalViewVariants) {
    BASE(Component);
    FIELD(m_ExtendedViewController);
    FIELD(m_Views);
    FIELD(m_Owner);
}

// Places in the list double as enum numbers: Missions is 1 and must stand at index 1, because the
// tabs ask IsCategory about a view type cast to int.
void UIJournalViewVariants::Validate(Validation& validation) {
    for (int position = 0; position < Count(); ++position)
        if (IsCategory(position) && int(m_Views[position]->ViewType()) != position)
            validation.Error("the category {} must be view number {}, not {}", m_Views[position]->ViewType(),
                             int(m_Views[position]->ViewType()), position);
}

bool UIJournalViewVariants::IsCategory(int position) const {
    return position >= 0 && position < Count() && !m_Views[position]->IsAdditionalView();
}

Ref<UIJournalViewBase> UIJournalViewVariants::GetViewByType(UIJournalViewType viewType) const {
    const auto found = std::ranges::find(m_Views, viewType, &UIJournalViewBase::ViewType);
    return found == m_Views.end() ? nullptr : *found;
}

void UIJournalViewVariants::SetActive(UIJournalViewType viewType) {
    m_CurrentVisibleViewType = viewType;
    m_Owner->UpdateView(CurrentView());
    for (const Ref<UIJournalViewBase> view : m_Views)
        view->SetVisible(view->ViewType() == viewType);
}

void UIJournalViewVariants::AdjustExtendedView() {
    if (m_CurrentVisibleViewType != m_LastVisibleViewType)
        ShowExtendedViewAnew();
}

void UIJournalViewVariants::ShowExtendedViewAnew() {
    // When both types are the same, this hides the right page and the lines below show it again.
    if (const Ref<UIJournalViewBase> last = GetViewByType(m_LastVisibleViewType))
        last->SetExtendedViewVisible(false);
    m_LastVisibleViewType = m_CurrentVisibleViewType;
    if (CurrentView())
        CurrentView()->SetExtendedViewVisible(true);
}

void UIJournalViewVariants::HideAllExtendedViews() {
    m_ExtendedViewController->HideAllViews();
    m_LastVisibleViewType = UIJournalViewType::NotDefined;
}

void UIJournalViewVariants::RecordIsExtendedViewVisible(bool isVisible) {
    // After SetActive the current type already names the next view, so a departure is reported to
    // the view whose right page was last shown.
    if (const auto view = GetViewByType(isVisible ? m_CurrentVisibleViewType : m_LastVisibleViewType))
        view->RecordIsExtendedViewVisible(isVisible);
}

} // namespace game
