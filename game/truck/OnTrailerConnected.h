// Limits the swing of a trailer's hitch, as soon as its object has a joint.
#pragma once

#include "game/Game.h"

namespace game {

class OnTrailerConnected final : public Component {
    DESCRIBED(OnTrailerConnected)

    // Degrees.
    bool LimitAngularX = true;
    float AngleXMin = -30, AngleXMax = 30;
    bool LimitAngularY = true;
    float AngleYLimit = 60;
    bool LimitAngularZ = true;
    float AngleZLimit = 10;

private:
    void OnFrame() override;

    bool m_Applied = false;
};

} // namespace game
