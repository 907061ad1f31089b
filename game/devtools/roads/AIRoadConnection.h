// Lays two splines along the roads, each between two ends, and says what lies between them.
#pragma once

#include "game/Game.h"

namespace engine {
class SplineContainer;
} // namespace engine

namespace game {

class AIRoadConnection final : public Component {
    DESCRIBED(AIRoadConnection)

    struct SplineInContainer {
        DESCRIBED(SplineInContainer)
        Ref<SplineContainer> Container;
        int SplineIndex = 0;
    };

    void GatherSplines(bool snapEnds) const;
    void RepairTangents() const; // by dropping knots that crowd the next
    bool AreaIsPassable(const Vec3& worldPos) const;

    SplineInContainer LeftSpline, RightSpline;
    std::vector<Ref<Object>> LeftEnds, RightEnds;
    float MaxAngleForAutoPath = 110;
};

} // namespace game
