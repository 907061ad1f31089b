/*
 * Computes the height of a land's ground and water at any (side, z), where side is the distance
 * from the road's middle line. Ground starts from UncarvedHeight, which blends the road's bed into
 * the hills and the course, then cuts the creeks, levels the footings and sinks the pits. The
 * creek beds are traced from the uncarved land once, in the constructor, and both the ground and
 * the water read them, so that the two fit together. Apart from the constructor nothing changes
 * any state.
 */
#include "tools/cook/land/Relief.h"

#include "engine/maths/Noise.h"

namespace engine {

namespace {

constexpr float k_FarAway = 1e6f;
// The creek beds are tabulated between these sides, one height for each metre, 261 in all.
// CreekBed holds the outermost values beyond them.
constexpr float k_CreekSource = -180, k_CreekMouth = 80; // sides
constexpr float k_SteepestBank = 0.07f;
constexpr float k_RiverDepth = 3;
// A truck that has left the road towards the river gets back up for so many metres; further out it slides in.
constexpr float k_SteepestNearBank = 0.28f, k_NearBankWidth = 7;
constexpr float k_FordEvenness = 0.17f; // so much may its bed rise and fall under level water

struct Octave {
    float waveLength, height;
};
constexpr std::array<Octave, 4> k_Octaves{{{70, 4}, {27, 1.7f}, {11, 0.65f}, {4.5f, 0.2f}}};

// A sine wave that swells and dies away within 8 m of either end, so the bed gets no step there.
// Callers don't test the stretch, so outside it the result rests on SmoothStep giving 0 for
// negative arguments.
float Ripple(const LandRecipe::Shake& shake, float z) {
    const float along = z - shake.stretch.from;
    return shake.height * SmoothStep(along / 8) * SmoothStep((shake.stretch.to - z) / 8) *
           std::sin(2 * k_Pi * along / shake.waveLength);
}

// A creek crosses the road square and runs aslant beyond it.
float CreekMiddle(const LandRecipe::Creek& creek, float side) {
    // The clamp cancels the skew within 6 m of the road's middle. With a skew of 0.5 the creek
    // lies 5 m lower in z at side -16.
    return creek.z + creek.skew * (side - std::clamp(side, -6.0f, 6.0f));
}

// In half widths. A ford is the wide pool of a brook that is narrow above it.
float Offset(const LandRecipe::Creek& creek, float side, float z) {
    // A ford keeps its full width down to side -6 and narrows to 38 % of it by side -18.
    const float narrowed = creek.bridged ? 1 : 1 - 0.62f * SmoothStep((-side - 6) / 12);
    return (z - CreekMiddle(creek, side)) / (creek.halfWidth * narrowed);
}

float Across(const LandRecipe::Creek& creek, float side, float z) {
    return std::abs(Offset(creek, side, z));
}

// How far the far side rises above the road: after a flat it bends into a slope that levels off. Cliffs are ragged.
float FarRise(const LandRecipe::Section& section, float beyond, float ragged) {
    // Slopes up to 1 are hills and those from 2 on are full cliffs, whose foot the raggedness
    // shifts.
    const float cliff = SmoothStep(section.farSlope - 1);
    const float run = std::max(0.0f, beyond - section.farFlat - 1.4f * cliff * (1 + ragged));
    // The rise starts like a parabola and turns into the plain slope, so there is no edge where
    // the flat ends. With a slope of 0.5 and a run of 10 it is 0.5 * 100 / 20 = 2.5 m.
    const float rise = section.farSlope * run * run / (run + LerpUnclamped(10.0f, 1.5f, cliff));
    // This levels off towards farHeight, which must not be 0: with 20, a rise of 2.5 becomes 2.35.
    // The sign is put back because a negative slope makes the land fall.
    return std::copysign(section.farHeight * (1 - std::exp(-std::abs(rise) / section.farHeight)), rise);
}

// The near side falls to the river, which has another bank.
float NearHeight(const LandRecipe::Section& section, float beyond, float roadHeight, float waterLevel) {
    const float offshore = beyond - section.shore;
    const float fall =
        LerpUnclamped(roadHeight, waterLevel - 0.5f, SmoothStep((beyond - 3) / std::max(4.0f, section.shore - 3)));
    const float bank = LerpUnclamped(roadHeight - k_SteepestNearBank * beyond, waterLevel - 0.5f,
                                     SmoothStep((beyond - k_NearBankWidth) / 3));
    // The higher of the two lines wins, so a close shore can't make the first metres steeper than
    // the near bank. Both end 0.5 m under the water level; the river then deepens to 3 m under it,
    // and its other bank ends 3 - 4.5, that is 1.5 m above it.
    return std::max(fall, bank) - (k_RiverDepth - 0.5f) * SmoothStep(offshore / 7) +
           4.5f * SmoothStep((offshore - 30) / 14) +
           section.nearWall * SmoothStep(beyond / 2.2f) * (1 - SmoothStep((beyond - 5) / 8));
}

} // namespace

Relief::Relief(const LandRecipe& land) : m_Land(land) {
    // The beds must come first, because Ground reads them for the footings. Each footing takes its
    // height from ground that the ones before it have already levelled.
    for (const LandRecipe::Creek& creek : land.creeks)
        m_CreekBeds.push_back(TraceBed(creek));
    for (const LandRecipe::Point& point : land.points)
        if (const float radius = land.FootingOf(point); radius > 0)
            m_Footings.push_back({point.side, point.z, radius, Ground(point.side, point.z).y});
}

// Side is measured square to the road but z is kept, so the distance along x must be stretched, or
// the road would get narrower where it runs aslant. At a slope of 0.75, side 4 lies 5 m along x.
// SideOf undoes this at the same z.
float Relief::X(float side, float z) const {
    const float slope = m_Land.plan.SlopeAt(z);
    return m_Land.plan.At(z) + side * std::sqrt(1 + slope * slope);
}

float Relief::SideOf(Vec3 position) const {
    const float slope = m_Land.plan.SlopeAt(position.z);
    return (position.x - m_Land.plan.At(position.z)) / std::sqrt(1 + slope * slope);
}

float Relief::Heading(float z) const {
    return std::atan(m_Land.plan.SlopeAt(z));
}

// A point at side 0 gets no quarter turn and looks along the road.
float Relief::YawOf(const LandRecipe::Point& point) const {
    return Heading(point.z) - glm::sign(point.side) * k_Pi / 2 + point.turn * k_DegreesToRadians;
}

float Relief::Margin(float side, float z) const {
    return std::abs(side) - m_Land.SectionAt(z).halfWidth;
}

Vec3 Relief::Road(float side, float z) const {
    // The change of slope is averaged over 30 m, so that the road tilts gradually into a bend,
    // with the inner side low. The tilt is full from a bend of 0.01 per metre on. Beyond the verge
    // the height stays that of the verge.
    const float bend = (m_Land.plan.SlopeAt(z + 15) - m_Land.plan.SlopeAt(z - 15)) / 30;
    const float bank = -std::clamp(7 * bend, -k_SteepestBank, k_SteepestBank);
    const float reach = m_Land.SectionAt(z).halfWidth + k_Verge;
    return {X(side, z), m_Land.profile.At(z) + bank * std::clamp(side, -reach, reach), z};
}

Vec3 Relief::Ground(float side, float z) const {
    // Footings come after the creeks, so a levelled place stays level where a creek would cut into
    // it.
    float height = WithFootings(WithCreeks(UncarvedHeight(side, z), side, z), side, z);
    for (const LandRecipe::Pit& pit : m_Land.pits)
        if (const float along = std::abs(z - pit.z) / pit.halfLength; along < 1)
            height -= pit.depth * SmoothStep(2 - 2 * along) * (1 - SmoothStep((Margin(side, z) - k_Verge) / 3));
    return {X(side, z), height, z};
}

float Relief::WaterLevel(float side, float z) const {
    float level = m_Land.waterLevel;
    for (size_t i = 0; i < m_Land.creeks.size(); ++i)
        if (const float across = Across(m_Land.creeks[i], side, z);
            across < 1.2f) { // at its edges it dives into the banks, which are steep where it falls
            // The fall per metre of side deepens the dive: with 0.2 the surface drops by 3 m at
            // the edge.
            const float fall = CreekLevel(i, side - 0.5f) - CreekLevel(i, side + 0.5f);
            level = std::max(level, CreekLevel(i, side) - (2 + 5 * fall) * SmoothStep((across - 0.85f) / 0.35f));
        }
    if (const auto& course = m_Land.course;
        course && course->pool.Holds(z) && CourseDistance(side, z) < course->halfWidth + 7)
        level = std::max(level, m_Land.profile.At(course->pool.Middle()) + course->poolLevel);
    return level;
}

float Relief::CourseDistance(float side, float z) const {
    return m_Land.course && m_Land.course->stretch.Holds(z) ? std::abs(side - m_Land.course->plan.At(z)) : k_FarAway;
}

float Relief::CreekDistance(float side, float z) const {
    float distance = k_FarAway;
    for (const LandRecipe::Creek& creek : m_Land.creeks)
        distance = std::min(distance, Across(creek, side, z));
    return distance;
}

float Relief::CreekOffset(size_t creek, float side, float z) const {
    return Offset(m_Land.creeks[creek], side, z);
}

// A ford is one level pool, however the road is banked: rings and a reflection need that.
float Relief::CreekLevel(size_t creek, float side) const {
    const float evened = m_Land.creeks[creek].bridged ? 0 : k_FordEvenness;
    // Bed heights within the evenness of the one on the road give the same level, and greater ones
    // count only by their excess, so the surface has no step. A bed 0.1 m higher changes nothing;
    // one 0.5 m higher lifts the water by 0.33 m.
    const float onRoad = CreekBed(creek, 0), above = CreekBed(creek, side) - onRoad;
    return onRoad + (above - std::clamp(above, -evened, evened)) + m_Land.creeks[creek].waterDepth;
}

float Relief::MudDistance(Vec3 position) const {
    float distance = k_FarAway;
    for (const LandRecipe::Pit& pit : m_Land.pits)
        if (const float along = (position.z - pit.z) / pit.halfLength; std::abs(along) < 2) {
            const float across = SideOf(position) / (m_Land.SectionAt(position.z).halfWidth + 2.4f);
            const float ragged = 0.3f * ValueNoise(position.x / 2.6f, position.z / 2.6f, m_Land.seed + 50);
            // This is a sum of squares and not a length; without the raggedness, 1 is the rim of
            // an ellipse.
            distance = std::min(distance, along * along + across * across + ragged);
        }
    return distance;
}

float Relief::RegionZ(Vec3 position) const {
    return position.z + 11 * ValueNoise(position.x / 11, position.z / 11, m_Land.seed + 31);
}

float Relief::UncarvedHeight(float side, float z) const {
    const LandRecipe::Section section = m_Land.SectionAt(z);
    const float beyond = std::abs(side) - section.halfWidth - k_Verge, bed = RoadBed(side, z);
    // Neither hills nor the course may touch the road and its verge, even where the course runs
    // close by.
    if (beyond <= 0)
        return bed;
    return LerpUnclamped(bed, WithCourse(Hills(side, z, beyond), side, z), SmoothStep(beyond / section.cutting));
}

float Relief::RoadBed(float side, float z) const {
    const Vec3 road = Road(side, z);
    // Three samples spread a change of paving over 8 m.
    const float roughness =
        (m_Land.PavingAt(z - 4).roughness + m_Land.PavingAt(z).roughness + m_Land.PavingAt(z + 4).roughness) / 3;
    float height = road.y + roughness * ValueNoise(road.x / 2.3f, z / 2.3f, m_Land.seed + 9);
    for (const LandRecipe::Shake& shake : m_Land.shakes)
        height += Ripple(shake, z);
    return height;
}

float Relief::Hills(float side, float z, float beyond) const {
    // Reading the section further on with distance makes ridges run aslant.
    const LandRecipe::Section section = m_Land.SectionAt(z + 0.25f * std::min(beyond, 40.0f));
    const Polyline& profile = m_Land.profile;
    const float x = X(side, z), road = profile.At(z);

    // The land follows a calmer line than the road, which therefore runs through cuttings and on banks.
    const float calm =
        (profile.At(z - 40) + 2 * profile.At(z - 20) + 3 * road + 2 * profile.At(z + 20) + profile.At(z + 40)) / 9;
    // The first 2 m follow the road's own height, and from 27 m on the calm line holds alone.
    const float base = LerpUnclamped(road, calm, SmoothStep((beyond - 2) / 25));
    float height = side < 0 ? base + FarRise(section, beyond, ValueNoise(z / 13, x / 30, m_Land.seed + 12))
                            : NearHeight(section, beyond, base, m_Land.waterLevel);

    float bumps = 0;
    for (int i = 0; const auto [wave, size] : k_Octaves) {
        // Longer waves set in more slowly, the longest over 42 m and the shortest over 2.7 m, so
        // no large bump rises right beside the road. The shift and the seed keep the octaves from
        // repeating each other's pattern.
        bumps += size * SmoothStep(beyond / (0.6f * wave)) *
                 ValueNoise(x / wave + 17.3f * float(i), z / wave, m_Land.seed + i);
        ++i;
    }
    if (side > 0)
        bumps *= 0.5f * (1 - 0.6f * SmoothStep((beyond - section.shore + 6) / 8));

    for (const auto& [stretch, sides] : m_Land.yards) {
        // This is 1 within the yard and fades out over 12 m along z, 10 m towards lower sides and
        // 6 m towards higher ones.
        const float inside = SmoothStep((z - stretch.from + 12) / 12) * SmoothStep((stretch.to + 12 - z) / 12) *
                             SmoothStep((side - sides.from + 10) / 10) * SmoothStep((sides.to + 6 - side) / 6);
        height = LerpUnclamped(height, road, 0.9f * inside);
        bumps *= 1 - 0.92f * inside;
    }
    return height + section.bumpiness * bumps;
}

float Relief::WithCourse(float height, float side, float z) const {
    if (!m_Land.course || !m_Land.course->stretch.Holds(z))
        return height;
    const LandRecipe::Course& course = *m_Land.course;
    const float across = side - course.plan.At(z);
    // The course's profile counts from the road's height at the same z, and its bank tilts the bed
    // about its own middle line.
    const float bed =
        m_Land.profile.At(z) + course.profile.At(z) + course.bank.At(z) * across + Ripple(course.shake, z);
    return LerpUnclamped(bed, height, SmoothStep((std::abs(across) - course.halfWidth - 0.4f) / 6));
}

float Relief::WithCreeks(float height, float side, float z) const {
    for (size_t i = 0; i < m_Land.creeks.size(); ++i)
        if (const float across = Across(m_Land.creeks[i], side, z); across < 1)
            height = LerpUnclamped(height, CreekBed(i, side), SmoothStep((1 - across) * 1.65f));
    return height;
}

float Relief::WithFootings(float height, float side, float z) const {
    for (const Footing& footing : m_Footings) {
        const float slope = 2 + 0.6f * footing.radius; // its width
        if (std::abs(z - footing.z) > footing.radius + slope)
            continue;
        const float outside = std::hypot(side - footing.side, z - footing.z) - footing.radius;
        // The road and its verge are never levelled; a footing has its full effect from 2 m beyond
        // them.
        const float offRoad = SmoothStep((Margin(side, z) - k_Verge) / 2);
        height = LerpUnclamped(height, footing.height, offRoad * (1 - SmoothStep(outside / slope)));
    }
    return height;
}

// Traced upstream and never falling, so that the water never runs uphill.
std::vector<float> Relief::TraceBed(const LandRecipe::Creek& creek) const {
    std::vector<float> bed(size_t(k_CreekMouth - k_CreekSource) + 1);
    const LandRecipe::Section section = m_Land.SectionAt(creek.z);
    float height = m_Land.waterLevel - k_RiverDepth;
    for (size_t i = bed.size(); i-- > 0;) {
        const float side = k_CreekSource + float(i), z = CreekMiddle(creek, side);
        const float deeper = creek.bridged ? 1 : 1 + 1.2f * SmoothStep((Margin(side, z) - k_Verge) / 8);
        // Further out the river's other bank rises. Its height would lift the bed, and the maximum
        // would carry that all the way upstream.
        if (side < section.halfWidth + section.shore + 10)
            height = std::max(height, UncarvedHeight(side, z) - creek.depth * deeper);
        bed[i] = height;
    }
    return bed;
}

float Relief::CreekBed(size_t creek, float side) const {
    // The upper limit is one less than the mouth, so that index + 1 stays within the table.
    const float place = std::clamp(side, k_CreekSource, k_CreekMouth - 1) - k_CreekSource;
    const auto index = size_t(place);
    return LerpUnclamped(m_CreekBeds[creek][index], m_CreekBeds[creek][index + 1], place - std::floor(place));
}

} // namespace engine
