/*
 * Answers for one spline in world space: its knots, its length and its nearest point. All three go
 * through Resolved, so a road may point to a container elsewhere or use the one on its own object,
 * which must then exist.
 */
#include "game/devtools/roads/MapSpline.h"

#include "engine/scene/SplineContainer.h"

namespace game {

DESCRIBE(MapSpline) {
    BASE(Component);
    FIELD(Container);
    FIELD(IndexInContainer);
    FIELD(Bidirectional);
    OPERATION(LengthInWorld);
}

const SplineContainer& MapSpline::Resolved() const {
    return Container ? *Container : *Get<SplineContainer>();
}

std::vector<Vec3> MapSpline::GetSplineInWorld() const {
    std::vector<Vec3> knots;
    // An index out of range gives an empty list, by which RoadGraph leaves the road out before it
    // asks for a length or a nearest point.
    if (IndexInContainer >= 0 && IndexInContainer < Resolved().Count())
        for (const Vec3& knot : Resolved().Local(IndexInContainer).Knots())
            knots.push_back(Resolved().GetObject().PointToWorld(knot));
    return knots;
}

float MapSpline::LengthInWorld() const {
    return Resolved().Length(IndexInContainer);
}

Vec3 MapSpline::NearestPoint(const Vec3& point) const {
    return Resolved().Point(Resolved().NearestT(point, IndexInContainer), IndexInContainer);
}

} // namespace game
