// Makes the rows of a vertical list large enough for a finger while the touch layout is in use.
#pragma once

#include "engine/canvas/Text.h"
#include "engine/canvas/layout/LayoutElement.h"
#include "game/input/adjusters/UIInputAdjusterBase.h"

namespace game {

class UIInputAdjusterButtonList : public UIInputAdjusterBase {
    DESCRIBED(UIInputAdjusterButtonList)

    struct Measures {
        DESCRIBED(Measures)

        float fontSize = 36;
        float rowMinHeight = -1; // both heights: -1 leaves them to the layout
        float rowHeight = -1;
        float spacing = 20;
        float paddingLeft = 18;
        float paddingTop = 10;
        float paddingBottom = 20;
        float width = -1; // 0 or less: as authored
    };

    void OnCreate() override;

private:
    void OnDetectedDeviceChanged(InputDeviceType device) override;
    void Apply(const Measures& measures);

    Measures m_Default;
    Measures m_Touch{.fontSize = 56,
                     .rowMinHeight = 67,
                     .rowHeight = 67,
                     .spacing = 0,
                     .paddingLeft = 28,
                     .paddingTop = 10,
                     .paddingBottom = 14,
                     .width = 470};
    std::vector<Ref<Object>> m_TouchBackgrounds;
    Ref<Graphic> m_DefaultBackground;

    float m_AuthoredWidth = 0;
    std::vector<Ref<LayoutElement>> m_Rows;
    std::vector<Ref<Text>> m_Labels;
};

} // namespace game
