/*
 * Answers sweeps and touches against loose triangles by asking the grid only for those near a box.
 * A sweep goes through MeetIn once or stride by stride, and each hit shortens it for whatever is
 * tested later. ClosestPoint is the exception and looks at every triangle.
 */
#include "engine/physics/shapes/MeshShape.h"

namespace engine::physics {

MeshShape::MeshShape(std::vector<Triangle> triangles) : m_Grid(std::move(triangles)) {
    m_Extent = m_Grid.Extent();
    m_Mesh = &m_Grid;
}

bool MeshShape::Meet(SphereSweep& sweep) const {
    const float stride = std::max(2.0f * m_Grid.CellSize(), 2.0f);
    if (sweep.distance <= stride)
        return MeetIn(sweep.Extent(), sweep);

    // The box around a long way would hold half the mesh: go in strides, until a hit lies behind us.
    float from = 0.0f, end = sweep.distance;
    if (!sweep.Clip(m_Extent, from, end))
        return false;
    bool met = false;
    const int strides = static_cast<int>((end - from) / stride) + 1;
    // A triangle that sticks out of this stride's box may be hit beyond it, so the search ends
    // only when a stride starts past the nearest hit.
    for (int i = 0; i < strides && from <= sweep.distance; ++i, from += stride) {
        const Bounds start = Bounds::At(sweep.origin + sweep.direction * from).Grown(sweep.radius);
        met |= MeetIn(start.Swept(sweep.direction * stride), sweep);
    }
    return met;
}

bool MeshShape::MeetIn(const Bounds& box, SphereSweep& sweep) const {
    std::array<const Triangle*, 32> batch;
    size_t count = 0;
    bool met = false;
    m_Grid.ForEachIn(box, [&](const Triangle& triangle) {
        batch[count++] = &triangle;
        // Whole batches let the sweep try faces before edges. For example, 70 triangles go as 32,
        // 32 and 6.
        if (count == batch.size())
            met |= sweep.Meet(std::span(batch).first(std::exchange(count, 0)));
    });
    // The sweep stands before the "or" so that the last batch is tested even after an earlier hit.
    return sweep.Meet(std::span(batch).first(count)) || met;
}

Vec3 MeshShape::ClosestPoint(const Vec3& point) const {
    Vec3 closest = point;
    float least = k_Infinity;
    for (const Triangle& triangle : m_Grid.Triangles()) {
        const Vec3 onTriangle = triangle.ClosestPoint(point);
        if (const float squared = LengthSquared(point - onTriangle); squared < least) {
            least = squared;
            closest = onTriangle;
        }
    }
    return closest;
}

bool MeshShape::Touches(const Vec3& center, float radius) const {
    return m_Grid.AnyIn(Bounds::At(center).Grown(radius),
                        [&](const Triangle& triangle) { return triangle.Touches(center, radius); });
}

} // namespace engine::physics
