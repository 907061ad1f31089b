/*
 * Gives shapes their defaults: touching is judged by the distance to the closest point, and mass
 * is spread as in a solid box that fills the extent.
 */
#include "engine/physics/shapes/Shape.h"

namespace engine::physics {

MassSpread MassSpread::OfBox(const Bounds& box) {
    const Vec3 size = box.max - box.min;
    MassSpread spread{size.x * size.y * size.z, box.Center()};
    for (int axis = 0; axis < 3; ++axis)
        spread.covariance[axis][axis] = spread.volume * size[axis] * size[axis] / 12.0f;
    return spread;
}

bool Shape::Touches(const Vec3& center, float radius) const {
    const Vec3 gap = center - ClosestPoint(center);
    return Dot(gap, gap) <= radius * radius;
}

MassSpread Shape::Spread() const {
    return MassSpread::OfBox(m_Extent);
}

} // namespace engine::physics
