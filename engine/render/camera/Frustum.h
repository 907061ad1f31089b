// The six planes around what a projection shows.
#pragma once

#include "engine/maths/Bounds.h"

#include <array>

namespace engine {

class Frustum {
public:
    explicit Frustum(const Mat4& worldToClip) {
        const Mat4 rows = glm::transpose(worldToClip);
        for (int axis = 0; axis < 3; ++axis) {
            m_Planes[2 * axis] = rows[3] + rows[axis];
            m_Planes[2 * axis + 1] = rows[3] - rows[axis];
        }
    }

    // May also answer true for a box just outside a corner.
    bool Touches(const Bounds& box) const {
        const Vec3 center = box.Center(), half = box.Size() / 2.0f;
        return !box.IsEmpty() && std::ranges::all_of(m_Planes, [&](const Vec4& plane) {
            return Dot(Vec3(plane), center) + plane.w + Dot(glm::abs(Vec3(plane)), half) >= 0;
        });
    }

private:
    std::array<Vec4, 6> m_Planes; // facing inwards
};

} // namespace engine
