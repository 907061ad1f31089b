/*
 * Shows a pop-up button as selected or not by fading between two backgrounds and tinting the label
 * and the optional input icon. A click raises ButtonClicked with the number from Option, which the
 * derived kinds take from their own fields instead of m_SelectedOption.
 */
#include "game/screens/garage/popups/UIBasePopupButton.h"

#include "engine/animation/Tween.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/canvas/Text.h"
#include "game/localisation/LocalText.h"

namespace game {

DESCRIBE(UIBasePopupButton) {
    BASE(Component);
    FIELD(m_TextLabel);
    FIELD(m_BackgroundImage);
    FIELD(m_SelectedBackgroundImage);
    FIELD(m_InputIconSelectedImage);
    FIELD(m_SelectedColor);
    FIELD(m_DefaultColor);
    FIELD(m_SelectedOption);
    OPERATION(OnButtonClicked);
}

DESCRIBE(UISkillSlotButton) {
    BASE(UIBasePopupButton);
    FIELD(m_SkillSlot);
    // When set, it overrides m_SkillSlot and the button reports k_Uninstall.
    FIELD(m_IsUninstallButton);
}

DESCRIBE(UIBuyCarPartButton) {
    BASE(UIBasePopupButton);
    // Its numeric value is what the pop-up receives, so the order of the enum has to match the
    // order of the buttons.
    FIELD(m_TargetAction);
}

void UIBasePopupButton::Init(std::string_view labelTextId) {
    if (!labelTextId.empty())
        LocalText::Of(labelTextId).ShowIn(*m_TextLabel);
}

void UIBasePopupButton::SetSelected(bool isSelected) {
    constexpr float k_Seconds = 0.2f;
    const Color color = isSelected ? m_SelectedColor : m_DefaultColor;
    if (m_Tween)
        m_Tween->Kill();
    // One tween holds all the fades, each starting at 0, so they run together and a quick change
    // of selection can kill them at once.
    m_Tween = Tween::Start(*this, TweenClock::Unscaled);
    m_Tween->At(0).To(m_BackgroundImage->alpha, isSelected ? 0 : 1, k_Seconds);
    m_Tween->At(0).To(m_SelectedBackgroundImage->alpha, isSelected ? 1 : 0, k_Seconds);
    m_Tween->At(0).To(m_TextLabel->color, color, k_Seconds);
    if (m_InputIconSelectedImage)
        m_Tween->At(0).To(m_InputIconSelectedImage->color, color, k_Seconds);
}

} // namespace game
