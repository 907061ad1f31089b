// The buttons with which a finger turns the held package.
#pragma once

#include "game/Game.h"

namespace engine {
class Rectangle;
}

namespace game {

class UIPackingPanelView;

class TouchInputPackingOverlay final : public Component {
    DESCRIBED(TouchInputPackingOverlay)

    void OnClickRotateLeft() const { Rotate({-1, 0}); }
    void OnClickRotateRight() const { Rotate({1, 0}); }
    void OnClickRotateUp() const { Rotate({0, 1}); }
    void OnClickRotateDown() const { Rotate({0, -1}); }

    // A press there, even between two buttons, is meant for them and not for the stage.
    bool IsOverInteractiveArea(Vec2 pixel) const;

private:
    void Rotate(Vec2 direction) const;

    Ref<UIPackingPanelView> m_PackingPanelView;
    std::vector<Ref<Rectangle>> m_InteractiveAreas;
};

} // namespace game
