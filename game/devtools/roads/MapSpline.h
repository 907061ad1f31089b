// One piece of road, from junction to junction: an edge of the roads' graph.
#pragma once

#include "game/Game.h"

namespace engine {
class SplineContainer;
} // namespace engine

namespace game {

class MapSpline final : public Component {
    DESCRIBED(MapSpline)

    std::vector<Vec3> GetSplineInWorld() const; // its knots
    float LengthInWorld() const;
    Vec3 NearestPoint(const Vec3& point) const;

    Ref<SplineContainer> Container; // none: that on its object
    int IndexInContainer = 0;
    bool Bidirectional = true;

private:
    const SplineContainer& Resolved() const;
};

} // namespace game
