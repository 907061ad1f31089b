// A driver for drive files: it follows the road to a place, turning round if that lies behind, and stops there gently.
// For a thing that lies beside the road, it leaves the road on the last metres.
#pragma once

#include "game/devtools/drivers/RoadFollower.h"

namespace game {

class ErrandDriver {
    DESCRIBED(ErrandDriver)

    // A point's id, the name of a place of the land, or "lost" for the nearest lost package. Throws if there is none.
    ErrandDriver(const std::string& destination, float kmh);

    // Once a frame. False, with all controls let go, once it stands there or the destination is gone.
    bool Drive();

    static inline PerRun<bool> HasArrived = false; // on the last errand

private:
    float WayLeft(const Vec3& position); // m; below 0 towards the road's start

    Ref<SplineContainer> m_Road;
    RoadFollower m_Follower;
    Ref<Object> m_Destination;
    bool m_StopsOnRoad = false;
    float m_CruiseSpeed; // m/s
    bool m_IsStopping = false;
};

} // namespace game
