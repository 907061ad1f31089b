#include "engine/physics/shapes/SphereSweep.h"

namespace engine::physics {

bool SphereSweep::MeetFaceOrRim(const Triangle& triangle, float toPlane) {
    const Triangle near{triangle.a - origin, triangle.b - origin, triangle.c - origin, triangle.normal};
    if (toPlane >= 0.0f && near.Covers(direction * toPlane)) {
        distance = toPlane;
        normal = near.normal;
        return true;
    }
    if (radius <= 0.0f || (toPlane < 0.0f && near.Touches(Vec3(0.0f), radius)))
        return false;

    const float before = distance;
    MeetEdge(near.a, near.b, radius);
    MeetEdge(near.b, near.c, radius);
    MeetEdge(near.c, near.a, radius);
    MeetCorner(near.a, radius);
    MeetCorner(near.b, radius);
    MeetCorner(near.c, radius);
    return distance < before;
}

bool SphereSweep::MeetCapsule(const Vec3& a, const Vec3& b, float thickness) {
    const float before = distance;
    MeetEdge(a - origin, b - origin, radius + thickness);
    MeetCorner(a - origin, radius + thickness);
    MeetCorner(b - origin, radius + thickness);
    return distance < before;
}

// The centre against a cylinder around the edge.
bool SphereSweep::MeetEdge(const Vec3& a, const Vec3& b, float reach) {
    const Vec3 edge = b - a;
    const Vec3 across = Cross(direction, edge);
    const float acrossSquared = Dot(across, across);
    const float miss = Dot(a, across); // the gap between the two lines, times |across|
    const float room = reach * reach * acrossSquared - miss * miss;
    if (room <= 0.0f || acrossSquared < 1e-12f)
        return false;

    const float edgeSquared = Dot(edge, edge);
    const float way = (Dot(Cross(a, edge), across) - std::sqrt(room * edgeSquared)) / acrossSquared;
    if (way < 0.0f || way >= distance)
        return false;
    const Vec3 centre = direction * way - a;
    const float along = Dot(centre, edge) / edgeSquared;
    if (along < 0.0f || along > 1.0f)
        return false;
    distance = way;
    normal = glm::normalize(centre - edge * along);
    return true;
}

// The centre against a sphere around the corner.
bool SphereSweep::MeetCorner(const Vec3& corner, float reach) {
    const float abreast = Dot(corner, direction);
    const Vec3 miss = corner - direction * abreast;
    const float room = reach * reach - Dot(miss, miss);
    if (room <= 0.0f)
        return false;
    const float way = abreast - std::sqrt(room);
    if (way < 0.0f || way >= distance)
        return false;
    distance = way;
    normal = glm::normalize(direction * way - corner);
    return true;
}

bool SphereSweep::Clip(const Bounds& box, float& enter, float& leave) const {
    constexpr float k_Slack = 1e-3f; // a flat box must not vanish in rounding
    const Bounds reach = box.Grown(radius + k_Slack);
    for (int axis = 0; axis < 3; ++axis) {
        const float toLow = reach.min[axis] - origin[axis], toHigh = reach.max[axis] - origin[axis];
        if (std::abs(direction[axis]) < 1e-9f) {
            if (toLow > 0.0f || toHigh < 0.0f)
                return false;
            continue;
        }
        const float one = toLow / direction[axis], other = toHigh / direction[axis];
        enter = std::max(enter, std::min(one, other));
        leave = std::min(leave, std::max(one, other));
    }
    return enter <= leave;
}

} // namespace engine::physics
