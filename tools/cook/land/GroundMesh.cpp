/*
 * Builds the triangles of the ground over a relief and answers what height and tilt they have at a
 * place. The constructor lays strips between neighbouring columns, from the road outwards. Tiler
 * splits them in plan, lifts their corners onto the relief and hands over the finished shape.
 * SortIntoSquares then files the faces by square, which At needs to find the triangle under a
 * point, and UpnessAround is built on At. Corners are worked out from column, row and seed alone,
 * so strips that share a column meet without gaps.
 */
#include "tools/cook/land/GroundMesh.h"

#include "engine/maths/Noise.h"

#include <bit>

namespace engine {

namespace {

// Must be a multiple of every row in k_Columns, so that all columns have a corner at both ends of
// the mesh.
constexpr int k_LongestRow = 8;
constexpr float k_NearestMargin = 68; // the camera never sees further to its own side
constexpr float k_SquareSize = 4;

// Lies at side = widths * the road's half width + offset, with a corner every `row` metres.
struct Column {
    // With a half width of 3, {1, 5.5f, 2} lies 8.5 metres from the middle, with a corner every 2
    // metres, before Corner shakes it.
    float widths, offset;
    int row;
};

// Rows must grow with the columns, or hillsides turn into spikes.
constexpr std::array<Column, 29> k_Columns{{
    {0, 0.5f, 1}, {0, 1.15f, 1}, {0.68f, 0, 1}, {1, 0, 1},     {1, 1, 1},   {1, 2.1f, 1}, {1, 3.5f, 1},  {1, 5.5f, 2},
    {1, 7.6f, 2}, {1, 9.8f, 2},  {1, 12, 2},    {1, 14.5f, 2}, {1, 18, 4},  {1, 22, 4},   {1, 26.5f, 4}, {1, 31, 4},
    {1, 36, 4},   {1, 43, 8},    {1, 51, 8},    {1, 59, 8},    {1, 68, 8},  {1, 77, 8},   {1, 87, 8},    {1, 97, 8},
    {1, 108, 8},  {1, 119, 8},   {1, 131, 8},   {1, 144, 8},   {1, 158, 8},
}};

// Distinct as long as rows stay within half a million of zero: column 2, row -1 gives 2000005.
int64_t SquareKey(int column, int row) {
    return int64_t{column} * 1000003 + row;
}

int SquareOf(float metres) {
    return FloorToInt(metres / k_SquareSize);
}

// Lays the triangles out in (side, z) and lifts them onto the relief.
class Tiler {
public:
    explicit Tiler(const Relief& relief) : m_Relief(relief), m_Seed(relief.Recipe().seed) {}

    // Columns are numbered outwards from 1 on the near side and from -1 on the far side; `far` lies at the lower side.
    void Strip(int far, int near, int from, int to) {
        // Steps by the coarser of both rows. The finer one may be no less than half of it, since a
        // fan has room for one extra corner.
        const int farRow = ColumnAt(far).row, nearRow = ColumnAt(near).row, row = std::max(farRow, nearRow);
        for (int z = from; z < to; z += row) {
            const Vec2 a = Corner(far, z), b = Corner(far, z + row), c = Corner(near, z + row), d = Corner(near, z);
            // The finer column has a corner halfway along this quad. Three triangles meet there,
            // so that the strip on its other side finds the same corner and no crack opens.
            if (farRow < row) {
                Fan(Corner(far, z + farRow), b, c, d, a);
            } else if (nearRow < row) {
                Fan(Corner(near, z + nearRow), d, a, b, c);
            } else if (IsCutFromAToC(a, b, c, d).value_or(Dice(far, z, m_Seed + 5) < 0.5f)) {
                Triangle({a, b, c});
                Triangle({a, c, d});
            } else {
                Triangle({a, b, d});
                Triangle({b, c, d});
            }
        }
    }

    Shape Take() { return std::move(m_Shape); }

private:
    static const Column& ColumnAt(int number) { return k_Columns[size_t(std::abs(number) - 1)]; }

