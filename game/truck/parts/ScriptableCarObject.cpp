/*
 * Describes the fields shared by all truck parts, and works out from the category and the shop
 * flag which of them concern an author.
 */
#include "game/truck/parts/ScriptableCarObject.h"

#include "engine/canvas/Sprite.h"

namespace game {

DESCRIBE(ScriptableCarObject) {
    BASE(Asset);
    FIELD(m_Category);
    FIELD(m_IsAvailableInShop);
    FIELD(m_IsHiddenInDemo);
    FIELD(m_Price);
    FIELD(m_ScrapPrice);
    FIELD(m_IsUnlockedByDefault);
    FIELD(m_IsStartingPart);
    FIELD(m_CarPartStatus);
    FIELD(m_VisualName);
    FIELD(m_Quality);
    FIELD(m_Icon);
    FIELD(m_IconPreview);
    FIELD(m_IconOutline);
    FIELD(m_IconForUI);
    FIELD(m_IconForUIPreview);
    FIELD(m_Asset);
    FIELD(m_AssetPreview);
}

bool ScriptableCarObject::ShowQualityParameter() const {
    // ShowBaseCarSetting goes by the order of CarPartType, so moving a category across BodyColor
    // changes this answer too.
    return (ShowBaseCarSetting() || m_Category == CarPartType::CargoSpace) && m_IsAvailableInShop;
}

// A subclass may widen this: SkillSetting answers true for every category.
bool ScriptableCarObject::ShowAsset() const {
    using enum CarPartType;
    return std::ranges::count(std::array{Engine, Suspension, Brakes, CargoSpace, Skills, None}, m_Category) > 0;
}

} // namespace game
