/*
 * Switches a button between its touch size and the size it was authored with. Creation records the
 * rectangle's size and each label's maximum font size, inactive labels included, and every device
 * change writes either the touch values or these.
 */
#include "game/input/adjusters/UIInputAdjusterTouchButton.h"

#include "engine/canvas/Rectangle.h"

namespace game {

DESCRIBE(UIInputAdjusterTouchButton) {
    BASE(UIInputAdjusterBase);
    FIELD(m_TouchSizeDelta);
    FIELD(m_TouchFontSize);
    FIELD(m_TouchBackgrounds);
}

void UIInputAdjusterTouchButton::OnCreate() {
    UIInputAdjusterBase::OnCreate();
    if (const Ref<Rectangle> rectangle = Get<Rectangle>())
        m_AuthoredSizeDelta = rectangle->sizeDelta;
    // Only maxFontSize is recorded, and going back from touch writes it to fontSize as well.
    for (const Ref<Text>& text : GetObject().FindAllInChildren<Text>(Search::IncludeInactive))
        m_Labels.push_back({text, text->maxFontSize});
}

void UIInputAdjusterTouchButton::OnDetectedDeviceChanged(InputDeviceType) {
    const bool isTouch = DeviceDetection::UseTouchLayout();
    if (const Ref<Rectangle> rectangle = Get<Rectangle>())
        rectangle->sizeDelta = isTouch ? m_TouchSizeDelta : m_AuthoredSizeDelta;
    for (const auto& [text, authoredSize] : m_Labels)
        if (text)
            text->fontSize = text->maxFontSize = isTouch ? m_TouchFontSize : authoredSize;
    SetAllActive(m_TouchBackgrounds, isTouch);
}

} // namespace game
