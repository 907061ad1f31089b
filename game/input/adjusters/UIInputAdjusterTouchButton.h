// Makes a button and its labels large enough for a finger while the touch layout is in use.
#pragma once

#include "engine/canvas/Text.h"
#include "game/input/adjusters/UIInputAdjusterBase.h"

namespace game {

class UIInputAdjusterTouchButton : public UIInputAdjusterBase {
    DESCRIBED(UIInputAdjusterTouchButton)

    void OnCreate() override;

private:
    struct Label {
        Ref<Text> text;
        float authoredSize;
    };

    void OnDetectedDeviceChanged(InputDeviceType device) override;

    Vec2 m_TouchSizeDelta{0};
    float m_TouchFontSize = 48;
    std::vector<Ref<Object>> m_TouchBackgrounds;

    Vec2 m_AuthoredSizeDelta{0};
    std::vector<Label> m_Labels;
};

} // namespace game
