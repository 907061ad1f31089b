/*
 * Picks a sprite for the detected device and decides whether the object shows at all. Touch hints
 * hide it before a sprite is chosen. As the base stays subscribed while disabled, a later change
 * to pad or keyboard can show it again.
 */
#include "game/input/adjusters/UIInputAdjusterImage.h"

namespace game {

DESCRIBE(UIInputAdjusterImage) {
    BASE(UIInputAdjusterBase);
    FIELD(m_GamepadImage);
    FIELD(m_GamepadPSImage);
    FIELD(m_GamepadSwitchImage);
    FIELD(m_HideForKeyboard);
    FIELD(m_KeyboardImage);
    FIELD(m_MouseImage);
}

void UIInputAdjusterImage::OnCreate() {
    UIInputAdjusterBase::OnCreate();
    m_ImageRef = Get<Image>();
}

void UIInputAdjusterImage::OnDetectedDeviceChanged(InputDeviceType device) {
    if (!m_ImageRef)
        return;
    if (DeviceDetection::UseTouchHints())
        return GetObject().SetActive(false);
    m_ImageRef->sprite = SpriteFor(device);
    const bool isAtKeyboard = device == InputDeviceType::Keyboard || device == InputDeviceType::Mouse;
    GetObject().SetActive(!(isAtKeyboard && m_HideForKeyboard));
}

Ref<Sprite> UIInputAdjusterImage::SpriteFor(InputDeviceType device) const {
    // Each choice needs its image to be set. A mouse without its own gets the keyboard's, and
    // failing that it goes on through the pad checks to m_GamepadImage.
    if (device == InputDeviceType::Mouse && m_MouseImage)
        return m_MouseImage;
    if ((device == InputDeviceType::Mouse || device == InputDeviceType::Keyboard) && m_KeyboardImage)
        return m_KeyboardImage;
    if (DeviceDetection::UseSwitchGlyphs() && m_GamepadSwitchImage)
        return m_GamepadSwitchImage;
    if (DeviceDetection::IsPlayStationGamepad() && m_GamepadPSImage)
        return m_GamepadPSImage;
    return m_GamepadImage;
}

} // namespace game
