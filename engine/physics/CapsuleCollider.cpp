/*
 * Lists a capsule's fields by name and builds its physics shape.
 */
#include "engine/physics/CapsuleCollider.h"

#include "engine/physics/shapes/RoundShape.h"

namespace engine {

DESCRIBE(CapsuleCollider) {
    BASE(Collider);
    FIELD_AS("center", m_Center);
    FIELD_AS("radius", m_Radius);
    FIELD_AS("height", m_Height);
}

void CapsuleCollider::BuildShape(const Vec3& scale, std::unique_ptr<physics::Shape>& shape) const {
    const Vec3 size = glm::abs(scale);
    // The wider horizontal scale counts, as the cross-section stays round. Unscaled defaults give
    // 2 / 2 - 0.5 = 0.5 below.
    const float radius = m_Radius * std::max(size.x, size.z);
    shape = std::make_unique<physics::RoundShape>(radius, m_Height * size.y / 2 - radius);
}

} // namespace engine
