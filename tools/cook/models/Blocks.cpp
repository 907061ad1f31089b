/*
 * Makes model parts out of plain numbers. Slab, Lathe and Tube lay out rings with equal counts of
 * corners and let Skin join them, Blob refines an icosahedron, and Tuft and Blades add loose
 * triangles that Dice varies by blade and seed. The ring forms and the ball go through FacingOut
 * at the end, so their winding needs only to agree within the shape. A slab's outline has to be
 * rounded first, then made anticlockwise, before Mitre and Triangulate may use it.
 */
#include "tools/cook/models/Blocks.h"

#include "engine/maths/Noise.h"

#include <numeric>

namespace engine::blocks {

namespace {

using Ring = std::vector<Vec3>;

constexpr float k_FullTurn = 2 * k_Pi;
constexpr float k_SingleCutRadius = 0.045f; // smaller roundings are one facet

// Twice the signed area of the triangle between a and b: above 0 when b lies anticlockwise of a.
float Wedge(Vec2 a, Vec2 b) {
    return a.x * b.y - a.y * b.x;
}

// The sign of the volume tells which way the faces look. That works only if they all agree, so
// lids and walls must be wound alike before this.
Shape FacingOut(Shape shape) {
    if (shape.SignedVolume() < 0)
        shape.TurnInsideOut();
    return shape;
}

// The walls between rings of equally many corners.
Shape Skin(const std::vector<Ring>& rings) {
    // The modulo closes the wall: of 8 corners, corner 7 joins corner 0. The order of the corners
    // must match from ring to ring, or the wall would twist.
    Shape shape;
    for (size_t r = 1; r < rings.size(); ++r)
        for (size_t i = 0, count = rings[r].size(); i < count; ++i)
            shape.AddQuad(rings[r - 1][i], rings[r - 1][(i + 1) % count], rings[r][(i + 1) % count], rings[r][i]);
    return shape;
}

std::vector<SlabCorner> RoundCorners(std::span<const SlabCorner> outline) {
    std::vector<SlabCorner> rounded;
    const size_t count = outline.size();
    for (size_t i = 0; i < count; ++i) {
        const SlabCorner &before = outline[(i + count - 1) % count], &corner = outline[i],
                         &after = outline[(i + 1) % count];
        if (corner.radius <= 0) {
            rounded.push_back(corner);
            continue;
        }
        // Two rounded neighbours share the edge between them.
        const auto room = [&](const SlabCorner& other) {
            // Shares the edge in proportion to the radii: on an edge of 1, radii of 0.3 and 0.1
            // get 0.75 and 0.25. Beside a sharp neighbour the whole edge is free.
            return Distance(corner.place, other.place) * corner.radius / (corner.radius + other.radius);
        };
        const Vec2 in = glm::normalize(corner.place - before.place), out = glm::normalize(after.place - corner.place);
        // Rounding errors can push the dot product just past 1, where acos would give NaN.
        const float turn = std::acos(std::clamp(Dot(in, out), -1.0f, 1.0f));
        // How far from the corner the arc begins and ends. For a right angle that is the radius
        // itself; where an edge is too short, the arc becomes smaller.
        const float reach = std::min({corner.radius * std::tan(turn / 2), room(before), room(after)});
        // About 30 degrees to a piece. The extra 0.01 keeps a right angle at 3 pieces when its
        // angle comes out slightly above 90.
        const int pieces = corner.radius < k_SingleCutRadius ? 1 : std::max(1, CeilToInt(glm::degrees(turn) / 30.01f));
        for (int piece = 0; piece <= pieces; ++piece) {
            // A rational quadratic Bézier curve with this middle weight is an arc of a circle.
            const float t = float(piece) / float(pieces);
            // Places are relative to the corner, so the middle weight counts only in the divisor.
            // At t = 0 the point lies `reach` before the corner, at t = 1 as far after it.
            const float start = (1 - t) * (1 - t), middle = 2 * t * (1 - t) * std::cos(turn / 2), end = t * t;
            rounded.push_back(
                {corner.place + reach * (end * out - start * in) / (start + middle + end), 0, corner.rounding});
        }
    }
    // Arcs that use up a whole edge meet in one point. Such twins have to go, as Mitre normalizes
    // the edge between neighbours; std::unique doesn't compare the last with the first.
    const auto same = [](const SlabCorner& a, const SlabCorner& b) { return Distance(a.place, b.place) < 1e-4f; };
    rounded.erase(std::unique(rounded.begin(), rounded.end(), same), rounded.end());
    if (same(rounded.front(), rounded.back()))
        rounded.pop_back();
    return rounded;
}

// The sum is twice the signed area, and only its sign matters.
void MakeAnticlockwise(std::vector<SlabCorner>& outline) {
    float area = 0;
    for (size_t i = 0; i < outline.size(); ++i)
        area += Wedge(outline[i].place, outline[(i + 1) % outline.size()].place);
    if (area < 0)
        std::ranges::reverse(outline);
}

// The way a corner of an anticlockwise outline goes when both its edges move inwards by 1.
Vec2 Mitre(const std::vector<SlabCorner>& outline, size_t index) {
    const size_t count = outline.size();
    const Vec2 in = glm::normalize(outline[index].place - outline[(index + count - 1) % count].place);
    const Vec2 out = glm::normalize(outline[(index + 1) % count].place - outline[index].place);
    // The sum of both inward normals, lengthened to move each edge by 1: for in (1, 0) and out (0,
    // 1) it is (-1, 1). The floor of 0.3 keeps sharp spikes from shooting far inwards.
    return Vec2(-in.y - out.y, in.x + out.x) / std::max(1 + Dot(in, out), 0.3f);
}

// Ear clipping of an anticlockwise outline.
std::vector<std::array<size_t, 3>> Triangulate(const std::vector<SlabCorner>& outline) {
    // Indices of the corners not yet cut off, still in outline order.
    std::vector<size_t> left(outline.size());
    std::iota(left.begin(), left.end(), 0);
    const auto earAt = [&](size_t i) {
        return std::array{left[(i + left.size() - 1) % left.size()], left[i], left[(i + 1) % left.size()]};
    };
    const auto isFree = [&](const std::array<size_t, 3>& ear) {
        const Vec2 a = outline[ear[0]].place, b = outline[ear[1]].place, c = outline[ear[2]].place;
        // An ear must turn left, and no other remaining corner may lie in it or on its edge.
        // Corners on a straight line are no ears.
        return Wedge(b - a, c - b) > 0 && std::ranges::none_of(left, [&](size_t other) {
                   const Vec2 p = outline[other].place;
                   return std::ranges::count(ear, other) == 0 && Wedge(b - a, p - a) >= 0 && Wedge(c - b, p - b) >= 0 &&
                          Wedge(a - c, p - c) >= 0;
               });
    };
    std::vector<std::array<size_t, 3>> triangles;
    while (left.size() >= 3) {
        size_t tip = 0;
        // If no ear is free, this stops at the last corner, which is cut off regardless. So each
        // round removes one corner and the loop ends, with n - 2 triangles for n corners.
        while (tip + 1 < left.size() && !isFree(earAt(tip)))
            ++tip;
        triangles.push_back(earAt(tip));
        left.erase(left.begin() + ptrdiff_t(tip));
    }
    return triangles;
}

std::vector<Vec3> BendCorners(std::span<const Vec3> path, float bend) {
    std::vector<Vec3> bent{path.front()};
    for (size_t i = 1; i + 1 < path.size(); ++i) {
        const auto towards = [&](Vec3 other) {
            // At most 0.48 of the way, so that the curves at both ends of a segment never cross. A
            // bend of 0.2 takes 0.2 of a segment of 1, but 0.48 of one of 0.3.
            return glm::mix(path[i], other, std::min(0.48f, bend / Distance(path[i], other)));
        };
        // A curved corner becomes four points on a quadratic Bézier curve with the old corner as
        // its control point; the path no longer passes through that corner.
        if (bend <= 0)
            bent.push_back(path[i]);
        else
            for (float t : {0.0f, 1 / 3.0f, 2 / 3.0f, 1.0f})
                bent.push_back(glm::mix(glm::mix(towards(path[i - 1]), path[i], t),
                                        glm::mix(path[i], towards(path[i + 1]), t), t));
    }
    bent.push_back(path.back());
    return bent;
}

Shape Icosahedron() {
    const auto around = [](int fifth, float y) {
        // The modulo gives the seam exactly the same corners as the start. The lower ring is
        // turned by half a fifth, so its corners lie between those of the upper one.
        const float angle = k_FullTurn * (float(fifth % 5) + (y < 0 ? 0.5f : 0)) / 5;
        return glm::normalize(Vec3(2 * std::cos(angle), y, 2 * std::sin(angle)));
    };
    Shape shape;
    for (int i = 0; i < 5; ++i) {
        shape.AddTriangle({0, 1, 0}, around(i + 1, 1), around(i, 1));
        shape.AddTriangle(around(i, 1), around(i + 1, 1), around(i, -1));
        shape.AddTriangle(around(i + 1, 1), around(i + 1, -1), around(i, -1));
        shape.AddTriangle({0, -1, 0}, around(i, -1), around(i + 1, -1));
    }
    return shape;
}

} // namespace

Shape Slab(std::span<const SlabCorner> outline, float width, float edgeRadius, int steps) {
    std::vector<SlabCorner> corners = RoundCorners(outline);
    MakeAnticlockwise(corners);
    // More than half the width would make the roundings of the two sides overlap.
    const float radius = std::min(edgeRadius, width / 2);
    if (steps <= 0 && radius > 0)
        steps = radius > k_SingleCutRadius ? 2 : 1;

    std::vector<Ring> rings;
    for (const int side : {-1, 1})
        for (int i = 0; i <= steps; ++i) {
            // The angle runs from a quarter turn to 0 on the left side and back up on the right,
            // so x never falls from ring to ring. At 0 the outline has its full size; at a quarter
            // turn it is drawn in by the radius. Two steps give six rings. Without steps, the max
            // avoids a division by zero.
            const float angle = k_FullTurn / 4 * float(side < 0 ? steps - i : i) / float(std::max(steps, 1));
            const float x = float(side) * (width / 2 - radius + radius * std::sin(angle));
            Ring& ring = rings.emplace_back();
            for (size_t c = 0; c < corners.size(); ++c) {
                const Vec2 place =
                    corners[c].place + Mitre(corners, c) * corners[c].rounding * radius * (1 - std::cos(angle));
                ring.emplace_back(x, place.y, place.x);
            }
        }

    Shape shape = Skin(rings);
    // Both end rings keep the outline's corner order, so one triangulation serves both lids. The
    // first is wound the other way round because it looks to the opposite side.
    for (const auto& [a, b, c] : Triangulate(corners)) {
        shape.AddTriangle(rings.front()[c], rings.front()[b], rings.front()[a]);
        shape.AddTriangle(rings.back()[a], rings.back()[b], rings.back()[c]);
    }
    return FacingOut(std::move(shape));
}

Shape Box(Vec3 size, float edgeRadius) {
    // Below half the smallest side, so that a flat strip remains on every face: a cube of 0.1 gets
    // at most 0.048.
    const float radius = std::min(edgeRadius, 0.48f * std::min({size.x, size.y, size.z})), half = size.z / 2;
    const std::array<SlabCorner, 4> outline{
        {{{-half, 0}, radius}, {{half, 0}, radius}, {{half, size.y}, radius}, {{-half, size.y}, radius}}};
    return Slab(outline, size.x, radius, 0);
}

Shape Lathe(std::span<const Vec2> profile, const LatheStyle& style) {
    std::vector<Vec2> closed(profile.begin(), profile.end());
    // Points on the axis give rings of no width, and the walls to them become the lids. A profile
    // that returns to its start needs none.
    if (profile.front() != profile.back()) {
        closed.insert(closed.begin(), Vec2(0, profile.front().y));
        closed.emplace_back(0, profile.back().y);
    }
    const float largest = std::ranges::max(profile, {}, [](Vec2 point) { return point.x; }).x;
    // pow would give NaN for a negative base with a broken exponent, so the sign is put back
    // afterwards. With a square of 0.5, the 0.71 of a diagonal becomes 0.84.
    const auto squared = [&](float value) { return std::copysign(std::pow(std::abs(value), style.square), value); };

    std::vector<Ring> rings;
    for (const Vec2& point : closed) {
        Ring& ring = rings.emplace_back();
        for (int k = 0; k < style.sides; ++k) {
            // The half step turns flat sides, not corners, towards the axes when there are four
            // sides.
            const float angle = k_FullTurn * (float(k) + 0.5f) / float(style.sides);
            // Shrinks along with the radius, so that the middle of a lid stays one point.
            const Vec2 zigzag = k % 2 == 1 ? style.zigzag * point.x / largest : Vec2(0);
            const float radius = point.x * (1 - zigzag.x);
            ring.emplace_back(radius * squared(std::cos(angle)), point.y + zigzag.y, radius * squared(std::sin(angle)));
        }
    }
    return FacingOut(Skin(rings));
}

Shape Tube(std::span<const Vec3> path, const TubeStyle& style) {
    const std::vector<Vec3> points = BendCorners(path, style.bend);
    const size_t last = points.size() - 1, sides = size_t(style.sides);
    // A ring with all its corners in one point closes the start; the one added after the loop
    // closes the end.
    std::vector<Ring> rings{Ring(sides, points.front())};
    // A start that ran along the path would vanish when its share of `along` is taken off, so y
    // replaces x for paths that set out nearly along x.
    Vec3 side = std::abs(glm::normalize(points[1] - points[0]).x) < 0.9f ? Vec3(1, 0, 0) : Vec3(0, 1, 0);
    for (size_t i = 0; i <= last; ++i) {
        // Taken from the point before to the point after, which tilts the ring between both
        // segments at a bend. The ends have only one segment to follow.
        const Vec3 along = glm::normalize(points[std::min(i + 1, last)] - points[i == 0 ? 0 : i - 1]);
        side = glm::normalize(side - along * Dot(side, along)); // carried along, so that the pipe doesn't twist
        // Goes by the count of points, not by length, so a taper is quicker where a bend puts
        // points close together.
        const float radius = LerpUnclamped(style.startRadius, style.endRadius, float(i) / float(last));
        Ring& ring = rings.emplace_back();
        for (size_t k = 0; k < sides; ++k) {
            const float angle = k_FullTurn * (float(k) + 0.5f) / float(sides);
            ring.push_back(points[i] + radius * (side * std::cos(angle) + glm::cross(along, side) * std::sin(angle)));
        }
    }
    rings.emplace_back(sides, points.back());
    return FacingOut(Skin(rings));
}

Shape Blob(Vec3 size, int splits) {
    Shape ball = Icosahedron();
    for (int i = 0; i < splits; ++i) {
        Shape finer;
        for (const Face& face : ball.faces) {
            const auto& [a, b, c] = face.corners;
            // Normalizing lifts the middles of the edges onto the unit sphere. Neighbouring faces
            // get the same middle for a shared edge, so no gaps open. The faces go from 20 to 80
            // to 320.
            const Vec3 ab = glm::normalize(a + b), bc = glm::normalize(b + c), ca = glm::normalize(c + a);
            finer.AddTriangle(a, ab, ca);
            finer.AddTriangle(b, bc, ab);
            finer.AddTriangle(c, ca, bc);
            finer.AddTriangle(ab, bc, ca);
        }
        ball = std::move(finer);
    }
    ball.Move([&](Vec3 corner) { return corner * size / 2.0f; });
    return FacingOut(std::move(ball));
}

Shape Tuft(Vec3 size, int blades, int seed) {
    const auto outwards = [](float turns) {
        return Vec3(std::cos(k_FullTurn * turns), 0, std::sin(k_FullTurn * turns));
    };
    Shape shape;
    for (int blade = 0; blade < blades; ++blade) {
        // Each blade starts from its own share of the turn, so they don't bunch up: of five, blade
        // 2 starts from 0.4.
        const float turns = (float(blade) + Dice(blade, 0, seed)) / float(blades);
        const Vec3 foot = outwards(turns) * size.x * (0.3f + 0.7f * Dice(blade, 1, seed));
        // The foot has no height, so the factor only leans the tip outwards.
        const Vec3 tip = 1.6f * foot + Vec3(0, size.y * (0.5f + 0.5f * Dice(blade, 2, seed)), 0);
        const std::array base{foot + outwards(turns) * size.z, foot + outwards(turns + 1 / 3.0f) * size.z,
                              foot + outwards(turns + 2 / 3.0f) * size.z};
        for (int side = 0; side < 3; ++side)
            shape.AddTriangle(base[side], tip, base[(side + 1) % 3]);
    }
    return shape;
}

Shape Blades(Vec3 size, int blades, float widestAt, int seed) {
    constexpr float k_GoldenAngle = 2.39996f; // spreads them evenly, as a sunflower does its seeds
    Shape shape;
    for (int blade = 0; blade < blades; ++blade) {
        const float angle = k_GoldenAngle * float(blade) + Dice(blade, 0, seed);
        // The root spreads the feet evenly over the area: of 100 blades, number 25 stands about
        // halfway out, around a quarter of the area.
        const float out = std::sqrt((float(blade) + Dice(blade, 1, seed)) / float(blades));
        const Vec3 foot = Vec3(std::cos(angle), 0, std::sin(angle)) * size.x * out;
        // Dice shortens grass by a weight of 0.55, and blades that are widest at the top by only
        // 0.1.
        const Vec3 tip = foot + k_Up * size.y * (1 - Lerp(0.55f, 0.1f, widestAt) * Dice(blade, 2, seed));
        const Vec3 widest = Lerp(foot, tip, widestAt), aside = k_Right * size.z / 2.0f;
        // Both triangles are wound to look the same way. FacingOut couldn't help here, as flat
        // blades enclose no volume. With widestAt at 0 the lower triangle has no area.
        shape.AddTriangle(widest - aside, tip, widest + aside);
        shape.AddTriangle(widest + aside, foot, widest - aside);
    }
    return shape;
}

} // namespace engine::blocks
