// A category in the garage's upright carousel.
#pragma once

#include "game/screens/garage/lists/UIScrollButton.h"
#include "game/truck/parts/CarPartType.h"

namespace game {

class UIGarageCategoryButton final : public UIScrollButton {
    DESCRIBED(UIGarageCategoryButton)

    CarPartType CategoryType() const { return m_CategoryType; }

    Event<CarPartType, bool> CategorySelected; // and whether to skip the snap

private:
    void OnButtonClicked() override { CategorySelected.Raise(m_CategoryType, false); }

    CarPartType m_CategoryType = CarPartType::Engine;
};

} // namespace game
