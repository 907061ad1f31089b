// A box around its origin.
#pragma once

#include "engine/physics/shapes/Shape.h"

#include <BulletCollision/CollisionShapes/btBoxShape.h>

namespace engine::physics {

class BoxShape final : public Shape {
public:
    explicit BoxShape(const Vec3& halfSize);

    // In place, because some triggers grow with every step.
    void Resize(const Vec3& halfSize);

    bool Meet(SphereSweep& sweep) const override;
    Vec3 ClosestPoint(const Vec3& point) const override { return glm::clamp(point, m_Extent.min, m_Extent.max); }

private:
    btBoxShape m_Box{btVector3(1.0f, 1.0f, 1.0f)};
};

} // namespace engine::physics
