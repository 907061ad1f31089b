// Sinks the face of a block into its lip while the control on the same object is pressed.
#pragma once

#include "game/Game.h"

namespace engine {
class Rectangle;
class Tween;
enum class ControlState;
} // namespace engine

namespace game {

class BlockMotion : public Component {
    DESCRIBED(BlockMotion)

private:
    void OnCreate() override;
    void OnStateChanged(ControlState state);

    Ref<Rectangle> m_Face;

    bool m_IsSunk = false;
    Ref<Tween> m_Motion;
};

} // namespace game
