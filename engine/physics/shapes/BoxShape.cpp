/*
 * Keeps the box twice, as an extent for sweeps and closest points and as a Bullet shape for convex
 * tests; Resize writes both, so they stay the same size.
 */
#include "engine/physics/shapes/BoxShape.h"

#include "engine/physics/shapes/BulletMaths.h"

namespace engine::physics {

BoxShape::BoxShape(const Vec3& halfSize) {
    m_Convex = &m_Box;
    m_Box.setMargin(k_ShapeMargin);
    Resize(halfSize);
}

void BoxShape::Resize(const Vec3& halfSize) {
    const Vec3 half = glm::max(halfSize, Vec3(k_ShapeMargin));
    m_Extent = {-half, half};
    // The library adds its margin around these, so a half side of 1 goes in as 0.995. The lower
    // bound above keeps them from turning negative.
    m_Box.setImplicitShapeDimensions(ToBullet(half - k_ShapeMargin));
}

bool BoxShape::Meet(SphereSweep& sweep) const {
    bool met = false;
    for (int axis = 0; axis < 3; ++axis) {
        // Of two opposite faces only one looks at the sweep.
        const float side = sweep.direction[axis] < 0.0f ? 1.0f : -1.0f;
        Vec3 normal(0.0f), u(0.0f), v(0.0f);
        normal[axis] = side;
        // The sign turns the order of the corners along with the normal, and the sweep's edge
        // tests need that order to tell outside from inside.
        u[(axis + 1) % 3] = m_Extent.max[(axis + 1) % 3] * side;
        v[(axis + 2) % 3] = m_Extent.max[(axis + 2) % 3];
        const Vec3 middle = normal * m_Extent.max[axis];
        const Triangle one{middle - u - v, middle + u - v, middle + u + v, normal},
            other{middle - u - v, middle + u + v, middle - u + v, normal};
        met |= sweep.Meet(std::array{&one, &other});
    }
    return met;
}

} // namespace engine::physics
