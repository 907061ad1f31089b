/*
 * Builds a sphere for the simulation from a radius and the object's scale.
 */
#include "engine/physics/SphereCollider.h"

#include "engine/physics/shapes/RoundShape.h"

namespace engine {

DESCRIBE(SphereCollider) {
    BASE(Collider);
    FIELD_AS("center", m_Center);
    FIELD_AS("radius", m_Radius);
}

void SphereCollider::BuildShape(const Vec3& scale, std::unique_ptr<physics::Shape>& shape) const {
    const Vec3 size = glm::abs(scale);
    // A sphere can't stretch, so the largest axis counts: radius 0.5 at scale (-2, 1, 3) gives
    // 1.5.
    const float radius = m_Radius * std::max({size.x, size.y, size.z});
    if (shape)
        static_cast<physics::RoundShape&>(*shape).ResizeSphere(radius);
    else
        shape = std::make_unique<physics::RoundShape>(radius, 0.0f);
}

} // namespace engine
