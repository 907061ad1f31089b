// Shows the glyph of a button for the player's device in the image of its object, and hides the object for touch.
#pragma once

#include "engine/canvas/Image.h"
#include "game/input/adjusters/UIInputAdjusterBase.h"

namespace game {

class UIInputAdjusterImage : public UIInputAdjusterBase {
    DESCRIBED(UIInputAdjusterImage)

    void OnCreate() override;

private:
    void OnDetectedDeviceChanged(InputDeviceType device) override;
    Ref<Sprite> SpriteFor(InputDeviceType device) const;

    Ref<Sprite> m_GamepadImage; // also stands in for any other that is missing
    Ref<Sprite> m_GamepadPSImage;
    Ref<Sprite> m_GamepadSwitchImage;
    bool m_HideForKeyboard = false;
    Ref<Sprite> m_KeyboardImage;
    Ref<Sprite> m_MouseImage;

    Ref<Image> m_ImageRef;
};

} // namespace game
