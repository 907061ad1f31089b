/*
 * Builds triangles with a unit normal and measures how near a point or sphere comes to them;
 * Touches relies on ClosestPoint, which relies on Covers.
 */
#include "engine/physics/shapes/Triangle.h"

namespace engine::physics {

std::optional<Triangle> Triangle::Through(const Vec3& a, const Vec3& b, const Vec3& c) {
    const Vec3 across = Cross(b - a, c - a);
    const float twiceArea = Length(across);
    // Written as a negation so that a NaN area fails too.
    if (!(twiceArea > 1e-8f) || !std::isfinite(twiceArea))
        return std::nullopt;
    return Triangle{a, b, c, across / twiceArea};
}

std::optional<Triangle> Triangle::Scaled(const Vec3& scale) const {
    // An odd number of negative factors reverses the winding, so b and c change places to turn it
    // back.
    return scale.x * scale.y * scale.z < 0.0f ? Through(a * scale, c * scale, b * scale)
                                              : Through(a * scale, b * scale, c * scale);
}

Vec3 Triangle::ClosestPoint(const Vec3& point) const {
    if (Covers(point))
        return point - normal * Dot(normal, point - a);

    Vec3 closest = a;
    float least = k_Infinity;
    const auto tryEdge = [&](const Vec3& from, const Vec3& to) {
        const Vec3 edge = to - from;
        const Vec3 onEdge = from + edge * std::clamp(Dot(point - from, edge) / Dot(edge, edge), 0.0f, 1.0f);
        if (const float squared = LengthSquared(point - onEdge); squared < least) {
            least = squared;
            closest = onEdge;
        }
    };
    tryEdge(a, b);
    tryEdge(b, c);
    tryEdge(c, a);
    return closest;
}

bool Triangle::Touches(const Vec3& center, float radius) const {
    // No point of the triangle is nearer than its plane, so this spares the edge search.
    if (std::abs(Dot(normal, center - a)) > radius)
        return false;
    const Vec3 gap = center - ClosestPoint(center);
    return Dot(gap, gap) <= radius * radius;
}

} // namespace engine::physics
