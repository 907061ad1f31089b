// On what holds a map: it keeps the map from being moved out of its parent's view, and centres one that fits.
#pragma once

#include "game/Game.h"

namespace game {

class MapPanLimits final : public Component {
    DESCRIBED(MapPanLimits)

    int ExecutionOrder() const override { return 10; } // after the scroll view has moved it

private:
    void OnLateFrame() override;

    Vec2 m_Margin{0}; // canvas units that may be seen beyond the map's edge
};

} // namespace game
