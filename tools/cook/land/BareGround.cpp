/*
 * Works out where patches and footpaths lie on a land, and cuts the footpaths' faces out of the
 * ground. The constructor turns each path into short straight steps with outlines, which IsTrodden
 * and Footpaths then share. Patches aren't stored but tested against the recipe on each call.
 * Steps point into the recipe's footpaths, so the relief and its recipe must outlive this object
 * and stay unchanged.
 */
#include "tools/cook/land/BareGround.h"

#include "engine/maths/Noise.h"

namespace engine {

namespace {

constexpr float k_Lift = 0.008f; // below the marks of tyres
// Footpaths finds faces by one corner and looks this much further, so a larger ground face could
// be missed.
constexpr float k_LargestFace = 6;
constexpr float k_Mouth = 1.7f; // a footpath is so much wider where it ends

// Drops the height. The y of a flat vector is therefore the land's z, here and in the steps.
Vec2 Flat(Vec3 position) {
    return {position.x, position.z};
}

Vec2 LeftOf(Vec2 direction) {
    return glm::normalize(Vec2(-direction.y, direction.x));
}

// Cuts every corner off, and keeps the ends.
std::vector<Vec2> Rounded(const std::vector<Vec2>& line) {
    std::vector<Vec2> rounded{line.front()};
    for (size_t i = 1; i < line.size(); ++i)
        for (const float share : {0.25f, 0.75f})
            rounded.push_back(glm::mix(line[i - 1], line[i], share));
    rounded.push_back(line.back());
    return rounded;
}

} // namespace

BareGround::BareGround(const Relief& relief) : m_Relief(relief) {
    for (const LandRecipe::Footpath& path : relief.Recipe().footpaths)
        AddSteps(path);
}

void BareGround::AddSteps(const LandRecipe::Footpath& path) {
    std::vector<Vec2> line = Rounded(Rounded(path.places));
    // Done after the rounding, which works in the recipe's own coordinates.
    for (Vec2& place : line)
        place.x = m_Relief.X(place.x, place.y);
    const size_t last = line.size() - 1;
    const auto toEdge = [&](size_t i) {
        const float worn = 1 + 0.2f * ValueNoise(line[i].x / 2, line[i].y / 2, m_Relief.Recipe().seed + 60);
        // The direction runs from the point before to the one after, so two steps that meet share
        // the same edge points and leave no gap. Only the last point gets the wide mouth: a path 1
        // wide ends 1.7 wide.
        return LeftOf(line[std::min(i + 1, last)] - line[i == 0 ? 0 : i - 1]) * path.width / 2.0f *
               (i == last ? k_Mouth : worn);
    };
    for (size_t i = 0; i < last; ++i) {
        const Vec2 from = line[i], to = line[i + 1];
        m_Steps.push_back(
            {&path, from, to, {from - toEdge(i), to - toEdge(i + 1), to + toEdge(i + 1), from + toEdge(i)}});
    }
}

float BareGround::Step::DistanceTo(Vec3 position) const {
    const Vec2 way = to - from;
    return Distance(Flat(position), from + way * Clamp01(Dot(Flat(position) - from, way) / Dot(way, way)));
}

float BareGround::Outside(const LandRecipe::Patch& patch, Vec3 position) const {
    // Negative inside: for a stretch from 100 to 200, z = 190 gives 40 - 50 = -10 and z = 210
    // gives 10. Far outside, this alone is returned, which saves the side and the noise.
    const float along = std::abs(position.z - patch.stretch.Middle()) - patch.stretch.Length() / 2;
    if (along > patch.ragged + k_LargestFace)
        return along;
    const float across = std::abs(m_Relief.SideOf(position) - patch.sides.Middle()) - patch.sides.Length() / 2;
    return std::max(along, across) +
           patch.ragged * ValueNoise(position.x / 5, position.z / 5, m_Relief.Recipe().seed + 61);
}

const LandRecipe::Patch* BareGround::PatchAt(Vec3 position) const {
    const LandRecipe::Patch* found = nullptr;
    for (const LandRecipe::Patch& patch : m_Relief.Recipe().patches)
        if (Outside(patch, position) < 0)
            found = &patch;
    return found;
}

bool BareGround::IsTrodden(Vec3 position, float reach) const {
    // Measures from the middle line with the plain width, leaving out the wear and the wider
    // mouth.
    return std::ranges::any_of(
        m_Steps, [&](const Step& step) { return step.DistanceTo(position) < step.path->width / 2 + reach; });
}

Shape BareGround::Footpaths(const Shape& ground) const {
    std::vector<Face> byZ = ground.faces;
    const auto zOf = [](const Face& face) { return face.corners[0].z; };
    // The binary searches below need this order and the same key. Being stable, the sort keeps
    // faces of equal z in their given order.
    std::ranges::stable_sort(byZ, {}, zOf);

    Shape paths;
    for (const Step& step : m_Steps) {
        const float reach = k_LargestFace + step.path->width;
        Shape piece;
        piece.faces.assign(std::ranges::lower_bound(byZ, std::min(step.from.y, step.to.y) - reach, {}, zOf),
                           std::ranges::lower_bound(byZ, std::max(step.from.y, step.to.y) + reach, {}, zOf));
        for (size_t i = 0; i < step.outline.size(); ++i) {
            // The outline runs anticlockwise, so the left of each side is its inside, where the
            // function is positive. Four cuts leave just the part within the step.
            const Vec2 start = step.outline[i], inwards = LeftOf(step.outline[(i + 1) % step.outline.size()] - start);
            piece.CutOff([&](Vec3 corner) { return Dot(Flat(corner) - start, inwards); });
        }
        // Each path has a height of its own, so that two don't flicker where they meet.
        const auto number = float((step.path - m_Relief.Recipe().footpaths.data()) % 4);
        // The lifts are 0.008, 0.010, 0.012 and 0.014, and the fifth path starts again at the
        // first. The number is a float, since whole division by 4 would give 0.
        piece.Move([&](Vec3 corner) { return corner + k_Up * k_Lift * (1 + number / 4); });
        for (Face& face : piece.faces)
            face.paint = step.path->paint.Shaded(1 + 0.05f * ValueNoise(face.Center().x, face.Center().z, 0));
        paths.Add(piece);
    }
    return paths;
}

} // namespace engine
