// The carousel of the categories. Its buttons are authored in their order, so an element's index is its category.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/screens/garage/lists/UIInfinityScroll.h"
#include "game/truck/parts/CarPartType.h"

#include <map>

namespace game {

class UIGarageCategoryButton;

class UIGarageCategories final : public UIInfinityScroll {
    DESCRIBED(UIGarageCategories)

    static constexpr int k_Count = int(CarPartType::Skills) + 1;

    // Both borders are the usual ones: with less than a pitch between them the list would wrap to and fro for ever.
    UIGarageCategories() : UIInfinityScroll({}) {}

    CarPartType CurrentCategory() const { return m_CurrentCategory; }
    void SelectElement(int id, bool skipSnap, bool firstOpen) override;
    void SelectCategory(CarPartType carPartType, bool skipSnap) { SelectElement(int(carPartType), skipSnap, true); }
    void SelectNextCategory() { SelectElement((int(m_CurrentCategory) + 1) % k_Count, false, true); }
    void SelectPreviousCategory() { SelectElement((int(m_CurrentCategory) + k_Count - 1) % k_Count, false, true); }
    void RefreshCurrentCategoryIndex();

    WiredEvent<CarPartType> CategoryChanged;
    WiredEvent<int> CategoryIdChanged, TotalCategoriesCountChanged;

private:
    void OnCreate() override;
    float MidScrollPos() const override;

    CarPartType m_CurrentCategory = CarPartType::None;
    std::map<CarPartType, Ref<UIGarageCategoryButton>> m_CategoryButtonLookup;
};

} // namespace game
