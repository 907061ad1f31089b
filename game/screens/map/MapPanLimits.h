// On what holds a map: it keeps the map in its parent's view, and centres one that fits. It shifts the map within the
// holder, so that zooming still closes in on the place that the holder was centred on.
#pragma once

#include "game/Game.h"

namespace game {

class MapInstance;

class MapPanLimits final : public Component {
    DESCRIBED(MapPanLimits)

    int ExecutionOrder() const override { return 10; } // after the scroll view has moved it

private:
    void OnLateFrame() override;

    Vec2 m_Margin{0}; // canvas units that may be seen beyond the map's edge

    Ref<MapInstance> m_LastMap;
    Vec2 m_LastPosition{0};
    float m_LastScale = 0;
};

} // namespace game
