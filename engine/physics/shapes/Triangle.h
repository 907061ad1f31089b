// One triangle of a collision shape. Its front is the side from which a, b, c run clockwise.
#pragma once

#include "engine/physics/shapes/Pose.h"

#include <optional>

namespace engine::physics {

struct Triangle {
    Vec3 a, b, c;
    Vec3 normal;

    // None if the corners span no area.
    static std::optional<Triangle> Through(const Vec3& a, const Vec3& b, const Vec3& c);
    // A mirroring scale keeps the front on the outside.
    std::optional<Triangle> Scaled(const Vec3& scale) const;

    Triangle From(const Vec3& origin) const { return {a - origin, b - origin, c - origin, normal}; }
    Bounds Extent() const { return {glm::min(a, glm::min(b, c)), glm::max(a, glm::max(b, c))}; }
    // Whether the point lies over or under the face, or on its rim.
    bool Covers(const Vec3& point) const {
        constexpr float k_Slack = -1e-6f; // so that no ray slips between two neighbours
        const Vec3 toA = a - point, toB = b - point, toC = c - point;
        return Dot(normal, Cross(toA, toB)) >= k_Slack && Dot(normal, Cross(toB, toC)) >= k_Slack &&
               Dot(normal, Cross(toC, toA)) >= k_Slack;
    }
    Vec3 ClosestPoint(const Vec3& point) const;
    bool Touches(const Vec3& center, float radius) const;
};

} // namespace engine::physics
