// A scroll bar's click, and its ticking while it is dragged: one tick for each length of the clip, none at its ends.
#pragma once

#include "game/Game.h"

namespace engine {
class Slider;
}

namespace game {

class UIScrollAudioController : public Component {
    DESCRIBED(UIScrollAudioController)

    void PlayScrollClick();
    void PlayScrollChange();
    void MouseButtonDown() { mouseButtonDown = true; }
    void MouseButtonUp() { mouseButtonDown = false; }
    void ScrollCheck(); // for the bar's change of value

    void OnEnable() override { m_QuietUntil = 0; }

    Ref<Slider> scrollBar;

private:
    bool mouseButtonDown = false;
    float m_QuietUntil = 0; // real time
};

} // namespace game
