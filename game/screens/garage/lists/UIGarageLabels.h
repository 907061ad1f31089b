// The three kinds of text that the garage's carousels are wired to.
#pragma once

#include "game/truck/parts/CarPartType.h"

namespace engine {
class Text;
} // namespace engine

namespace game {

class UIGarageCategoryName final : public Component {
    DESCRIBED(UIGarageCategoryName)
    void UpdateCategoryName(CarPartType category);

    Ref<Text> m_CategoryName;
};

class UIGarageCounter final : public Component {
    DESCRIBED(UIGarageCounter)
    void UpdateCounter(int value);

    Ref<Text> m_TextValue;
    bool m_IncrementResultBy1 = false; // for an index
};

class UIGarageSelectedPart final : public Component {
    DESCRIBED(UIGarageSelectedPart)
    void UpdatePartName(const std::string& partName);

    Ref<Text> m_PartName;
};

} // namespace game
