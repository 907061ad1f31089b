/*
 * Fills one carousel button from a catalogue part and the player's setup. Show must come first,
 * since the other methods reach the part through Part(), which dereferences the stored pointer.
 * Refresh redraws the name, picture, price and equipped icon, but the skill slot marks change only
 * through SetSkillSlotIconStatus.
 */
#include "game/screens/garage/lists/UICarPartButton.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/localisation/LocalText.h"
#include "game/screens/garage/GarageManager.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/parts/CarPart.h"

namespace game {

DESCRIBE(UICarPartButton) {
    BASE(UIScrollButton);
    FIELD(m_PartName);
    FIELD(m_PartImage);
    FIELD(m_OutlineImage);
    FIELD(m_SkillSlotIconsContainer);
    FIELD(m_SkillSlotImages);
    FIELD(m_EquippedIcon);
    FIELD(m_LockedPartIcon);
    FIELD(m_LockedOutlineIcon);
    FIELD(m_PriceContainer);
    FIELD(m_CoinIcon);
    FIELD(m_ScrapIcon);
    FIELD(m_PriceText);
}

void UICarPartButton::Show(const CarPart& carPart) {
    m_CurrentCarPart = &carPart;
    GetObject().SetName(carPart.Name());
    Refresh();
    SetSkillSlotIconStatus();
}

void UICarPartButton::Refresh() {
    const CarPart& part = Part();
    // A part that is bought but not unlocked keeps its own picture, though its name reads as
    // unavailable.
    const bool isKnown = part.IsBought() || part.IsUnlocked();
    LocalText::Of(part.IsUnlocked() ? part.VisualName() : "GARAGE_PART_UNAVAILABLE").ShowIn(*m_PartName);
    m_PartImage->sprite = isKnown ? part.Icon() : m_LockedPartIcon;
    if (m_OutlineImage)
        m_OutlineImage->sprite = isKnown ? part.IconOutline() : m_LockedOutlineIcon;
    const Ref<BodyColorSettings> paint = CarPart::SettingOf<BodyColorSettings>(&part);
    // Buttons are reused for other parts, so the tint has to go back to white when the part has no
    // paint.
    m_PartImage->color = paint ? paint->GaragePreviewColor() : k_White;
    RefreshPrice();
    RefreshEquippedIcon();
}

void UICarPartButton::RefreshPrice() {
    const CarPart& part = Part();
    m_PriceContainer->SetActive(part.IsUnlocked() && !part.IsBought());
    // The money price comes first and the scrap price is the fallback: 0 money and 20 scrap prints
    // 20. A negative scrap price prints as 0.
    m_PriceText->text = std::to_string(part.Price() > 0 ? part.Price() : std::max(part.ScrapPrice(), 0));
    m_CoinIcon->SetActive(part.Price() > 0);
    m_ScrapIcon->SetActive(part.ScrapPrice() > 0);
}

void UICarPartButton::RefreshEquippedIcon() {
    // Skills are left out here because their slot marks show where they are fitted.
    m_EquippedIcon->SetActive(Part().Category() != CarPartType::Skills &&
                              GarageManager::Instance()->PlayerSetup->ContainsPart(&Part()));
}

void UICarPartButton::SetSkillSlotIconStatus() {
    const CarSettingsSetup& fitted = GarageManager::Instance()->PlayerSetup->Configuration;
    // Finds the first slot that holds this skill. Its distance from the start is the index of the
    // mark to show; if no slot holds the skill, that distance is the number of slots, which lies
    // past the last slot's mark.
    const auto slot = std::ranges::find_if(
        k_SkillSlots, [&](SkillSlot it) { return PartName(fitted.GetSkill(it)) == Part().Name(); });
    m_SkillSlotIconsContainer->SetActive(slot != k_SkillSlots.end());
    for (int index = 0; const Ref<Object>& mark : m_SkillSlotImages)
        mark->SetActive(index++ == slot - k_SkillSlots.begin());
}

void UICarPartButton::OnButtonClicked() {
    ButtonClicked.Raise(Part().Name());
}

} // namespace game
