/*
 * Finds the first contact of a moving sphere by treating its centre as a point and growing the
 * obstacle by the radius. Triangles are tried as faces, then by edges and corners, and capsules by
 * their axis and two ends. All tests share the distance and accept only a nearer hit, so their
 * order changes the cost but the nearest contact remains. Clip serves callers that want to skip
 * empty stretches first.
 */
#include "engine/physics/shapes/SphereSweep.h"

namespace engine::physics {

// Faces go first: they are cheap, and the nearest of them rules out almost all edges and corners.
bool SphereSweep::Meet(std::span<const Triangle* const> triangles) {
    const float before = distance;
    for (const Triangle* triangle : triangles) {
        const float toPlane = WayToPlane(*triangle);
        // A negative way means that the sphere already cuts the plane, so the face cannot be the
        // first contact, though an edge still can.
        if (toPlane >= 0.0f && toPlane < distance && triangle->From(origin).Covers(direction * toPlane)) {
            distance = toPlane;
            normal = triangle->normal;
        }
    }
    if (radius > 0.0f)
        for (const Triangle* triangle : triangles)
            if (const float toPlane = WayToPlane(*triangle); toPlane < distance)
                MeetRim(triangle->From(origin), toPlane);
    return distance < before;
}

float SphereSweep::WayToPlane(const Triangle& triangle) const {
    const float approach = -Dot(triangle.normal, direction);
    const float height = Dot(triangle.normal, origin - triangle.a);
    // At height 2 with radius 0.5 and approach 0.5 the way is 3. A centre up to one radius behind
    // the plane still counts, because it can reach an edge.
    return approach > 0.0f && height >= -radius ? (height - radius) / approach : k_Infinity;
}

void SphereSweep::MeetRim(const Triangle& triangle, float toPlane) {
    // On what is left of its way the sphere cuts a circle out of the plane, which must reach across each edge.
    const Vec3 first = direction * std::max(toPlane, 0.0f), last = direction * distance;
    // The largest circle on the way: with radius 0.5 and a final height of 0.3 its square is 0.16,
    // so an edge more than 0.4 away is out of reach.
    const float circleSquared = Square(radius) - Square(std::max(Dot(triangle.normal, last - triangle.a), 0.0f));
    const auto staysOutside = [&](const Vec3& from, const Vec3& to) {
        const Vec3 outwards = Cross(to - from, triangle.normal);
        // The gap changes linearly along the way, so its least value is at one of the ends.
        const float gap = std::min(Dot(outwards, first - from), Dot(outwards, last - from));
        return gap > 0.0f && Square(gap) > circleSquared * LengthSquared(outwards);
    };
    const auto& [a, b, c, _] = triangle;
    if (staysOutside(a, b) || staysOutside(b, c) || staysOutside(c, a))
        return;
    // The triangle is relative to the start, so the centre is at zero here. An overlap at the
    // start is not a hit.
    if (toPlane < 0.0f && triangle.Touches(Vec3(0.0f), radius))
        return;

    MeetEdge(a, b, radius);
    MeetEdge(b, c, radius);
    MeetEdge(c, a, radius);
    for (const Vec3& corner : {a, b, c})
        MeetCorner(corner, radius);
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
    // Without room the line misses the cylinder. An edge parallel to the way has no side to hit
    // and is left to its corners, as is one of no length.
    if (room <= 0.0f || acrossSquared < 1e-12f)
        return false;

    const float edgeSquared = Dot(edge, edge);
    // Going along +x towards an edge from (3, -1, 0) to (3, 1, 0) with reach 0.5, this gives (12 -
    // 2) / 4 = 2.5.
    const float way = (Dot(Cross(a, edge), across) - std::sqrt(room * edgeSquared)) / acrossSquared;
    if (way < 0.0f || way >= distance)
        return false;
    const Vec3 center = direction * way - a;
    const float along = Dot(center, edge) / edgeSquared;
    // The cylinder has no ends, so a hit past either end of the edge is dropped; MeetCorner covers
    // those places.
    if (along < 0.0f || along > 1.0f)
        return false;
    distance = way;
    normal = glm::normalize(center - edge * along);
    return true;
}

// The centre against a sphere around the corner.
bool SphereSweep::MeetCorner(const Vec3& corner, float reach) {
    const float abreast = Dot(corner, direction);
    const Vec3 miss = corner - direction * abreast;
    const float room = reach * reach - Dot(miss, miss);
    if (room <= 0.0f)
        return false;
    // A corner 3 ahead and 0.3 aside with reach 0.5 leaves room 0.16, so the way is 3 - 0.4 = 2.6.
    // A negative way means a start inside or past it.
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
        // Parallel to these two sides there is nothing to divide by; the start must already lie
        // between them.
        if (std::abs(direction[axis]) < 1e-9f) {
            if (toLow > 0.0f || toHigh < 0.0f)
                return false;
            continue;
        }
        const float one = toLow / direction[axis], other = toHigh / direction[axis];
        // Going backwards swaps the sides: low at -6 and high at -4 with direction -1 give 6 and
        // 4, so it enters at 4. The caller's own limits are only ever narrowed.
        enter = std::max(enter, std::min(one, other));
        leave = std::min(leave, std::max(one, other));
    }
    return enter <= leave;
}

} // namespace engine::physics
