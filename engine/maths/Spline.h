// A smooth curve through knots, open or closed. Its t runs from 0 to 1 evenly along its length.
#pragma once

#include "engine/maths/Maths.h"

#include <span>
#include <vector>

namespace engine {

class Spline {
public:
    Spline() = default;
    explicit Spline(std::span<const Vec3> knots, bool closed = false) { SetKnots(knots, closed); }

    // The tangents follow from the neighbours. Allocates only when it has more knots than ever before.
    void SetKnots(std::span<const Vec3> knots, bool closed = false);
    std::span<const Vec3> Knots() const { return m_Knots; }
    float Length() const { return m_Samples.empty() ? 0 : m_Samples.back().distance; }

    // An open spline clamps t, a closed one repeats. Without knots the point is zero.
    Vec3 Point(float t) const;
    // Both have length 1; where the spline has no direction they are forward and up.
    Vec3 Tangent(float t) const;
    Vec3 Up(float t) const;

    float NearestT(const Vec3& point) const;
    // The t so many metres on, or back.
    float Advance(float t, float metres) const;

private:
    struct Sample {
        Vec3 point;
        float distance;
    };

    float Wrapped(float t) const;
    // Places count segments: 2.5 lies midway between the third and the fourth knot.
    float PlaceOf(float t) const;
    Vec3 PointAtPlace(float place) const;
    Vec3 DirectionAtKnot(int index) const;
    const Vec3& KnotAt(int index) const;
    int SegmentCount() const;

    std::vector<Vec3> m_Knots;
    std::vector<Sample> m_Samples;
    bool m_Closed = false;
};

} // namespace engine
