// The convex hull of a set of points.
#pragma once

#include "engine/physics/shapes/Shape.h"

#include <BulletCollision/CollisionShapes/btConvexHullShape.h>

#include <span>
#include <vector>

namespace engine::physics {

// The costly part of a hull, which all rocks of one kind share whatever their size.
struct HullOutline {
    std::vector<Vec3> corners;
    std::vector<Triangle> faces;

    static HullOutline Around(std::span<const Vec3> points);
};

class HullShape final : public Shape {
public:
    HullShape(const HullOutline& outline, const Vec3& scale);

    bool Meet(SphereSweep& sweep) const override;
    Vec3 ClosestPoint(const Vec3& point) const override;
    MassSpread Spread() const override;

private:
    std::vector<Triangle> m_Faces;
    btConvexHullShape m_Hull;
};

} // namespace engine::physics
