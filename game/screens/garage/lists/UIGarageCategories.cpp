/*
 * Keeps one category selected and its button highlighted. OnCreate maps each category to its
 * button; from then on clicks and steps both arrive at SelectElement, which moves the highlight,
 * updates the index, raises the events and snaps unless told not to.
 */
#include "game/screens/garage/lists/UIGarageCategories.h"

#include "engine/canvas/Rectangle.h"
#include "game/screens/garage/lists/UIGarageCategoryButton.h"

namespace game {

DESCRIBE(UIGarageCategories) {
    BASE(UIInfinityScroll);
    FIELD(CategoryChanged);
    FIELD(CategoryIdChanged);
    FIELD(TotalCategoriesCountChanged);
    OPERATION(CurrentCategory);
    OPERATION(SelectNextCategory);
    OPERATION(SelectPreviousCategory);
}

void UIGarageCategories::OnCreate() {
    TotalCategoriesCountChanged.Raise(k_Count);
    UIInfinityScroll::OnCreate();
    for (const Ref<UIScrollButton>& element : m_Buttons) {
        Adopt(*element);
        const Ref<UIGarageCategoryButton> button = element.As<UIGarageCategoryButton>();
        if (!button)
            continue;
        // try_emplace keeps the first button of a category. A duplicate is not subscribed to, so
        // clicking it selects nothing.
        if (m_CategoryButtonLookup.try_emplace(button->CategoryType(), button).second)
            button->CategorySelected.Subscribe(this, &UIGarageCategories::SelectCategory);
        else
            Log::Warning("Category button already exists!: {}", button->CategoryType());
    }
}

float UIGarageCategories::MidScrollPos() const {
    return m_ScrollContent->anchoredPosition.y + k_HalfScreenHeight;
}

void UIGarageCategories::SelectElement(int id, bool skipSnap, bool firstOpen) {
    // None means that nothing has been selected yet, so there is no highlight to clear.
    if (m_CurrentCategory != CarPartType::None)
        m_CategoryButtonLookup.at(m_CurrentCategory)->SetSelected(false);
    m_CurrentCategory = CarPartType(id);
    RefreshCurrentCategoryIndex();
    // The lookup throws if the category has no button. SelectNextCategory and
    // SelectPreviousCategory can reach every id from 0 to k_Count - 1, so each needs one.
    m_CategoryButtonLookup.at(m_CurrentCategory)->SetSelected(true);
    CategoryChanged.Raise(m_CurrentCategory);
    CategoryIdChanged.Raise(id);
    TotalCategoriesCountChanged.Raise(k_Count);
    if (!skipSnap)
        SnapToCurrentButton(false);
}

// If no button matches, the index keeps its former value; if several do, the last one wins.
void UIGarageCategories::RefreshCurrentCategoryIndex() {
    for (int index = 0; index < ElementsCount(); ++index)
        if (const auto button = m_Buttons[index].As<UIGarageCategoryButton>();
            button && button->CategoryType() == m_CurrentCategory)
            m_CurrentElementIndex = index;
}

} // namespace game
