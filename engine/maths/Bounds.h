// A box along the axes. It starts empty.
#pragma once

#include "engine/maths/Maths.h"

namespace engine {

// Keeps two corners and derives the rest from them. The infinite start values make the first
// `Include` take over its point exactly, and including an empty box changes nothing. Boxes that
// only touch do overlap.
struct Bounds {
    Vec3 min{k_Infinity};
    Vec3 max{-k_Infinity};

    static Bounds Around(const Vec3& center, const Vec3& size) { return {center - size / 2.0f, center + size / 2.0f}; }
    static Bounds At(const Vec3& point) { return {point, point}; }

    bool IsEmpty() const { return min.x > max.x; }
    // Without the test, adding the two infinities would give NaN.
    Vec3 Center() const { return IsEmpty() ? Vec3(0) : (min + max) / 2.0f; }
    Vec3 Size() const { return IsEmpty() ? Vec3(0) : max - min; }

    void Include(const Vec3& point) { Include(Bounds{point, point}); }
    void Include(const Bounds& other) {
        min = glm::min(min, other.min);
        max = glm::max(max, other.max);
    }
    bool Contains(const Vec3& point) const { return Overlaps({point, point}); }
    bool Contains(const Bounds& other) const { return Contains(other.min) && Contains(other.max); }
    bool Overlaps(const Bounds& other) const {
        return min.x <= other.max.x && max.x >= other.min.x && min.y <= other.max.y && max.y >= other.min.y &&
               min.z <= other.max.z && max.z >= other.min.z;
    }

    Bounds Grown(float margin) const { return {min - margin, max + margin}; }
    // All that the box covers while it moves along the way.
    Bounds Swept(const Vec3& way) const { return {glm::min(min, min + way), glm::max(max, max + way)}; }
    // The box around this one after it has been moved.
    Bounds Transformed(const Mat4& matrix) const {
        // An empty box has centre and size zero, so it would otherwise come out as a point at the
        // matrix's translation.
        if (IsEmpty())
            return {};
        // Absolute values keep the sizes from cancelling out: a quarter turn about z makes (2, 4,
        // 6) into (4, 2, 6).
        const Mat3 reach(glm::abs(Vec3(matrix[0])), glm::abs(Vec3(matrix[1])), glm::abs(Vec3(matrix[2])));
        return Around(Vec3(matrix * Vec4(Center(), 1)), reach * Size());
    }
};

} // namespace engine
