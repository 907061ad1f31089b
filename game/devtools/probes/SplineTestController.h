// Draws the winch's cable on its object between any two objects.
#pragma once

#include "game/Game.h"

namespace game {

class SplineDrawer;

class SplineTestController final : public Component {
    DESCRIBED(SplineTestController)

    Ref<Object> m_Start, m_Target;
    LayerMask m_CollisionMask;

private:
    void OnFirstFrame() override;
    void OnFrame() override;

    Ref<SplineDrawer> m_Drawer;
};

} // namespace game