    // Takes nothing but the column's number, the row and the recipe. Two strips ask for the
    // corners of their common column separately and must get the same answer.
    Vec2 Corner(int number, int row) const {
        const Column& column = ColumnAt(number);
        float offset = column.offset, z = float(row);
        if (column.widths == 1 && offset > Relief::k_Verge) {
            // Faces that are slender from above stand up like blades on a cliff.
            const LandRecipe::Section section = m_Relief.Recipe().SectionAt(z);
            // The steeper the section, the less a corner may stray: at a steepness of 1, `free` is
            // 0.3. The shift sideways is scaled by the gap to the next column inwards, which
            // exists because the first three columns have other widths than 1.
            const float steep = SmoothStep(number < 0 ? section.farSlope - 1 : section.nearWall / 2);
            const float free = 1 - 0.7f * steep;
            offset +=
                0.28f * free * (offset - ColumnAt(std::abs(number) - 1).offset) * SignedDice(number, row, m_Seed + 6);
            z += 0.3f * free * float(column.row) * SignedDice(number, row, m_Seed + 7);
        } else if (column.widths == 1) {
            offset += 0.22f * ValueNoise(float(number), z / 3, m_Seed + 8); // no road's edge is ruled
        }
        // The width is read at the shifted z, so the corner follows the road's edge where it
        // really lies.
        const float side = column.widths * m_Relief.Recipe().SectionAt(z).halfWidth + offset;
        return {number < 0 ? -side : side, z};
    }

    // On a cliff, the diagonal that runs along it: the other one would stand out as a blade.
    std::optional<bool> IsCutFromAToC(Vec2 a, Vec2 b, Vec2 c, Vec2 d) {
        // Compares the climb along both diagonals. If a and c differ by 3 metres and b and d by
        // 0.5, the result is 2.5 and the cut runs from b to d. Below a metre of difference there
        // is no answer, and Strip throws dice.
        const float steeper = std::abs(Lift(a).y - Lift(c).y) - std::abs(Lift(b).y - Lift(d).y);
        return std::abs(steeper) < 1 ? std::nullopt : std::optional(steeper < 0);
    }

    void Fan(Vec2 hub, Vec2 a, Vec2 b, Vec2 c, Vec2 d) {
        Triangle({hub, a, b});
        Triangle({hub, b, c});
        Triangle({hub, c, d});
    }

    // Whether an edge is halved depends on that edge alone, so both its triangles agree and no cracks open.
    void Triangle(std::array<Vec2, 3> corners) {
        // Of the edges that are too long for their place, the longest is halved, and both halves
        // go through the same test again. No limit is below 1.1 metres, which ends the recursion.
        int halved = -1;
        float longest = 0;
        for (int i = 0; i < 3; ++i) {
            const Vec2 from = corners[i], to = corners[(i + 1) % 3];
            if (const float length = Distance(from, to); length > longest && length > LongestEdge((from + to) / 2.0f))
                std::tie(halved, longest) = std::pair(i, length);
        }
        if (halved < 0) {
            m_Shape.AddTriangle(Lift(corners[0]), Lift(corners[1]), Lift(corners[2]));
            return;
        }
        // Brings the halved edge to the front without changing the winding, on which At and the
        // normals depend.
        std::rotate(corners.begin(), corners.begin() + halved, corners.end());
        const Vec2 middle = (corners[0] + corners[1]) / 2.0f;
        Triangle({corners[0], middle, corners[2]});
        Triangle({middle, corners[1], corners[2]});
    }

    // In metres, judged at the middle of an edge. With a course of half width 3, a place at
    // distance 8 is 5 beside it and gets 2.4. Along the creek the limit grows with x: 3.8 at x =
    // 40.
    float LongestEdge(Vec2 place) const {
        const auto& course = m_Relief.Recipe().course;
        const float besideCourse = m_Relief.CourseDistance(place.x, place.y) - (course ? course->halfWidth : 0);
        if (besideCourse < 28) // the camera comes close to what lies behind a course
            return besideCourse < 1 ? 1.1f : besideCourse < 7 ? 2.4f : 4.8f;
        return m_Relief.CreekDistance(place.x, place.y) < 1.2f ? 2.6f + 0.03f * std::abs(place.x) : 100;
    }

    // Keyed by the exact bits of the place, without tolerance, so triangles that share a corner
    // share one lifted point, and the relief is asked once for it.
    Vec3 Lift(Vec2 place) {
        const auto [entry, isNew] = m_Lifted.try_emplace(std::bit_cast<uint64_t>(std::array{place.x, place.y}));
        if (isNew)
            entry->second = Crag(place);
        return entry->second;
    }

