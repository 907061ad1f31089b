/*
 * Makes one graph out of separate road splines and finds ways through it. The constructor collects
 * the pieces, and JoinEnds gives ends that lie close together a common vertex number and adds the
 * edges. FindPath goes from two points to their nearest pieces, then to vertices and back to
 * knots; WritePath smooths that result and stores it in a spline. Vertices are compared on the
 * level, without height.
 */
#include "game/devtools/roads/RoadGraph.h"

#include "engine/scene/SplineContainer.h"
#include "game/devtools/roads/MapSpline.h"

namespace game {

namespace {

constexpr float k_SameVertex = 2.4f, k_LongestConnector = 4, k_SameKnot = 0.1f; // metres
constexpr size_t k_LongestLoop = 5;                                             // segments

Vec3 Level(const Vec3& point) {
    return {point.x, 0, point.z};
}

// Crosses two segments as seen from above, since the y of a cross product depends on x and z
// alone; the height comes from b. From (0, 0, 0) to (4, 2, 0) and from (2, 0, -1) to (2, 0, 1)
// both shares are 0.5, which gives (2, 2, 0).
std::optional<Vec3> LineIntersection(const Vec3& a, const Vec3& b, const Vec3& c, const Vec3& d) {
    const float denominator = Cross(b - a, d - c).y;
    if (Near(denominator, 0))
        return std::nullopt;
    const float alongFirst = Cross(c - a, d - c).y / denominator, alongSecond = Cross(c - a, b - a).y / denominator;
    const auto isWithin = [](float share) { return share >= -1e-4f && share <= 1 + 1e-4f; };
    return isWithin(alongFirst) && isWithin(alongSecond) ? std::optional(Level(a + (b - a) * alongFirst) + k_Up * b.y)
                                                         : std::nullopt;
}

auto NearestKnot(std::vector<Vec3>& knots, const Vec3& point) {
    return std::ranges::min_element(knots, {}, [&](const Vec3& knot) { return Distance(knot, point); });
}

} // namespace

RoadGraph::RoadGraph(std::span<const Ref<SplineContainer>> splineContainers) {
    // Roads without knots are left out, because JoinEnds reads the first and last knot of each
    // piece.
    for (const Ref<SplineContainer>& container : splineContainers)
        for (const Ref<MapSpline>& road : container->GetObject().GetAll<MapSpline>())
            if (std::vector<Vec3> knots = road->GetSplineInWorld(); !knots.empty())
                m_Pieces.push_back({road, std::move(knots)});
    JoinEnds();
}

void RoadGraph::JoinEnds() {
    // Each end carries a pointer to the start or end number in its piece, so m_Pieces must not
    // grow while these are in use.
    std::vector<std::pair<Vec3, int*>> ends;
    for (Piece& piece : m_Pieces)
        ends.insert(ends.end(), {{Level(piece.knots.front()), &piece.start}, {Level(piece.knots.back()), &piece.end}});
    std::ranges::stable_sort(ends, {}, [](const auto& end) { return LengthSquared(end.first); });

    std::vector<Vec3> founders, vertices; // of each vertex, its first end and its last
    for (const auto& [position, vertex] : ends) {
        const auto isNear = [&](const Vec3& founder) { return Distance(founder, position) < k_SameVertex; };
        *vertex = int(std::ranges::find_if(founders, isNear) - founders.begin());
        // Grows just when no founder was near. Ends at 10, 12 and 13 metres on one axis give two
        // vertices: 12 joins 10, but 13 is 3 from that founder and starts its own. Vertex 0 then
        // takes the position of its last end, 12.
        founders.resize(std::max<size_t>(founders.size(), *vertex + 1), position);
        vertices.resize(founders.size());
        vertices[*vertex] = position;
    }

    for (const Piece& piece : m_Pieces) {
        m_Graph.AddEdge(piece.start, piece.end, piece.road->LengthInWorld());
        if (piece.road->Bidirectional)
            m_Graph.AddEdge(piece.end, piece.start, piece.road->LengthInWorld());
    }
    // Bridges small gaps between pieces with two-way edges; in the example above, 12 and 13 get
    // one of length 1. These have no knots, so FindPath passes over them.
    for (int i = 0; i < int(vertices.size()); ++i)
        for (int j = i + 1; j < int(vertices.size()); ++j)
            if (const float gap = Distance(vertices[i], vertices[j]);
                gap <= k_LongestConnector && !m_Graph.HasEdge(i, j)) {
                m_Graph.AddEdge(i, j, gap);
                m_Graph.AddEdge(j, i, gap);
            }
}

const RoadGraph::Piece* RoadGraph::NearestPiece(const Vec3& point) const {
    const auto distance = [&](const Piece& piece) { return Distance(piece.road->NearestPoint(point), point); };
    return m_Pieces.empty() ? nullptr : &*std::ranges::min_element(m_Pieces, {}, distance);
}

Vec3 RoadGraph::NearestPoint(const Vec3& point) const {
    return m_Pieces.empty() ? point : NearestPiece(point)->road->NearestPoint(point);
}

// None for a connector. Of two pieces between the same vertices the later counts.
std::vector<Vec3> RoadGraph::KnotsBetween(int from, int to) const {
    for (auto piece = m_Pieces.rbegin(); piece != m_Pieces.rend(); ++piece) {
        if (piece->start == from && piece->end == to)
            return piece->knots;
        if (piece->start == to && piece->end == from && piece->road->Bidirectional)
            return {piece->knots.rbegin(), piece->knots.rend()};
    }
    return {};
}

std::vector<Vec3> RoadGraph::FindPath(const Vec3& startPoint, const Vec3& endPoint) const {
    const Piece *first = NearestPiece(startPoint), *last = NearestPiece(endPoint);
    // Also covers a graph without pieces, where both are null.
    if (first == last)
        return {};
    std::vector<int> path = m_Graph.FindShortestPath(first->start, last->start);
    // A search that fails returns the target alone, which then differs from the start.
    if (path.front() != first->start)
        return {};
    // The search runs between the start vertices, so a piece that the path doesn't cover is added
    // at its end. With pieces 1-2 and 3-4 the path 1, 5, 3 becomes 2, 1, 5, 3, 4, while 1, 2, 4, 3
    // stays as it is.
    if (path.size() == 1 || path[1] != first->end)
        path.insert(path.begin(), first->end);
    if (path[path.size() - 2] != last->end)
        path.push_back(last->end);

    std::vector<Vec3> way;
    for (size_t index = 1; index < path.size(); ++index) {
        std::vector<Vec3> knots = KnotsBetween(path[index - 1], path[index]);
        if (knots.empty())
            continue;
        if (index + 1 == path.size()) {
            // Cuts behind the knot nearest to the end point and moves that knot there: knots at 0,
            // 10, 20, 30 with the end at 18 become 0, 10, 18. The start is trimmed the same way
            // from the other side.
            knots.erase(NearestKnot(knots, NearestPoint(endPoint)) + 1, knots.end());
            knots.back() = NearestPoint(endPoint);
        }
        if (index == 1) {
            knots.erase(knots.begin(), NearestKnot(knots, NearestPoint(startPoint)));
            knots.front() = NearestPoint(startPoint);
        }
        // Neighbouring pieces meet in nearly the same knot, which would otherwise stand twice in
        // the way.
        while (!way.empty() && Distance(way.back(), knots.front()) < k_SameKnot)
            way.pop_back();
        way.insert(way.end(), knots.begin(), knots.end());
    }
    return way;
}

void RoadGraph::WritePath(const Vec3& startPoint, const Vec3& endPoint, SplineContainer& target, int index,
                          float maxAngle) const {
    std::vector<Vec3> knots = FindPath(startPoint, endPoint);
    // Both repairs run before the change to local space, as they rely on the world's level plane.
    // An empty path passes through them and leaves the target spline without knots.
    FixLocalIntersections(knots);
    FixSharpAngles(knots, maxAngle);
    for (Vec3& knot : knots)
        knot = target.GetObject().PointToLocal(knot);
    target.SetKnots(knots, index);
    if (knots.empty())
        Log::Warning("No path could be found!");
    else
        Log::Info("Road preview set successfully with road lenth: {} m.", int(target.Length(index)));
}

void RoadGraph::FixLocalIntersections(std::vector<Vec3>& knots) {
    for (size_t k = 0; k + 2 < knots.size(); ++k)
        for (size_t j = k + 2; j <= k + k_LongestLoop && j + 1 < knots.size(); ++j)
            if (const auto crossing = LineIntersection(knots[k], knots[k + 1], knots[j], knots[j + 1])) {
                // The crossing replaces knot k + 1, and the knots up to j go, which cuts the loop
                // out. If segment 0 crosses segment 3, knots 0 to 4 become 0, the crossing and 4.
                // Loops longer than k_LongestLoop stay.
                knots[k + 1] = *crossing;
                knots.erase(knots.begin() + k + 2, knots.begin() + j + 1);
                j = k + 1; // the same segment again
            }
}

void RoadGraph::FixSharpAngles(std::vector<Vec3>& knots, float maxAngle) {
    // The angle is the change of direction, 0 for straight on. Knots at 0, 10, 8, 20 on a line
    // turn by 180 degrees at 10, so it is dropped; the loop then tests the knot that moved into
    // its place. The first and last knots stay.
    for (size_t i = 1; i + 1 < knots.size(); ++i)
        while (i + 1 < knots.size() && Angle(Level(knots[i] - knots[i - 1]), Level(knots[i + 1] - knots[i])) > maxAngle)
            knots.erase(knots.begin() + i);
}

} // namespace game
