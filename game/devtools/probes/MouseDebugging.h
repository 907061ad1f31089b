// Puts its object where the mouse points at something on the layer Default.
#pragma once

#include "game/Game.h"

namespace game {

class MouseDebugging final : public Component {
    DESCRIBED(MouseDebugging)

    Vec3 OffsetFromCollision{0};

private:
    void OnFrame() override;
};

} // namespace game
