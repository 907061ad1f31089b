// A part in the garage's carousel: its picture, its name, its price, and where it is fitted.
#pragma once

#include "game/screens/garage/lists/UIScrollButton.h"

namespace engine {
class Image;
class Sprite;
class Text;
} // namespace engine

namespace game {

class CarPart;

class UICarPartButton final : public UIScrollButton {
    DESCRIBED(UICarPartButton)

    void Show(const CarPart& carPart);
    const CarPart& Part() const { return *m_CurrentCarPart; }

    void Refresh() override;
    void RefreshEquippedIcon();
    void SetSkillSlotIconStatus();

    Event<const std::string&> ButtonClicked;

private:
    void OnButtonClicked() override;
    void RefreshPrice();

    Ref<Text> m_PartName;
    Ref<Image> m_PartImage, m_OutlineImage;
    Ref<Object> m_SkillSlotIconsContainer;
    std::vector<Ref<Object>> m_SkillSlotImages; // in the order of the slots
    Ref<Object> m_EquippedIcon;
    Ref<Sprite> m_LockedPartIcon, m_LockedOutlineIcon;
    Ref<Object> m_PriceContainer, m_CoinIcon, m_ScrapIcon;
    Ref<Text> m_PriceText;

    const CarPart* m_CurrentCarPart = nullptr; // of the catalogue, which outlasts the scene
};

} // namespace game
