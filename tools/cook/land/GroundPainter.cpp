/*
 * Sorts the ground's triangles into road, mud, course, cliffs, beach, patches and regions, and
 * paints them face by face. Painted works on a copy of the mesh and takes one kind after another
 * out of it, so the order of the steps settles who owns a place. Water cuts another copy into
 * bands by depth. SurfaceOf names the surface of an uncut face with tests in nearly the same
 * order, so a change to one order belongs in the other too. Both use the private helpers that
 * measure distance to road, beach and course.
 */
#include "tools/cook/land/GroundPainter.h"

#include "engine/maths/Noise.h"

namespace engine {

namespace {

constexpr float k_CliffUpness = 0.8f; // the cosine of 37 degrees
constexpr float k_WallUpness = 0.62f; // bare, however flat the ground around it
constexpr float k_HighFace = 1.8f;
constexpr float k_BeachHeight = 0.4f;
constexpr float k_RegionOverlap = 24;  // no face of a region lies further beyond its end
constexpr float k_PatchOverlap = 10;   // nor one of a patch beyond its edge
constexpr float k_FarthestStrata = 62; // from the road; the fog has what lies beyond
// Multiplied into the grass; red loses most, which makes it cooler as well as darker.
constexpr Vec3 k_Lush{0.6f, 0.74f, 0.8f};
constexpr float k_LayerHeight = 1.25f;
constexpr float k_FoamDepth = 0.07f;
constexpr std::array k_WaterDepths{0.45f, 0.9f, 1.5f, 2.2f}; // where the water's colour takes a step

// Bare as a whole. A high face that were cut in two would leave a spike of grass on the rock.
bool IsWall(const Face& face) {
    // A face with an upness of 0.7 is a wall if it is 2 metres high, but not at 1 metre. That one
    // is left to the cut by corners in Painted.
    const auto [low, high] = std::minmax({face.corners[0].y, face.corners[1].y, face.corners[2].y});
    const float upness = Normalized(face.Cross()).y;
    return upness < k_WallUpness || (upness < k_CliffUpness && high - low > k_HighFace);
}

// Depends on the centre's place alone, so a face gets the same shade in every cook.
float FaceDice(const Face& face) {
    const Vec3i cell(face.Center() * 37.0f);
    return SignedDice(cell.x, cell.z, 3);
}

// Asks for one paint per face, at its centre, so faces stay flat in colour. With a jitter of 0.08,
// a die of 0.5 brightens by 4 percent; a jitter of 0 leaves the paint as it is.
void AddPainted(Shape& target, const Shape& part, float jitter, const std::function<Paint(Vec3)>& paintAt) {
    for (Face face : part.faces) {
        face.paint = paintAt(face.Center()).Shaded(1 + jitter * FaceDice(face));
        target.faces.push_back(face);
    }
}

} // namespace

// Keeps references to both arguments and to the recipe within the relief, so these must outlive
// the painter.
GroundPainter::GroundPainter(const Relief& relief, const GroundMesh& ground)
    : m_Relief(relief), m_Ground(ground), m_Land(relief.Recipe()), m_Bare(relief) {}

Shape GroundPainter::Painted() const {
    // A copy: neither the even crest nor the cuts reach m_Ground, on which heights and surfaces
    // are still looked up.
    Shape ground = m_Ground.Faces();
    ground.Move([&](Vec3 corner) { return OnEvenCrest(corner); });
    // CutOff splits faces where the function crosses zero, returns the negative part and leaves
    // the rest in `ground`. TakeIf moves whole faces. What is taken here is gone for all later
    // steps, so mud wins over road, and road over course.
    const Shape mud = ground.CutOff([&](Vec3 corner) { return m_Relief.MudDistance(corner) - 1; });
    const Shape road = ground.TakeIf([&](const Face& face) { return IsRoadBed(face.Center()); });
    const Shape course = ground.CutOff([&](Vec3 corner) { return BesideCourse(corner); });
    // Walls go first and whole, and the cut below then splits only what is left. A ditch adds up
    // to 1 to the upness: at 0.7 with 0.3 of ditch the sum is 1.0, above 0.8, and the ground
    // doesn't turn to cliff.
    Shape cliffs = ground.TakeIf([&](const Face& face) { return IsWall(face) && InDitch(face.Center()) < 0.5f; });
    cliffs.Add(
        ground.CutOff([&](Vec3 corner) { return m_Ground.UpnessAround(corner) + InDitch(corner) - k_CliffUpness; }));
    const Shape beach = ground.CutOff([&](Vec3 corner) { return AboveBeach(corner); });

    Shape painted = m_Bare.Footpaths(m_Ground.Faces());
    AddPainted(painted, road, 0, [&](Vec3 position) { return RoadPaint(position); });
    AddPainted(painted, mud, 0.08f, [&](Vec3) { return m_Land.palette["mud"]; });
    AddPainted(painted, WetMud(mud), 0.03f, [&](Vec3) { return m_Land.palette["mud"].Shaded(0.62f); });
    AddPainted(painted, course, 0.04f, [&](Vec3) { return m_Land.palette["course"]; });
    // Takes its faces out of `cliffs`, so where two strata overlap the first one has them.
    // Whatever no strata claims is painted by CliffPaint further down.
    for (const LandRecipe::Strata& strata : m_Land.strata)
        painted.Add(Layered(cliffs.TakeIf([&](const Face& face) {
            const Vec3 center = face.Center();
            return strata.stretch.Holds(m_Relief.RegionZ(center)) &&
                   std::abs(m_Relief.SideOf(center)) < k_FarthestStrata;
        }),
                            strata));
    AddPainted(painted, cliffs, 0.14f, [&](Vec3 position) { return CliffPaint(position); });
    AddPainted(painted, beach, 0.04f, [&](Vec3) { return m_Land.palette["sand"]; });
    // Walked from last to first: where patches overlap, the later one in the recipe gets the
    // ground.
    for (auto patch = m_Land.patches.rbegin(); patch != m_Land.patches.rend(); ++patch) {
        // A coarse choice by one corner, which spares the rest of the ground the cut. What the cut
        // leaves over must go back into `ground` below, or there would be holes around the patch.
        Shape near =
            ground.TakeIf([&](const Face& face) { return m_Bare.Outside(*patch, face.corners[0]) < k_PatchOverlap; });
        AddPainted(painted, near.CutOff([&](Vec3 corner) { return m_Bare.Outside(*patch, corner); }), 0.05f,
                   [&](Vec3 position) {
                       return patch->first.MixedWith(
                           patch->second,
                           SmoothStep(0.5f + ValueNoise(position.x / 6, position.z / 8, m_Land.seed + 62)));
                   });
        ground.Add(near);
    }
    // Each region takes all that is left before the next one begins, so they must be sorted by z.
    // With regions at 0 and 300, the first also gets what lies before 0, and the last runs to
    // infinity and leaves nothing unpainted.
    for (size_t i = 0; i < m_Land.regions.size(); ++i) {
        const float end = i + 1 < m_Land.regions.size() ? m_Land.regions[i + 1].z : k_Infinity;
        // Chosen by plain z but cut by RegionZ, which may differ from it; the overlap has to cover
        // that difference.
        Shape near = ground.TakeIf([&](const Face& face) { return face.Center().z < end + k_RegionOverlap; });
        const Shape grass = near.CutOff([&](Vec3 corner) { return m_Relief.RegionZ(corner) - end; });
        ground.Add(near);
        AddPainted(painted, grass, 0.04f, [&](Vec3 position) { return GrassPaint(position, m_Land.regions[i]); });
    }
    return painted;
}

Shape GroundPainter::Water() const {
    const auto levelAt = [&](Vec3 position) { return m_Relief.WaterLevel(m_Relief.SideOf(position), position.z); };

    // With the depth in the place of y, the colours' borders are plain cuts. The rim is tucked under the shore.
    Shape depths = m_Ground.Faces();
    // From here on y is a depth, positive under water. addBand passes such corners to levelAt, so
    // the water level may not depend on y.
    depths.Move([&](Vec3 corner) { return Vec3(corner.x, levelAt(corner) - corner.y, corner.z); });
    // The part that is cut off, ground more than 4 centimetres above the water, is dropped.
    depths.CutOff([](Vec3 corner) { return corner.y + 0.04f; });

    Shape water;
    const auto addBand = [&](Shape band, const Paint& paint) {
        band.Move([&](Vec3 corner) { return Vec3(corner.x, levelAt(corner), corner.z); });
        AddPainted(water, band, 0.015f, [&](Vec3) { return paint; });
    };
    addBand(depths.CutOff([](Vec3 corner) { return corner.y - k_FoamDepth; }), m_Land.palette["foam"]);
    // Each cut takes what is shallower than `depth` from the remainder, so depths must ascend. A
    // depth of 1 falls into the third band, with step 2 of 4: half shallows, half water. Past 2.2
    // it is all water.
    for (float step = 0; const float depth : k_WaterDepths)
        addBand(depths.CutOff([&](Vec3 corner) { return corner.y - depth; }),
                m_Land.palette["shallows"].MixedWith(m_Land.palette["water"], step++ / k_WaterDepths.size()));
    addBand(std::move(depths), m_Land.palette["water"]);
    return water;
}

// Judges a whole face by its centre and its own normal, while Painted cuts through faces, so the
// two can differ by part of a face along a border. A patch that names no surface leaves the choice
// to its region.
std::string GroundPainter::SurfaceOf(const Face& face) const {
    const Vec3 center = face.Center();
    if (m_Relief.MudDistance(center) < 1)
        return k_MudSurface;
    if (IsRoadBed(center))
        return PavingAt(center).surface;
    if (BesideCourse(center) < 0)
        return "road";
    if (Normalized(face.Cross()).y < k_CliffUpness)
        return "rock";
    if (AboveBeach(center) < 0)
        return "sand";
    const LandRecipe::Patch* patch = m_Bare.PatchAt(center);
    return patch && !patch->surface.empty() ? patch->surface : m_Relief.RegionAt(center).surface;
}

bool GroundPainter::IsRoadBed(Vec3 position) const {
    // Ground under a deck isn't road, except for the last metre at each end, where road and bridge
    // meet. A deck from 100 to 120 spares what lies between 101 and 119.
    const auto spans = [&](const Stretch& deck) { return position.z > deck.from + 1 && position.z < deck.to - 1; };
    return m_Relief.Margin(m_Relief.SideOf(position), position.z) < Relief::k_Verge &&
           std::ranges::none_of(m_Land.decks, spans);
}

// Negative from 0.4 metres above the water downwards, so the bed under the water counts as beach
// too.
float GroundPainter::AboveBeach(Vec3 position) const {
    return position.y - m_Relief.WaterLevel(m_Relief.SideOf(position), position.z) - k_BeachHeight;
}

// From 0 to 1. The course's ditches are dug and not hewn: in their small faces, layers of rock would show as teeth.
float GroundPainter::InDitch(Vec3 position) const {
    // Full within 6 metres of the course's edge and a metre below the road's profile; gone at 9
    // metres or at the height of the profile. At 7.5 metres the first factor is a half.
    return SmoothStep((9 - BesideCourse(position)) / 3) * SmoothStep(m_Land.profile.At(position.z) - position.y);
}

// Negative on the course itself, zero at its edge.
float GroundPainter::BesideCourse(Vec3 position) const {
    return m_Relief.CourseDistance(m_Relief.SideOf(position), position.z) -
           (m_Land.course ? m_Land.course->halfWidth : 0);
}

// The noise bends the border between two pavings. RoadPaint and SurfaceOf both come through here,
// so colour and surface change along the same ragged line.
const LandRecipe::Paving& GroundPainter::PavingAt(Vec3 position) const {
    return m_Land.PavingAt(position.z + 5 * ValueNoise(position.x / 2.5f, position.z / 3, m_Land.seed + 35));
}

Paint GroundPainter::RoadPaint(Vec3 position) const {
    const LandRecipe::Paving& paving = PavingAt(position);
    const float side = m_Relief.SideOf(position);
    const Vec3i cell(position * 37.0f);
    const Paint paint = paving.paint.Shaded(1 + paving.mottling * SignedDice(cell.x, cell.z, 3) +
                                            0.05f * ValueNoise(position.x / 5, position.z / 9, m_Land.seed + 36));
    const Paint grass = GrassPaint(position, m_Relief.RegionAt(position));
    // Beyond the edge the paving is darkened and gets a little grass. Within it, a road with
    // tracks has a grassy strip up to 0.5 from the middle and a lighter rut from there to 1.15;
    // the rest is plain.
    if (m_Relief.Margin(side, position.z) > 0)
        return paint.Shaded(0.6f).MixedWith(grass, 0.12f);
    if (paving.tracks && std::abs(side) < 0.5f)
        return paint.MixedWith(grass, 0.35f + 0.3f * ValueNoise(0, position.z / 7, m_Land.seed + 37));
    return paving.tracks && std::abs(side) < 1.15f ? paint.Shaded(1.08f) : paint;
}

Paint GroundPainter::GrassPaint(Vec3 position, const LandRecipe::Region& region) const {
    const float patch = ValueNoise(position.x / 19, position.z / 19, m_Land.seed + 21) +
                        0.35f * ValueNoise(position.x / 6, position.z / 6, m_Land.seed + 22);
    const float side = m_Relief.SideOf(position), margin = m_Relief.Margin(side, position.z);

    // Lush places are darker and cooler. They grow towards the camera, so that the picture has a foot to stand on.
    const float lush = SmoothStep(
        (ValueNoise(position.x / 7, position.z / 10, m_Land.seed + 24) - 0.25f + 0.6f * SmoothStep((side - 6) / 20)) /
        0.5f);
    Paint grass = region.first.MixedWith(region.second, SmoothStep(0.5f + patch));
    grass.color *= glm::mix(Vec3(1), k_Lush, lush);
    // Fields lie on the far side only, and the first crop that the region grows decides. Its
    // colour fades in around the plant's margin, for a margin of 3 from 2.5 to 3.5, and out again
    // between 34 and 42.
    for (const LandRecipe::Plant& plant : m_Land.plants)
        if (plant.habit == LandRecipe::Habit::Crop && side < 0 && region.flora.contains(plant.name))
            return grass.MixedWith(m_Land.palette["crop"].Shaded(1 + 0.12f * patch),
                                   SmoothStep(margin - plant.margin + 0.5f) * (1 - SmoothStep((margin - 34) / 8)));
    return grass;
}

Paint GroundPainter::CliffPaint(Vec3 position) const {
    // One shade per layer of 1.25 metres, whatever the x and z, so bands run level across all
    // faces: a height of 2.6 is in layer 2.
    const float layer = SignedDice(FloorToInt(position.y / k_LayerHeight), 0, m_Land.seed + 23);
    return m_Relief.RegionAt(position).cliff.Shaded(1 + 0.16f * layer);
}

Shape GroundPainter::Layered(Shape cliffs, const LandRecipe::Strata& strata) const {
    // Counts in thicknesses above the land's water level, tilted along z by the dip and bent by
    // the noise.
    const auto layerAt = [&](Vec3 corner) {
        const float fold = 0.9f * ValueNoise(corner.x / 17, corner.z / 17, m_Land.seed + 25);
        return (corner.y - m_Land.waterLevel - strata.dip * (corner.z - strata.stretch.Middle()) + fold) /
               strata.thickness;
    };
    Shape layered;
    // Each round takes what lies below the layer's uneven top, and layer 0 all that is deeper too.
    // The loop ends when no rock is left, for which the thickness must be positive. Paints repeat:
    // with three of them, layer 4 has paint 1.
    for (int layer = 0; !cliffs.faces.empty(); ++layer) {
        const float top = float(layer) + 0.35f * SignedDice(layer, 0, m_Land.seed + 26);
        AddPainted(layered, cliffs.CutOff([&](Vec3 corner) { return layerAt(corner) - top; }), 0.04f,
                   [&](Vec3) { return strata.paints[size_t(layer) % strata.paints.size()]; });
    }
    return layered;
}

// The camera looks along the inner face of a pass's near wall, where every crag would be a dark sliver.
Vec3 GroundPainter::OnEvenCrest(Vec3 corner) const {
    constexpr Stretch k_Face{1.5f, 4.3f}; // margins
    constexpr float k_Waist = 2.2f, k_Crest = 3.4f;
    const float side = m_Relief.SideOf(corner), margin = m_Relief.Margin(side, corner.z);
    if (side < 0 || !k_Face.Holds(margin))
        return corner;
    // Without a near wall the corner stays put; the higher the wall, the closer the corner comes
    // to the even line.
    const float wall = SmoothStep(m_Land.SectionAt(corner.z).nearWall / 2);
    // Side less margin is the road's edge. Margins below 2.9 go to 2.2 and those above to 3.4, so
    // corners line up in two rows: with the edge at 4, a margin of 2 ends at side 6.2. The height
    // comes from the relief, without the mesh's crags.
    const float even = side - margin + (margin < k_Face.Middle() ? k_Waist : k_Crest);
    return wall == 0 ? corner : glm::mix(corner, m_Relief.Ground(even, corner.z), wall);
}

Shape GroundPainter::WetMud(Shape pits) const {
    // Smaller than the pit, which reaches to 1, so a rim of drier mud stays visible around the
    // sheet.
    Shape sheet = pits.CutOff([&](Vec3 corner) { return m_Relief.MudDistance(corner) - 0.8f; });
    sheet.Move([&](Vec3 corner) {
        // The nearest pit along z lends its depth: one 0.5 deep puts the sheet 5 centimetres below
        // the road's height. There must be a pit whenever the sheet has corners, as the minimum of
        // an empty range is undefined.
        const auto& pit =
            std::ranges::min(m_Land.pits, {}, [&](const auto& other) { return std::abs(other.z - corner.z); });
        return Vec3(corner.x, m_Relief.Road(m_Relief.SideOf(corner), corner.z).y - k_WetMudShare * pit.depth, corner.z);
    });
    return sheet;
}

} // namespace engine
