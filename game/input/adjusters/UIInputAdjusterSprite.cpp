/*
 * Looks up the WorldSprite anew at each device change and gives it the sprite for that device, or
 * null for anything but mouse, keyboard and gamepad.
 */
#include "game/input/adjusters/UIInputAdjusterSprite.h"

#include "engine/canvas/WorldSprite.h"

namespace game {

DESCRIBE(UIInputAdjusterSprite) {
    BASE(UIInputAdjusterBase);
    FIELD(m_GamepadImage);
    FIELD(m_KeyboardImage);
    FIELD(m_MouseImage);
}

void UIInputAdjusterSprite::OnDetectedDeviceChanged(InputDeviceType device) {
    if (const Ref<WorldSprite> renderer = Get<WorldSprite>())
        renderer->sprite = SpriteFor(device);
}

Ref<Sprite> UIInputAdjusterSprite::SpriteFor(InputDeviceType device) const {
    switch (device) {
    case InputDeviceType::Mouse:
        // Only the mouse has a substitute; an unset keyboard or gamepad image yields null.
        return m_MouseImage ? m_MouseImage : m_KeyboardImage;
    case InputDeviceType::Keyboard:
        return m_KeyboardImage;
    case InputDeviceType::Gamepad:
        return m_GamepadImage;
    default:
        return nullptr;
    }
}

} // namespace game
