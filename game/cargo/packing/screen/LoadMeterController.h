// The packing screen's scales: a number, a bar and a needle.
#pragma once

#include "game/Game.h"

namespace engine {
class Image;
class Text;
class Tween;
} // namespace engine

namespace game {

class LoadMeterController final : public Component {
    DESCRIBED(LoadMeterController)

    // In kilograms.
    void SetLoadText(int curLoad, int maxLoad);
    void SetLoadTextAnimated(int curLoad);

private:
    void Show(std::string_view unit) const;

    Ref<Text> m_CurLoadText;
    Ref<Image> m_CurLoadSlider, m_LoadLeftSlider;
    Ref<Object> m_LoadIndicator;
    Vec2 m_LoadIndicatorAngles{0}; // degrees, empty and full

    Ref<Tween> m_AnimSequence;
    int m_AnimatedLoad = 0, m_MaxLoad = 100;
};

} // namespace game
