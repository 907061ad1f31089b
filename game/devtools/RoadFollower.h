// A driver for drive files: it works the virtual pad so that the player's vehicle keeps to a road at a set speed.
#pragma once

#include "game/Game.h"

namespace engine {
class SplineContainer;
}

namespace game {

class VehicleController;

class RoadFollower {
public:
    // A negative speed drives towards the road's start; 0 brakes to a standstill.
    RoadFollower(Ref<SplineContainer> road, float kmh);

    // Once a frame. False, with all controls let go, once it has stopped or the road or the vehicle is gone.
    bool Drive();

private:
    float SteeringFor(const VehicleController& vehicle) const;
    // -1 full brake .. 1 full throttle.
    float PedalFor(const VehicleController& vehicle);

    Ref<SplineContainer> m_Road;
    float m_Speed;              // m/s
    float m_CruiseThrottle = 0; // what it takes to hold the speed on this stretch
};

} // namespace game
