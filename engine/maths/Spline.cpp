/*
 * Lays a smooth curve through knots and measures it, so that t advances evenly along its length.
 * SetKnots samples the curve into a table of points and running distances. Point and Tangent send
 * t through PlaceOf, which looks up the distance in that table, and then through PointAtPlace,
 * which computes the position from the knots themselves. With fewer than two knots the table stays
 * empty and the length is 0, and the queries return fixed answers or the only knot.
 */
#include "engine/maths/Spline.h"

namespace engine {

namespace {
constexpr int k_SamplesPerSegment = 8;
}

void Spline::SetKnots(std::span<const Vec3> knots, bool closed) {
    m_Knots.assign(knots.begin(), knots.end());
    m_Closed = closed;
    m_Samples.clear();
    if (m_Knots.size() < 2)
        return;
    m_Samples.push_back({m_Knots.front(), 0});
    // PointAtPlace reads the knots and m_Closed, so both are set before this. On a closed spline
    // the last place wraps to 0, which ends the table on the first knot again.
    for (int i = 1; i <= SegmentCount() * k_SamplesPerSegment; ++i) {
        const Vec3 point = PointAtPlace(float(i) / k_SamplesPerSegment);
        m_Samples.push_back({point, m_Samples.back().distance + Distance(m_Samples.back().point, point)});
    }
}

Vec3 Spline::Point(float t) const {
    if (m_Samples.empty())
        return m_Knots.empty() ? Vec3(0) : m_Knots.front();
    return PointAtPlace(PlaceOf(t));
}

Vec3 Spline::Tangent(float t) const {
    if (m_Samples.empty())
        return k_Forward;
    constexpr float k_Reach = 0.02f; // of a segment
    const float place = PlaceOf(t);
    // At the ends of an open spline PointAtPlace clamps one of the two places, and the difference
    // becomes one-sided.
    const Vec3 tangent = Normalized(PointAtPlace(place + k_Reach) - PointAtPlace(place - k_Reach));
    return tangent == Vec3(0) ? k_Forward : tangent;
}

Vec3 Spline::Up(float t) const {
    const Vec3 up = Normalized(ProjectOnPlane(k_Up, Tangent(t)));
    // A vertical tangent leaves nothing of k_Up, so backward stands in.
    return up == Vec3(0) ? -k_Forward : up;
}

// It looks closely only at those stretches that can come as near as the nearest of their first samples.
float Spline::NearestT(const Vec3& point) const {
    constexpr size_t k_Stretch = 32; // chords
    constexpr float k_Slack = 0.01f; // m, for rounding
    float bound = k_Infinity;
    for (size_t first = 0; first < m_Samples.size(); first += k_Stretch)
        bound = std::min(bound, Distance(m_Samples[first].point, point) + k_Slack);

    float nearest = k_Infinity, distance = 0;
    for (size_t first = 0; first + 1 < m_Samples.size(); first += k_Stretch) {
        const size_t last = std::min(first + k_Stretch, m_Samples.size() - 1);
        // The curve gets no farther from its first sample than the length it covers: a stretch of
        // 20 m that starts 50 m away comes no nearer than 30 m.
        if (Distance(m_Samples[first].point, point) - (m_Samples[last].distance - m_Samples[first].distance) > bound)
            continue;
        for (size_t i = first; i < last; ++i) {
            const Sample &from = m_Samples[i], &to = m_Samples[i + 1];
            const Vec3 chord = to.point - from.point;
            // The lower limit avoids a division by zero where two samples coincide.
            const float share = Clamp01(Dot(point - from.point, chord) / std::max(LengthSquared(chord), 1e-12f));
            if (const float squared = LengthSquared(from.point + chord * share - point); squared < nearest) {
                nearest = squared;
                distance = Lerp(from.distance, to.distance, share);
            }
        }
    }
    return Length() > 0 ? distance / Length() : 0;
}

float Spline::Advance(float t, float metres) const {
    return Length() > 0 ? Wrapped(t + metres / Length()) : 0;
}

float Spline::Wrapped(float t) const {
    // On a closed spline 1 becomes 0, the same point.
    return std::isfinite(t) ? (m_Closed ? Repeat(t, 1) : Clamp01(t)) : 0;
}

float Spline::PlaceOf(float t) const {
    const float distance = Wrapped(t) * Length();
    const auto to =
        std::ranges::upper_bound(m_Samples.begin() + 1, m_Samples.end() - 1, distance, {}, &Sample::distance);
    const auto from = to - 1;
    return (float(from - m_Samples.begin()) + InverseLerp(from->distance, to->distance, distance)) /
           k_SamplesPerSegment;
}

// A cubic Hermite segment whose tangents are as long as its chord, so that uneven knots make no loops.
Vec3 Spline::PointAtPlace(float place) const {
    const float segments = float(SegmentCount());
    place = m_Closed ? Repeat(place, segments) : Clamp(place, 0, segments);
    // The very end of an open spline belongs to the last segment, with u at 1.
    const int segment = std::min(int(place), SegmentCount() - 1);
    const float u = place - float(segment), v = 1 - u;
    const Vec3 &from = KnotAt(segment), &to = KnotAt(segment + 1);
    const Vec3 bulge = u * v * (v * DirectionAtKnot(segment) - u * DirectionAtKnot(segment + 1));
    return from + (to - from) * SmoothStep(u) + bulge * Distance(from, to);
}

Vec3 Spline::DirectionAtKnot(int index) const {
    // Unit directions keep a distant neighbour from outweighing a near one. At an open end one
    // difference is zero and the other decides alone.
    return Normalized(Normalized(KnotAt(index) - KnotAt(index - 1)) + Normalized(KnotAt(index + 1) - KnotAt(index)));
}

const Vec3& Spline::KnotAt(int index) const {
    const int count = int(m_Knots.size());
    // Adding count keeps the remainder from going negative for index -1.
    return m_Knots[size_t(m_Closed ? (index + count) % count : Clamp(index, 0, count - 1))];
}

int Spline::SegmentCount() const {
    return int(m_Knots.size()) - (m_Closed ? 0 : 1);
}

} // namespace engine
