// A capsule along y, or a sphere when its straight part has no length.
#pragma once

#include "engine/physics/shapes/Shape.h"

#include <BulletCollision/CollisionShapes/btCapsuleShape.h>
#include <BulletCollision/CollisionShapes/btSphereShape.h>

namespace engine::physics {

class RoundShape final : public Shape {
public:
    // The reach is from the middle to the centre of either cap.
    RoundShape(float radius, float reach);
    void ResizeSphere(float radius);

    bool Meet(SphereSweep& sweep) const override;
    Vec3 ClosestPoint(const Vec3& point) const override;
    MassSpread Spread() const override;

private:
    float m_Radius, m_Reach;
    btSphereShape m_Sphere;
    btCapsuleShape m_Capsule;
};

} // namespace engine::physics
