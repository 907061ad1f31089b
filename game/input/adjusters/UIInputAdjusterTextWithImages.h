// Names the glyphs of a text for pad and keyboard. It changes nothing: translated texts pick their glyphs themselves.
#pragma once

#include "game/input/adjusters/UIInputAdjusterBase.h"

namespace game {

class UIInputAdjusterTextWithImages : public UIInputAdjusterBase {
    DESCRIBED(UIInputAdjusterTextWithImages)

private:
    void OnDetectedDeviceChanged(InputDeviceType) override {}

    std::string m_GamepadImageId;
    std::string m_KeyboardImageId;
};

} // namespace game
