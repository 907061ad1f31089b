// A rectangle along the axes, y up.
#pragma once

#include "engine/core/Describe.h"
#include "engine/maths/Maths.h"

#include <array>

namespace engine {

// A distance for each side of a rectangle.
struct Sides {
    DESCRIBED(Sides)

    Vec2 LowerLeft() const { return {left, bottom}; }
    Vec2 UpperRight() const { return {right, top}; }
    Vec2 Sum() const { return LowerLeft() + UpperRight(); }
    bool operator==(const Sides&) const = default;

    float left = 0, right = 0, top = 0, bottom = 0;
};

struct Rect {
    Vec2 min{0.0f};
    Vec2 max{0.0f};

    Vec2 Size() const { return max - min; }
    // (0, 0) is the lower left corner, (1, 1) the upper right one.
    Vec2 At(Vec2 share) const { return min + Size() * share; }
    Vec2 Center() const { return At(Vec2(0.5f)); }
    // Clockwise from the lower left one.
    std::array<Vec2, 4> Corners() const { return {min, Vec2(min.x, max.y), max, Vec2(max.x, min.y)}; }
    bool Contains(Vec2 point) const {
        return point.x >= min.x && point.y >= min.y && point.x < max.x && point.y < max.y;
    }
    bool Overlaps(const Rect& other) const {
        return glm::all(glm::lessThan(min, other.max)) && glm::all(glm::lessThan(other.min, max));
    }
    Rect Grown(const Sides& by) const { return {min - by.LowerLeft(), max + by.UpperRight()}; }
    // The smallest one that holds this after the transformation.
    Rect Transformed(const Mat3& matrix) const;

    bool operator==(const Rect&) const = default;
};

inline Vec2 Transform(const Mat3& matrix, Vec2 point) {
    return matrix * Vec3(point, 1);
}

} // namespace engine
