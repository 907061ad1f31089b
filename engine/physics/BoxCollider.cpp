/*
 * Lists a box's fields by name and builds or resizes its physics shape.
 */
#include "engine/physics/BoxCollider.h"

#include "engine/physics/shapes/BoxShape.h"

namespace engine {

DESCRIBE(BoxCollider) {
    BASE(Collider);
    FIELD_AS("center", m_Center);
    FIELD_AS("size", m_Size);
}

void BoxCollider::BuildShape(const Vec3& scale, std::unique_ptr<physics::Shape>& shape) const {
    // Mirrored objects have negative scales; the half sizes must not follow them.
    const Vec3 halfSize = glm::abs(m_Size * scale) / 2.0f;
    if (shape)
        static_cast<physics::BoxShape&>(*shape).Resize(halfSize);
    else
        shape = std::make_unique<physics::BoxShape>(halfSize);
}

} // namespace engine
