// What every truck part has: a price, a name and icons for the shop, and perhaps a model. Its asset name is its key.
#pragma once

#include "game/truck/parts/CarPartType.h"

namespace engine {
class Sprite;
}

namespace game {

class ScriptableCarObject : public Asset {
    DESCRIBED(ScriptableCarObject)

    CarPartType Category() const { return m_Category; }
    bool IsWheelsCategory() const { return m_Category == CarPartType::Wheels; }
    Ref<Object> GetAsset() const { return m_Asset; } // the template of its model
    float Quality() const { return m_Quality; }

    int Price() const { return m_Price; } // coins
    int ScrapPrice() const { return m_ScrapPrice; }
    bool IsFree() const { return m_Price <= 0 && m_ScrapPrice <= 0; }
    bool IsAvailableInShop() const { return m_IsAvailableInShop; }
    bool IsHiddenInDemo() const { return m_IsHiddenInDemo; }
    bool IsUnlockedByDefault() const { return m_IsUnlockedByDefault; }
    bool IsStartingPart() const { return m_IsStartingPart; }

    const std::string& VisualName() const { return m_VisualName; } // a translation key
    Ref<Sprite> Icon() const { return m_Icon; }
    Ref<Sprite> IconOutline() const { return m_IconOutline; }
    Ref<Sprite> IconForUI() const { return m_IconForUI ? m_IconForUI : m_Icon; }
    bool IsOutlineMissing() const { return m_Icon && !m_IconOutline; }

    // Which fields mean something to an author.
    bool ShowBaseCarSetting() const { return m_Category < CarPartType::BodyColor; }
    bool ShowQualityParameter() const;
    virtual bool ShowAsset() const;

private:
    CarPartType m_Category = CarPartType::Engine;
    bool m_IsAvailableInShop = true;
    bool m_IsHiddenInDemo = false;
    int m_Price = 0, m_ScrapPrice = 0;
    bool m_IsUnlockedByDefault = false;
    bool m_IsStartingPart = false;
    CarPartStatus m_CarPartStatus = CarPartStatus::Locked;
    std::string m_VisualName;
    float m_Quality = 0; // towards the truck's overall level
    Ref<Sprite> m_Icon, m_IconPreview, m_IconOutline, m_IconForUI, m_IconForUIPreview;
    Ref<Object> m_Asset, m_AssetPreview;
};

// The key of a part; empty for none.
inline std::string PartName(Ref<ScriptableCarObject> part) {
    return part ? part->Name() : std::string();
}

} // namespace game
