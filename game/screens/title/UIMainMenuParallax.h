// Shifts the three parts of the title's hill against each other as the selection moves.
#pragma once

#include "game/Game.h"

namespace engine {
class Rectangle;
class Tween;
} // namespace engine

namespace game {

class UIMainMenuParallax : public Component {
    DESCRIBED(UIMainMenuParallax)

    void OnSelectedButtonChanged(int buttonId);

private:
    void OnCreate() override;

    Ref<Rectangle> m_TopPart, m_MidPart, m_BottomPart;
    float m_TweenDuration = 0.2f;

    Vec3 m_StartHeights; // top, middle, bottom
    Ref<Tween> m_Motion;
};

} // namespace game
