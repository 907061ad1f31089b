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
    shape = std::make_unique<physics::RoundShape>(m_Radius * std::max({size.x, size.y, size.z}), 0.0f);
}

} // namespace engine
