/*
 * Holds three small text updaters, each described as an operation that takes a value and writes it
 * into one text. They keep nothing between calls and do not depend on each other.
 */
#include "game/screens/garage/lists/UIGarageLabels.h"

#include "engine/canvas/Text.h"
#include "game/localisation/LocalText.h"
#include "game/truck/parts/CarPartsDatabase.h"

namespace game {

DESCRIBE(UIGarageCategoryName) {
    BASE(Component);
    FIELD(m_CategoryName);
    OPERATION(UpdateCategoryName);
}

DESCRIBE(UIGarageCounter) {
    BASE(Component);
    FIELD(m_TextValue);
    FIELD(m_IncrementResultBy1);
    OPERATION(UpdateCounter);
}

DESCRIBE(UIGarageSelectedPart) {
    BASE(Component);
    FIELD(m_PartName);
    OPERATION(UpdatePartName);
}

void UIGarageCategoryName::UpdateCategoryName(CarPartType category) {
    // Capitals are applied after the category is inserted, so the whole key is upper case.
    LocalText::Of(ToUpper(Format("UI_CATEGORY_{}", category))).ShowIn(*m_CategoryName);
}

void UIGarageCounter::UpdateCounter(int value) {
    // The flag adds 0 or 1: an index of 4 reads as 5 when it is set.
    m_TextValue->text = std::to_string(value + m_IncrementResultBy1);
}

void UIGarageSelectedPart::UpdatePartName(const std::string& partName) {
    const CarPart* part = CarPartsDatabase::GetCarPart(partName);
    LocalText::Of(part ? part->VisualName() : "").ShowIn(*m_PartName);
}

} // namespace game
