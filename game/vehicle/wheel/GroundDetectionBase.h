// How a wheel finds the ground. It stands on the wheel's object.
#pragma once

#include "game/vehicle/wheel/WheelHit.h"

namespace engine {
class RigidBody;
}

namespace game {

// A tyre that is swept down its suspension axis.
struct WheelSweep {
    const WheelAnchor& anchor;
    Vec3 origin; // of the tyre's centre
    float distance;
    float radius, width;
    float steerAngle; // degrees
    LayerMask layerMask;
    const RigidBody* ownBody; // is never hit
};

class GroundDetectionBase : public Component {
    DESCRIBED(GroundDetectionBase)

    // A miss leaves `hit` as it is.
    virtual bool WheelCast(const WheelSweep& sweep, WheelHit& hit) = 0;
};

} // namespace game
