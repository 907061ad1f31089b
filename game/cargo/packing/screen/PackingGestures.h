// What mouse and finger do on the stage's picture: a click moves the held package and a second puts it down; a swipe
// moves it one step, and with nothing held a finger turns the stage.
#pragma once

#include "game/Game.h"

namespace game {

class StageView;
class TouchInputPackingOverlay;
class UIPackingPanelView;

class PackingGestures {
    DESCRIBED(PackingGestures)

    void Update(UIPackingPanelView& panel);
    void ForgetClick() { m_LastPlacementClick.reset(); }

    // For the recorder: the direction of a swipe of this frame or the last, once.
    static Vec2 ConsumePendingTouchSwipe();

    Ref<StageView> m_PackingViewArea;
    Ref<TouchInputPackingOverlay> m_TouchInput;

private:
    enum class Touch { None, Pressed, Turning, Swiped };
    struct Click {
        Vec2 pixel;
        Vec2i cell;
    };

    void HandleMouseClickPlacement(UIPackingPanelView& panel, Vec2 pixel);
    void HandleTouchSwipe(UIPackingPanelView& panel, Vec2 pixel);

    float m_ConfirmClickRadiusPx = 30;
    float m_SwipeThresholdPx = 40;
    float m_TouchRotationDegreesPerPx = 0.25f;
    bool m_TouchRotationInvert = true; // the stage follows the finger

    std::optional<Click> m_LastPlacementClick; // for the package that is held
    Touch m_Touch = Touch::None;
    Vec2 m_TouchSwipeStart{0};
    static inline PerRun<Vec2> s_PendingTouchSwipe{Vec2(0)};
    static inline PerRun<int> s_PendingTouchSwipeFrame = -1;
};

} // namespace game