    // The steeper the ground, the more its corners jut out: smooth slopes turn into rock faces.
    Vec3 Crag(Vec2 place) const {
        const float side = place.x, z = place.y;
        const Vec3 corner = m_Relief.Ground(side, z);
        // Zero up to a margin of 2 and within 7 metres of the course, so the road and its
        // surroundings stay as the relief has them. Ground under water is left alone as well.
        const float wild =
            SmoothStep(m_Relief.Margin(side, z) - 2) * SmoothStep((m_Relief.CourseDistance(side, z) - 7) / 3);
        if (wild == 0 || corner.y < m_Relief.WaterLevel(side, z))
            return corner;
        // The rise over one metre along each axis. Below 0.55 nothing juts out, and from 1.15 the
        // full 0.75 metres are in play; at 0.85 it is half of that.
        const float slope =
            std::hypot(m_Relief.Ground(side + 1, z).y - corner.y, m_Relief.Ground(side, z + 1).y - corner.y);
        const float jut = SignedDice(RoundToInt(side * 7), RoundToInt(z * 7), m_Seed + 13);
        return corner + k_Up * (0.75f * wild * SmoothStep((slope - 0.55f) / 0.6f) * jut);
    }

    const Relief& m_Relief;
    int m_Seed;
    Shape m_Shape;
    std::unordered_map<uint64_t, Vec3> m_Lifted;
};

} // namespace

GroundMesh::GroundMesh(const Relief& relief, Stretch stretch) {
    // Widened to whole rows of the longest kind: a stretch from -3 to 21 is laid from -8 to 24.
    const int from = k_LongestRow * FloorToInt(stretch.from / k_LongestRow);
    const int to = k_LongestRow * CeilToInt(stretch.to / k_LongestRow);
    Tiler tiler(relief);
    tiler.Strip(-1, 1, from, to);
    // Numbers start at 1 and the array at 0, so k_Columns[column] is the outer column of the
    // strip. The far side gets all columns, the near side stops at the margin of 68.
    for (int column = 1; column < int(k_Columns.size()); ++column) {
        tiler.Strip(-column - 1, -column, from, to);
        if (k_Columns[size_t(column)].offset <= k_NearestMargin)
            tiler.Strip(column, column + 1, from, to);
    }
    m_Shape = tiler.Take();
    SortIntoSquares();
}

// Looks in one square only, which is enough because faces are listed in all squares that their
// boxes touch. The first face that holds the point wins; along a shared edge the tolerance lets
// either one do.
std::optional<GroundMesh::Spot> GroundMesh::At(float x, float z) const {
    const auto square = m_Squares.find(SquareKey(SquareOf(x), SquareOf(z)));
    if (square == m_Squares.end())
        return std::nullopt;
    const auto isInside = [&](Vec3 from, Vec3 to) {
        return (to.z - from.z) * (x - from.x) - (to.x - from.x) * (z - from.z) >= -1e-4f;
    };
    for (const uint32_t index : square->second) {
        const Face& face = m_Shape.faces[index];
        if (const auto& [a, b, c] = face.corners; isInside(a, b) && isInside(b, c) && isInside(c, a)) {
            const Vec3 normal = glm::normalize(face.Cross());
            // Solves the face's plane for y. On a face that climbs a metre per metre along x, a
            // point 2 metres past corner a lies 2 above it.
            return Spot{a.y - (normal.x * (x - a.x) + normal.z * (z - a.z)) / normal.y, normal.y};
        }
    }
    return std::nullopt;
}

// Compares heights 1.2 metres to each side, and a place off the mesh counts as level with
// `position`. A climb of 1.2 metres over the 2.4 between both samples gives about 0.89.
float GroundMesh::UpnessAround(Vec3 position) const {
    constexpr float k_Reach = 1.2f;
    const auto heightAt = [&](float dx, float dz) {
        return At(position.x + dx, position.z + dz).value_or(Spot{position.y}).height;
    };
    return Normalized(Vec3(heightAt(-k_Reach, 0) - heightAt(k_Reach, 0), 2 * k_Reach,
                           heightAt(0, -k_Reach) - heightAt(0, k_Reach)))
        .y;
}

// Stores indices into m_Shape.faces, so it must run after the shape is complete, and the faces may
// not be reordered afterwards.
void GroundMesh::SortIntoSquares() {
    for (uint32_t index = 0; index < m_Shape.faces.size(); ++index) {
        const auto& [a, b, c] = m_Shape.faces[index].corners;
        const Vec3 low = glm::min(a, glm::min(b, c)), high = glm::max(a, glm::max(b, c));
        for (int column = SquareOf(low.x); column <= SquareOf(high.x); ++column)
            for (int row = SquareOf(low.z); row <= SquareOf(high.z); ++row)
                m_Squares[SquareKey(column, row)].push_back(index);
    }
}

} // namespace engine
