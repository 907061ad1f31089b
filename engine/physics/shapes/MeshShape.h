// Any triangles, such as the ground. It has no inside, and two of its kind never touch.
#pragma once

#include "engine/physics/shapes/Shape.h"
#include "engine/physics/shapes/TriangleGrid.h"

namespace engine::physics {

class MeshShape final : public Shape {
public:
    explicit MeshShape(std::vector<Triangle> triangles);

    bool Meet(SphereSweep& sweep) const override;
    Vec3 ClosestPoint(const Vec3& point) const override;
    bool Touches(const Vec3& center, float radius) const override;

private:
    bool MeetIn(const Bounds& box, SphereSweep& sweep) const;

    TriangleGrid m_Grid;
};

} // namespace engine::physics
