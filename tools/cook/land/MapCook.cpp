/*
 * Pictures a land from straight above on a flat sheet, and also makes the dark fog that covers it.
 * Coarse facets are laid out on the sheet, and each corner is taken back into the world to learn
 * its height, which decides between water, beach, cliff and grass. The ways go over that in thin
 * layers, then buildings and trees are tilted and stood in front. They share one list of taken
 * places, so whoever is placed first keeps the spot. Random choices come from the recipe's seed
 * together with a facet's number or a square's column and row.
 */
#include "tools/cook/land/MapCook.h"

#include "engine/maths/Color.h"
#include "engine/maths/Noise.h"
#include "tools/cook/photos/Photographer.h"

namespace engine {

namespace {

// Lengths on the sheet.
constexpr float k_GroundFacet = 34, k_FogFacet = 150, k_CornerRadius = 50;
constexpr float k_RoadWidth = 20, k_TrackWidth = 8, k_RoadEdge = 3.5f, k_TreeSpacing = 22;
// Things can therefore be shifted towards the eye to settle what hides what, without visibly
// moving or growing on the sheet. Stand relies on this.
constexpr float k_EyeDistance = 2e5f; // so far that there is no perspective
constexpr float k_MapPixels = 1.4f, k_FogPixels = 0.7f;

constexpr float k_Tilt = 28;                              // degrees from which things are seen above their level
constexpr float k_BuildingSize = 3.6f, k_TreeSize = 5.6f; // times their true size
constexpr float k_DetailSize = 1.5f;                      // times what a detailed sheet makes of the ground
constexpr float k_BeachHeight = 0.7f, k_DeepWater = 2.5f; // m
constexpr float k_FogOpacity = 0.93f;

Paint Painted(uint32_t rgb) {
    return {Color::FromRgb(rgb).Linear()};
}

} // namespace

// A recipe without a map throws here, from value(). The sheet's width comes from z and its height
// from x: 1000 m of road with `along` 2 make it 2000 wide.
MapCook::MapCook(const LandRecipe& recipe, const ModelBook& models)
    : m_Land(recipe), m_Map(recipe.map.value()), m_Relief(recipe), m_Shelf(models, recipe.palette),
      m_Size(m_Map.stretch.Length() * m_Map.along, m_Map.xs.Length() * m_Map.across) {}

// Buildings go before trees, since Stand turns away whatever comes too near an earlier thing.
// Clearing the list lets a second call start afresh; otherwise its buildings would find their own
// places taken.
PhotoData MapCook::Map() {
    Shape sheet = Ground();
    sheet.Add(Ways());
    m_Taken.clear();
    AddBuildings(sheet);
    AddTrees(sheet);
    return Photograph(sheet, k_MapPixels);
}

PhotoData MapCook::Fog() const {
    Shape sheet = Facets(k_FogFacet);
    for (int i = 0; Face & facet : sheet.faces)
        facet.paint = Painted(0x14161e).MixedWith(Painted(0x2c2f3a), Dice(i++, 0, m_Land.seed));
    PhotoData fog = Photograph(sheet, k_FogPixels);
    // The fog stays slightly transparent: a value of 255 in the fourth channel becomes 237.
    for (PhotoData::Pixel& pixel : fog.pixels)
        pixel[3] = uint8_t(pixel[3] * k_FogOpacity);
    return fog;
}

// Only the stretch along z counts. Past this limit the ground's facets double in size, the road
// runs to the end of the bounds, and props grow with the map instead of by a fixed factor.
bool MapCook::IsDetailed() const {
    return m_Map.along > k_BuildingSize;
}

// The height is dropped; `depth` replaces it and serves only to order layers, where a lower one is
// nearer to the eye. With a stretch from 0 to 1000 and `along` 2, z = 600 lands at x = (600 - 500)
// * 2 = 200.
Vec3 MapCook::OnSheet(Vec3 world, float depth) const {
    return {(world.z - m_Map.stretch.Middle()) * m_Map.along, (m_Map.xs.Middle() - world.x) * m_Map.across, depth};
}

// Undoes OnSheet for x and z, then asks the relief for the height there. The side has to be found
// first because the relief counts from the road, which may bend.
Vec3 MapCook::InWorld(Vec3 onSheet) const {
    const Vec3 flat(m_Map.xs.Middle() - onSheet.y / m_Map.across, 0, m_Map.stretch.Middle() + onSheet.x / m_Map.along);
    return m_Relief.Ground(m_Relief.SideOf(flat), flat.z);
}

// A corner's jitter depends only on its column and row, so neighbouring quads agree on it and
// leave no gap. It moves by at most 0.35 of a step each way, too little for two corners to change
// places.
Shape MapCook::Facets(float step) const {
    constexpr float k_Jitter = 0.7f;
    const auto corner = [&](int column, int row) {
        const Vec2 jitter(Dice(column, row, m_Land.seed), Dice(column, row, m_Land.seed + 1));
        return Vec3((Vec2(column, row) + (jitter - 0.5f) * k_Jitter) * step - m_Size / 2.0f, 0);
    };
    Shape facets;
    // The grid starts one step early and ends late so that jitter can't bare the sheet's edge. For
    // a height of 100 and a step of 34 the last row is 3; its far corners lie at 136, or 124.1 at
    // worst.
    for (int row = -1; float(row - 1) * step < m_Size.y; ++row)
        for (int column = -1; float(column - 1) * step < m_Size.x; ++column)
            facets.AddQuad(corner(column, row), corner(column, row + 1), corner(column + 1, row + 1),
                           corner(column + 1, row));
    return facets;
}

// The lens is just wide enough for the sheet's height at the eye's distance: a height of 400 gives
// 2 * atan(200 / 200000), about 0.11 degrees. The corner radius is turned from sheet lengths into
// pixels, here 50 * 1.4 = 70 for the map.
PhotoData MapCook::Photograph(const Shape& sheet, float pixelsPerUnit) const {
    return TakePhoto(sheet, {.size = glm::round(m_Size * pixelsPerUnit),
                             .toEye = -k_Forward * k_EyeDistance,
                             .lens = 2 * std::atan(m_Size.y / 2 / k_EyeDistance) * k_RadiansToDegrees,
                             .toSun = {-0.5f, 0.45f, -0.74f},
                             .shadows = 0,
                             .cornerRadius = k_CornerRadius * pixelsPerUnit});
}

// CutOff takes away the part where the function is below 0 and returns it. Water must go first:
// the beach is then cut from dry ground alone, while the other way round it would swallow the lake
// beds.
Shape MapCook::Ground() const {
    const auto aboveWater = [this](Vec3 onSheet) {
        const Vec3 world = InWorld(onSheet);
        return world.y - m_Relief.WaterLevel(m_Relief.SideOf(world), world.z);
    };
    Shape ground = Facets(IsDetailed() ? 2 * k_GroundFacet : k_GroundFacet);
    Shape water = ground.CutOff(aboveWater);
    Shape beach = ground.CutOff([&](Vec3 onSheet) { return InWorld(onSheet).y - m_Land.waterLevel - k_BeachHeight; });

    int count = 0;
    const auto dice = [&] { return Dice(++count, 1, m_Land.seed); };
    for (Face& facet : ground.faces)
        facet.paint = GroundPaint(facet, dice());
    for (Face& facet : beach.faces)
        facet.paint = m_Land.palette["sand"].Shaded(Lerp(0.95f, 1.1f, dice()));
    // Depth adds up to 0.6 of the deep colour and chance up to 0.2, so some of the shallows'
    // colour always remains. At 1.25 m the share is 0.3 to 0.5.
    for (Face& facet : water.faces)
        facet.paint = m_Land.palette["shallows"].MixedWith(
            m_Land.palette["water"], 0.6f * Clamp01(-aboveWater(facet.Center()) / k_DeepWater) + 0.2f * dice());
    ground.Add(beach);
    ground.Add(water);
    return ground;
}

// The facet is flat on the sheet, so its slope is measured on its corners in the world. Steeper
// than about 39 degrees counts as cliff. The test needs a normal that points up, which rests on
// the order of corners in Facets.
Paint MapCook::GroundPaint(const Face& facet, float dice) const {
    constexpr float k_CliffUpness = 0.78f;
    const Face lifted{{InWorld(facet.corners[0]), InWorld(facet.corners[1]), InWorld(facet.corners[2])}};
    const Vec3 normal = Normalized(lifted.Cross());
    const LandRecipe::Region& region = m_Relief.RegionAt(lifted.Center());
    const Paint paint = normal.y < k_CliffUpness ? region.cliff.Shaded(Lerp(0.55f, 0.9f, dice))
                                                 : region.first.MixedWith(region.second, dice);
    // Level ground gets 1.15. A normal with z = -0.6 leans to the left of the sheet and gets 1.45,
    // one with z = 0.6 gets 0.85.
    return paint.Shaded(1.15f - 0.5f * normal.z - 0.25f * normal.x); // slopes are lit from the upper left
}

// Three layers: the side track at -1, the road's darker edge at -2 and the road itself at -3,
// nearest to the eye. The edge is the same ribbon made wider, so 3.5 of it shows on both sides.
// Where several colours fit a spot, a bridge wins over mud and mud over a ford.
Shape MapCook::Ways() const {
    const auto plain = [](uint32_t rgb) { return [rgb](float) { return Painted(rgb); }; };
    const auto roadPaint = [this](float z) {
        const bool isMud =
            std::ranges::any_of(m_Land.pits, [z](auto& pit) { return std::abs(z - pit.z) < pit.halfLength; });
        const bool isBridge = std::ranges::any_of(m_Land.decks, [z](const Stretch& deck) { return deck.Holds(z); });
        const bool isFord = m_Relief.WaterLevel(0, z) > m_Relief.Road(0, z).y;
        return Painted(isBridge ? 0xc8935c : isMud ? 0x8a6446 : isFord ? 0x9fd0d0 : 0xf6e2b8);
    };
    const float width = std::max(k_RoadWidth, m_Land.SectionAt(m_Map.stretch.Middle()).halfWidth * m_Map.across);
    const Stretch road{m_Map.stretch.from, IsDetailed() ? m_Land.bounds.to : m_Map.stretch.to};
    const auto middle = [](float) { return 0.0f; };
    Shape ways = Ribbon(road, middle, width + 2 * k_RoadEdge, -2, plain(0x9a6e46));
    ways.Add(Ribbon(road, middle, width, -3, roadPaint));
    if (const auto& course = m_Land.course)
        ways.Add(
            Ribbon(course->stretch, [&](float z) { return course->plan.At(z); }, k_TrackWidth, -1, plain(0xd8b484)));
    return ways;
}

// A step is 4 units on the sheet, whatever the map's scale. Each cross-edge is square to the line
// between the points one step before and after it, and neighbouring quads compute the same edge,
// so bends stay closed. The last quad may run past the end by less than a step.
Shape MapCook::Ribbon(Stretch stretch, const std::function<float(float)>& sideAt, float width, float depth,
                      const std::function<Paint(float)>& paintAt) const {
    const float step = 4 / m_Map.along; // m
    const auto middleAt = [&](float z) { return OnSheet({m_Relief.X(sideAt(z), z), 0, z}, depth); };
    const auto leftAt = [&](float z) {
        const Vec3 along = Normalized(middleAt(z + step) - middleAt(z - step));
        return Vec3(-along.y, along.x, 0) * width / 2.0f;
    };
    Shape ribbon;
    for (float z = stretch.from; z < stretch.to; z += step)
        ribbon.AddQuad(middleAt(z) - leftAt(z), middleAt(z) + leftAt(z), middleAt(z + step) + leftAt(z + step),
                       middleAt(z + step) - leftAt(z + step), paintAt(z + step / 2));
    return ribbon;
}

void MapCook::AddBuildings(Shape& sheet) {
    constexpr float k_SmallestFooting = 2.2f, k_Landmark = 10; // m
    for (const LandRecipe::Point& point : m_Land.points) {
        const bool floats = std::ranges::count(m_Land.floating, point.model) > 0;
        // Small props would only clutter a coarse map, so there a model must float, need enough
        // clear ground or be large itself. The radius is asked for last, as that may have to build
        // the model.
        if (!point.model.empty() && (IsDetailed() || floats || m_Land.FootingOf(point) >= k_SmallestFooting ||
                                     m_Shelf.Get(point.model).radius > k_Landmark))
            Stand(sheet, m_Shelf.Get(point.model), {m_Relief.X(point.side, point.z), 0, point.z}, m_Relief.YawOf(point),
                  point.size * (IsDetailed() ? k_DetailSize * m_Map.along : k_BuildingSize));
    }
}

void MapCook::AddTrees(Shape& sheet) {
    constexpr float k_ThickestWood = 3.5f; // trees on 100 m²
    const Vec2i squares = m_Size / k_TreeSpacing;
    for (int row = 0; row < squares.y; ++row) {
        for (int column = 0; column < squares.x; ++column) {
            const auto dice = [&](int which) { return Dice(column, row, m_Land.seed + which); };
            const Vec3 place((Vec2(column, row) + Vec2(dice(2), dice(3))) * k_TreeSpacing - m_Size / 2.0f, 0);
            const Vec3 world = InWorld(place);
            const float side = m_Relief.SideOf(world);
            // Below the road, a tree would reach up over it.
            if ((side > -12 && side < 26) || world.y < m_Relief.WaterLevel(side, world.z) + k_BeachHeight ||
                m_Relief.CourseDistance(side, world.z) < 12)
                continue;
            const LandRecipe::Flora& flora = m_Relief.RegionAt(world).flora;
            const float clearing = Square(0.7f + ValueNoise(place.x / 110, place.y / 90, m_Land.seed));
            // The lot is spent on the densities in turn, and what is left over means no tree.
            // Where the noise is 0, `clearing` is 0.49 and the lot reaches 5.8; densities of 2 and
            // 1 then win about 34 and 17 squares in 100. A higher `clearing` makes empty squares
            // likelier.
            float lot = dice(4) * k_ThickestWood * (0.2f + 3 * clearing);
            for (const LandRecipe::Plant& plant : m_Land.plants) {
                const auto density = flora.find(plant.name);
                if (plant.habit == LandRecipe::Habit::Tree && density != flora.end() && (lot -= density->second) < 0) {
                    Stand(sheet, m_Shelf.Get(plant.models.front()), world, 6 * dice(5),
                          k_TreeSize * Lerp(0.8f, 1.1f, dice(6)));
                    break;
                }
            }
        }
    }
}

// Neighbours may overlap somewhat: radii of 20 and 10 need 16.5 between their middles, not 30. A
// thing without room is left out silently.
void MapCook::Stand(Shape& sheet, const ModelShelf::Model& model, Vec3 world, float yaw, float size) {
    constexpr float k_Crowding = 0.55f; // the share of their radii that neighbours keep apart
    const Vec3 place = OnSheet(world);
    const float radius = model.radius * size;
    const auto isInTheWay = [&](const auto& taken) {
        return Distance(taken.first, Vec2(place)) < (taken.second + radius) * k_Crowding;
    };
    if (std::ranges::any_of(m_Taken, isInTheWay))
        return;
    m_Taken.emplace_back(place, radius);

    // Seen from +x, as on the road. What stands lower on the sheet is in front.
    const Quat turn = AngleAxis(-k_Tilt, k_Right) * AngleAxis(90 + yaw * k_RadiansToDegrees, k_Up);
    // Moves the thing towards the eye by its radius and more, so that its tilted back doesn't sink
    // into the ground or the ways. The lower its place, the further it comes: on a sheet 400 high,
    // radius + 10 at the top edge and radius + 410 at the bottom.
    const Vec3 foot = place - k_Forward * (radius + 10 + m_Size.y / 2 - place.y);
    Shape shape = model.drawn;
    shape.Move([&](Vec3 corner) { return foot + turn * corner * size; });
    sheet.Add(shape);
}

} // namespace engine
