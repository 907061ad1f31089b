// Finds the ground with one sphere as large as the wheel. Where that touches beside the tyre, a row of small casts
// along the tread looks again.
#pragma once

#include "game/vehicle/wheel/GroundDetectionBase.h"

namespace game {

class StandardGroundDetection final : public GroundDetectionBase {
    DESCRIBED(StandardGroundDetection)

    bool WheelCast(const WheelSweep& sweep, WheelHit& hit) override;

    bool forceMulticast = false; // look again also where the large sphere finds nothing
};

} // namespace game
