/*
 * Turns splines into lists of points and joins them into one route that runs towards its end.
 * Sampling comes first; BuildPolyline then turns the pieces the right way round and strings them
 * together. The finished route answers where on it a position is nearest, and which point lies a
 * given distance further on. The order of the points is the direction of travel, which both
 * AdvanceAlong and the check for a reached end rely on.
 */
#include "game/screens/map/RouteLine.h"

#include "engine/scene/SplineContainer.h"

namespace game {

namespace {
constexpr float k_FewestSegments = 2, k_MostSegments = 512;
constexpr float k_Tiny = 0.0001f;
} // namespace

RouteLine RouteLine::SampleSpline(const SplineContainer& container) {
    const float wanted = std::ceil(container.Length() / SampleResolution);
    // A length that isn't finite can't be converted to a whole number and falls back to 2
    // segments. The result has 3 to 513 points, so it is never empty.
    const int segments =
        int(std::isfinite(wanted) ? Clamp(wanted, k_FewestSegments, k_MostSegments) : k_FewestSegments);
    const Vec3 scale = container.GetObject().LocalScale();
    RouteLine line;
    for (int i = 0; i <= segments; ++i)
        line.Points.push_back(scale * container.Local().Point(float(i) / float(segments)));
    return line;
}

RouteLine RouteLine::BuildPolyline(std::vector<RouteLine> fragments, const std::optional<Anchor>& anchor,
                                   const Vec3& truck) {
    // At least one fragment is required, and each must have points.
    const size_t last = fragments.size() - 1;
    if (anchor) {
        RouteLine& end = fragments[last];
        // A goal may lie in the middle of the line, which is then cut there. A gate, or a goal
        // that can't be cut at, just decides which end comes last.
        if (!anchor->isGoal || !end.TryCutAtGoal(anchor->position, last > 0 ? &fragments[last - 1] : nullptr, truck))
            end.EndNear(anchor->position);
        // Backwards, because each fragment is turned towards the start of its successor, which
        // must already have its final direction. Without an anchor the same is done forwards from
        // the truck.
        for (size_t i = last; i > 0; --i)
            fragments[i - 1].EndNear(fragments[i].Points.front());
    } else {
        for (size_t i = 0; i <= last; ++i)
            fragments[i].BeginNear(i == 0 ? truck : fragments[i - 1].Points.back());
    }
    RouteLine route;
    for (const RouteLine& fragment : fragments)
        route.Points.insert(route.Points.end(), fragment.Points.begin(), fragment.Points.end());
    return route;
}

bool RouteLine::TryCutAtGoal(const Vec3& goal, const RouteLine* previous, const Vec3& truck) {
    const Foot cut = NearestOnPolyline(goal);
    if (cut.distanceSquared > Square(MaxDistanceFromRouteMeters))
        return false;
    // The number of points before the cut. With five points and a cut in segment 1 it is 2: one
    // piece is points 0, 1 and the cut, the other is points 4, 3, 2 and the cut. Both thus end at
    // the goal.
    const ptrdiff_t before = ptrdiff_t(cut.segment) + 1;
    RouteLine fromStart{{Points.begin(), Points.begin() + before}}, fromEnd{{Points.rbegin(), Points.rend() - before}};
    fromStart.Points.push_back(cut.point);
    fromEnd.Points.push_back(cut.point);
    // A cut this close to an end isn't worth making; the line stays whole and the caller turns it.
    if (std::min(fromStart.Length(), fromEnd.Length()) < MinCutPieceMeters)
        return false;

    // The piece kept is the one that starts nearer to an end of the previous fragment or, if there
    // is none, the one that passes nearer to the truck.
    const auto remoteness = [&](const RouteLine& piece) {
        return previous ? previous->DistanceToNearerEnd(piece.Points.front())
                        : piece.NearestOnPolyline(truck).distanceSquared;
    };
    *this = remoteness(fromEnd) < remoteness(fromStart) ? std::move(fromEnd) : std::move(fromStart);
    return true;
}

void RouteLine::BeginNear(const Vec3& position) {
    if (LengthSquared(Points.back() - position) < LengthSquared(Points.front() - position))
        std::ranges::reverse(Points);
}

void RouteLine::EndNear(const Vec3& position) {
    if (LengthSquared(Points.front() - position) < LengthSquared(Points.back() - position))
        std::ranges::reverse(Points);
}

RouteLine::Foot RouteLine::NearestOnPolyline(const Vec3& position) const {
    Foot nearest;
    for (size_t i = 0; i + 1 < Points.size(); ++i) {
        const Vec3 along = Points[i + 1] - Points[i];
        const float lengthSquared = LengthSquared(along);
        // Points that practically coincide give no direction to project on, so the segment's start
        // is used.
        const float share = lengthSquared > k_Tiny ? Clamp01(Dot(position - Points[i], along) / lengthSquared) : 0;
        const Vec3 point = Points[i] + share * along;
        if (const float distanceSquared = LengthSquared(position - point); distanceSquared < nearest.distanceSquared)
            nearest = {i, point, distanceSquared};
    }
    return nearest;
}

Vec3 RouteLine::AdvanceAlong(const Foot& from, float metres) const {
    Vec3 point = from.point;
    // Whole segments are used up until the rest fits into one. With 20 m to go and 5 m left to the
    // next point, the result lies 15 m beyond that point. A route that is too short yields its
    // last point.
    for (size_t next = from.segment + 1; next < Points.size(); point = Points[next++]) {
        const float length = Distance(point, Points[next]);
        if (length >= metres)
            return Lerp(point, Points[next], length > k_Tiny ? metres / length : 0);
        metres -= length;
    }
    return Points.back();
}

float RouteLine::DistanceToNearerEnd(const Vec3& position) const {
    return std::min(Distance(position, Points.front()), Distance(position, Points.back()));
}

float RouteLine::Length() const {
    float length = 0;
    for (size_t i = 1; i < Points.size(); ++i)
        length += Distance(Points[i - 1], Points[i]);
    return length;
}

} // namespace game
