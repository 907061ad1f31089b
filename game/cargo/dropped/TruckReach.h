// Where a truck can take something up. It feels its way over the ground, as no land says where its walls, its deep
// water and its steep places leave a way through.
#pragma once

#include "game/Game.h"

namespace engine {
class SplineContainer;
} // namespace engine

namespace game {

class TruckReach {
public:
    // From the road's nearest place, or from where the truck is.
    static bool Includes(const Vec3& thing, const SplineContainer& road, const Vec3& truck);
    // Ground that is clear of everything, beside what the thing lies on.
    static std::optional<Vec3> Beside(const Vec3& thing);
    // The same beside the road, nearest to the thing.
    static Vec3 Roadside(const Vec3& thing, const SplineContainer& road);
};

} // namespace game
