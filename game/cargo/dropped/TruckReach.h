// Where a truck can take something up from. It feels its way over the ground, as no land says where its walls, its deep
// water and its steep places leave a way through.
#pragma once

#include "game/Game.h"

namespace game {

class TruckReach {
public:
    // None if the truck reaches the thing from the road's nearest place or from where it is. Else the free ground
    // beside the road that is nearest to the thing.
    static std::optional<Vec3> BankNearest(const Vec3& thing, const Vec3& road, const Vec3& truck,
                                           const std::function<bool(const Vec3&)>& isFree);
};

} // namespace game
