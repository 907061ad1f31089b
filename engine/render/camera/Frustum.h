// The six planes around what a projection shows.
#pragma once

#include "engine/maths/Bounds.h"

#include <array>

namespace engine {

// A part of a view, which runs from -1 to 1.
struct ViewRegion {
    // Stretches it over the whole view.
    Mat4 Crop() const {
        const Vec2 size = max - min;
        return ComposeMatrix(Vec3(-(min + max) / size, 0), {}, Vec3(2.0f / size, 1));
    }

    Vec2 min{-1}, max{1};
};

class Frustum {
public:
    explicit Frustum(const Mat4& worldToClip) {
        const Mat4 rows = glm::transpose(worldToClip);
        for (int axis = 0; axis < 3; ++axis) {
            m_Planes[2 * axis] = rows[3] + rows[axis];
            m_Planes[2 * axis + 1] = rows[3] - rows[axis];
        }
    }

    // By so many metres on every side.
    Frustum Widened(float margin) const {
        Frustum wider = *this;
        for (Vec4& plane : wider.m_Planes)
            plane.w += margin * Length(Vec3(plane));
        return wider;
    }

    // Of all that the box covers while it moves along the way. May also answer true just outside a corner.
    bool Touches(const Bounds& box, const Vec3& way = {}) const {
        if (box.IsEmpty())
            return false;
        for (const Vec4& plane : m_Planes) {
            const float farthest = plane.x * (plane.x > 0 ? box.max.x : box.min.x) +
                                   plane.y * (plane.y > 0 ? box.max.y : box.min.y) +
                                   plane.z * (plane.z > 0 ? box.max.z : box.min.z) + plane.w;
            if (farthest < 0 && farthest + plane.x * way.x + plane.y * way.y + plane.z * way.z < 0)
                return false;
        }
        return true;
    }

private:
    std::array<Vec4, 6> m_Planes; // facing inwards
};

} // namespace engine
