// Shows the glyph of a button for the player's device in the world, and none for touch.
#pragma once

#include "engine/canvas/Sprite.h"
#include "game/input/adjusters/UIInputAdjusterBase.h"

namespace game {

class UIInputAdjusterSprite : public UIInputAdjusterBase {
    DESCRIBED(UIInputAdjusterSprite)

private:
    void OnDetectedDeviceChanged(InputDeviceType device) override;
    Ref<Sprite> SpriteFor(InputDeviceType device) const;

    Ref<Sprite> m_GamepadImage;
    Ref<Sprite> m_KeyboardImage;
    Ref<Sprite> m_MouseImage;
};

} // namespace game
