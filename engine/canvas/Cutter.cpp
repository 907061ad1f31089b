/*
 * Clips a triangle against the pushed outlines one after another and appends what remains as
 * triangles. Cut calls itself with the next outline for each piece that survives the current one,
 * and a piece that has passed them all is stored. The corners of all outlines lie in one vector,
 * so outlines must be popped in the reverse order of their pushing.
 */
#include "engine/canvas/Cutter.h"

namespace engine {
namespace {

constexpr float k_SmallestEdge = 1e-3f; // pixels

float Wedge(Vec2 a, Vec2 b) {
    return a.x * b.y - a.y * b.x;
}

// Convex. Each edge of an outline adds one corner at most.
struct Polygon {
    void Add(const OverlayVertex& vertex) {
        if (count < corners.size())
            corners[count++] = vertex;
    }

    // Corners beyond these are dropped. A triangle cut by an outline of 40 edges has 43 at most.
    std::array<OverlayVertex, 48> corners;
    size_t count = 0;
};

// Keeps what lies on the side of the line to which `inward` points, and moves the rest to `beyond`.
void Split(Polygon& polygon, Vec2 onLine, Vec2 inward, Polygon& beyond) {
    // Grows with the length of `inward`, which does no harm: only its sign and the ratio of two
    // depths are used.
    const auto depth = [&](const OverlayVertex& vertex) { return Dot(vertex.position - onLine, inward); };
    beyond.count = 0;
    if (std::ranges::all_of(std::span(polygon.corners.data(), polygon.count), [&](auto& it) { return depth(it) >= 0; }))
        return;
    const Polygon whole = polygon;
    polygon.count = 0;
    for (size_t i = 0; i < whole.count; ++i) {
        const OverlayVertex &from = whole.corners[i], &to = whole.corners[(i + 1) % whole.count];
        (depth(from) >= 0 ? polygon : beyond).Add(from);
        if ((depth(from) >= 0) == (depth(to) >= 0))
            continue;
        // The depths differ in sign here, so the divisor is never 0. Depths of 3 and -1 put the
        // crossing at 3 / 4 of the way.
        const float share = depth(from) / (depth(from) - depth(to));
        const OverlayVertex crossing{Lerp(from.position, to.position, share), Lerp(from.uv, to.uv, share),
                                     Lerp(from.color, to.color, share)};
        polygon.Add(crossing);
        beyond.Add(crossing);
    }
}

} // namespace

void Cutter::AddCorner(Vec2 corner) {
    Outline& outline = m_Cuts.back();
    // Sums a fan of triangles around the first corner. For a square of side 2 the four corners add
    // 0, 0, 4 and 4: twice its area.
    if (outline.end > outline.begin)
        outline.twiceArea += Wedge(m_Corners.back() - m_Corners[outline.begin], corner - m_Corners[outline.begin]);
    m_Corners.push_back(corner);
    ++outline.end;
}

void Cutter::Pop() {
    m_Corners.resize(m_Cuts.back().begin);
    m_Cuts.pop_back();
}

void Cutter::Cut(const Triangle& triangle, size_t index, std::vector<OverlayVertex>& pieces) {
    if (index == m_Cuts.size()) {
        pieces.insert(pieces.end(), triangle.begin(), triangle.end());
        return;
    }
    const Outline& outline = m_Cuts[index];
    const auto passOn = [&](const Polygon& part) {
        for (size_t i = 2; i < part.count; ++i)
            Cut({part.corners[0], part.corners[i - 1], part.corners[i]}, index + 1, pieces);
    };
    Polygon within, beyond;
    for (const OverlayVertex& vertex : triangle)
        within.Add(vertex);
    // A flat outline has no inside: as a hole it takes nothing away, otherwise it leaves nothing.
    if (outline.twiceArea == 0)
        return outline.isHole ? passOn(within) : void();

    for (size_t i = outline.begin; i < outline.end && within.count > 0; ++i) {
        const Vec2 along = m_Corners[i + 1 < outline.end ? i + 1 : outline.begin] - m_Corners[i];
        // So short an edge, as between repeated corners, gives no reliable direction.
        if (Length(along) < k_SmallestEdge)
            continue;
        // A quarter turn to the left points inward on a counter-clockwise outline; the sign turns
        // it round for a clockwise one.
        Split(within, m_Corners[i], Vec2(-along.y, along.x) * Sign(outline.twiceArea), beyond);
        // What lies beyond this edge is outside the hole and goes on. Later edges split only the
        // rest, so the pieces never overlap, and what is left at the end is dropped.
        if (outline.isHole)
            passOn(beyond);
    }
    if (!outline.isHole)
        passOn(within);
}

} // namespace engine
