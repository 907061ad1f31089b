// Lets its object move only along its parent's x axis.
#pragma once

#include "game/Game.h"

namespace game {

class ControlConstraint final : public Component {
    DESCRIBED(ControlConstraint)

    float FrozenZ = 0;

private:
    void OnFrame() override;
};

} // namespace game
