/*
 * Chooses where a land's models stand. The recipe's points are placed first, then each plant gets
 * one try in each square of its own grid. A try passes from chance and density to the ground's
 * slope, then to the room around it, and last to the view and the way through for the truck. That
 * last test looks at what already stands, so the order of planting shapes the result. Rolls depend
 * on square, plant and seed, which makes the outcome repeatable.
 */
#include "tools/cook/land/Planter.h"

#include "engine/maths/Noise.h"
#include "tools/cook/land/Roadworks.h"

namespace engine {

namespace {

using Habit = LandRecipe::Habit;

constexpr Stretch k_Sides{-125, 46}, k_SmallSides{-34, 30}; // small plants can't be made out further away
constexpr float k_SteepestUpness = 0.766f;                  // the cosine of 40 degrees
constexpr float k_YardShare = 0.07f;
constexpr float k_ApproachHalfWidth = 9;
constexpr float k_ViewSlope = 0.4f; // the camera's line of sight rises at least this steeply from the road
constexpr int k_Variants = 2;

// Small plants are tried on a narrower strip, barely sunk into the ground, and let off most of the
// rules on room, such as those for yards and creeks.
bool IsSmall(Habit habit) {
    return habit == Habit::Grass || habit == Habit::Crop || habit == Habit::Flower || habit == Habit::Reed ||
           habit == Habit::Drift;
}

ScatterInstance Pose(Vec3 position, float yaw, float scale, float brightness) {
    return {position, scale, std::sin(yaw), std::cos(yaw), brightness};
}

} // namespace

// Turns about the upright axis, then scales, then moves. At a yaw of 90 degrees the model's +z
// points to the world's +x.
Vec3 Planted::ToWorld(Vec3 local) const {
    const Vec3 turned(local.x * instance.cosYaw + local.z * instance.sinYaw, local.y,
                      local.z * instance.cosYaw - local.x * instance.sinYaw);
    return instance.position + turned * instance.scale;
}

Planter::Planter(const Relief& relief, const GroundMesh& ground, ModelShelf& shelf)
    : m_Relief(relief), m_Land(relief.Recipe()), m_Ground(ground), m_Shelf(shelf), m_Bare(relief) {}

// Squares are counted from z = 0, not from the stretch, so stretches that meet share no square.
// With a spacing of 4, 10 to 30 takes rows 2 to 6, and a stretch from 30 starts with row 7. Points
// are not held to the stretch, only to where there is ground.
std::vector<Planted> Planter::PlantAll(Stretch stretch) {
    std::vector<Planted> planted;
    PlantPoints(planted);
    int seed = m_Land.seed + 100;
    for (const LandRecipe::Plant& plant : m_Land.plants) {
        const Stretch sides = IsSmall(plant.habit) ? k_SmallSides : k_Sides;
        const auto square = [&](float metres) { return FloorToInt(metres / plant.spacing); };
        for (int row = square(stretch.from); row < square(stretch.to); ++row)
            for (int column = square(sides.from); column < square(sides.to); ++column)
                TrySquare(plant, column, row, seed, planted);
        // TrySquare adds 0 to 8 to the seed, so a step of 10 keeps the rolls of different plants
        // apart. A new purpose above 9 would need a wider step.
        seed += 10;
    }
    return planted;
}

// Starts from the road's height and leaves it only for a floating model, which takes the higher of
// ground and water, or beyond the road's margin. Without ground at that place there is no
// position.
std::optional<Vec3> Planter::PositionOf(const LandRecipe::Point& point) const {
    Vec3 position = m_Relief.Road(point.side, point.z);
    const std::optional<GroundMesh::Spot> spot = m_Ground.At(position.x, position.z);
    if (!spot)
        return std::nullopt;
    if (std::ranges::count(m_Land.floating, point.model) > 0)
        position.y = std::max(spot->height, m_Relief.WaterLevel(point.side, point.z));
    else if (m_Relief.Margin(point.side, point.z) > 0) // a point on a bridge stays up there
        position.y = spot->height;
    return position;
}

void Planter::PlantPoints(std::vector<Planted>& planted) {
    for (const LandRecipe::Point& point : m_Land.points)
        if (const std::optional<Vec3> position = PositionOf(point); position && !point.model.empty())
            planted.push_back({&m_Shelf.Get(point.model), Pose(*position, m_Relief.YawOf(point), point.size, 1)});
}

void Planter::TrySquare(const LandRecipe::Plant& plant, int column, int row, int seed, std::vector<Planted>& planted) {
    const auto dice = [&](int purpose) { return Dice(column, row, seed + purpose); };
    const float side = (float(column) + dice(0)) * plant.spacing;
    const float z = (float(row) + dice(1)) * plant.spacing;
    Site site{{m_Relief.X(side, z), 0, z}, side, m_Relief.Margin(side, z)};

    const auto& densities = m_Relief.RegionAt(site.position).flora;
    const auto density = densities.find(plant.name);
    // The density is for 100 m², so it is scaled to the square: 2 with a liking of 1 and a spacing
    // of 5 gives a chance of 2 * 25 / 100 = 0.5. Above 1 nothing more is gained, as a square holds
    // one plant at most.
    if (site.margin < plant.margin || density == densities.end() ||
        dice(2) >= density->second * Liking(plant, site) * plant.spacing * plant.spacing / 100)
        return;

    const std::optional<GroundMesh::Spot> spot = m_Ground.At(site.position.x, z);
    // Clinging plants need a steep place and all others a gentler one, so a single comparison
    // serves both.
    if (!spot || (spot->upness < k_SteepestUpness) != (plant.habit == Habit::Cling))
        return;
    const float size = plant.size * LerpUnclamped(0.8f, 1.25f, dice(3));
    // On a slope the downhill side of a wide foot would show a gap. At size 1 and an upness of 0.8
    // a large plant sinks by 0.05 + 0.6 * 0.2 = 0.17 m.
    const float sunk =
        IsSmall(plant.habit) ? 0.02f : 0.05f + 0.6f * size * (1 - spot->upness); // no foot hangs in the air
    site.position.y = spot->height - sunk;
    if (!HasRoom(plant, site, dice(4)))
        return;

    const std::string& recipe = plant.models[size_t(dice(5) * float(plant.models.size()))];
    const bool isCrop = plant.habit == Habit::Crop;
    const int variants = isCrop || plant.habit == Habit::Grass ? 1 : k_Variants; // each would be a draw in each cell
    // The model pointers lead into the shelf, which must outlast the planted things. A crop also
    // needs a recipe of the same name with `Cut` at its end.
    const Planted candidate{&m_Shelf.Get(recipe, int(dice(6) * float(variants))),
                            Pose(site.position, 2 * k_Pi * dice(7), size, LerpUnclamped(0.88f, 1.12f, dice(8))),
                            plant.habit, isCrop ? &m_Shelf.Get(recipe + "Cut") : nullptr};
    if (LeavesViewFree(candidate, side) &&
        (!Roadworks::k_ReachableSides.Holds(side) || LeavesWayThrough(candidate, planted)))
        planted.push_back(candidate);
}

// A factor on the density. One noise serves all plants, so that woods come in groups with clearings between them.
float Planter::Liking(const LandRecipe::Plant& plant, const Site& site) const {
    const float x = site.position.x, z = site.position.z, margin = site.margin;
    const float grove =
        ValueNoise(x / 31, z / 31, m_Land.seed + 40) + 0.5f * ValueNoise(x / 12, z / 12, m_Land.seed + 41);
    switch (plant.habit) {
    case Habit::Tree:
        if (site.side > 0)
            return 0.25f + SmoothStep((grove + 0.2f) / 0.3f);
        // Beyond the road, trees begin 2.65 m from its margin and reach full strength at 11.65 m.
        // From 18 to 58 m they grow up to twice as dense, which closes the wood towards the back.
        return 1.9f * (0.08f + 0.92f * SmoothStep((grove + 0.14f) / 0.3f)) * SmoothStep((margin - 4) / 9 + 0.15f) *
               (1 + SmoothStep((margin - 18) / 40));
    case Habit::Grass: { // thick on the verges, and in swathes where the camera is close
        const float swathe = SmoothStep((ValueNoise(x / 5, z / 11, m_Land.seed + 43) + 0.15f) / 0.4f);
        const float verge = 1 - SmoothStep((margin - 1.5f) / 3);
        // Within 1.5 m of the road the factor is 8, and from 4.5 m on only the swathes count. On
        // the far side these thin out to nothing at 40 m.
        return Lerp(site.side > 0 ? 1 + 9 * swathe : (0.6f + 5 * swathe) * (1 - margin / 40), 8, verge);
    }
    case Habit::Crop:
        return site.side < 0 ? 1 - SmoothStep((margin - 22) / 9) : 0;
    // Runs against the grove, so flowers fill the clearings that trees leave: in full below -0.2,
    // none above 0.1.
    case Habit::Flower:
        return 2 * SmoothStep((0.1f - grove) / 0.3f);
    case Habit::Rock:
        return SmoothStep((grove + 0.3f) / 0.5f);
    case Habit::Bush:
        return 1.3f * SmoothStep((grove + 0.1f) / 0.3f);
    case Habit::Reed:
        return 2 * SmoothStep(grove + 0.5f);
    case Habit::Drift: { // each kind has places of its own, most of them where the camera is close
        // The plant's index comes from its address, so `plant` must be an element of the recipe's
        // own list and not a copy.
        const float own = ValueNoise(x / 6, z / 9, m_Land.seed + 42 + 100 * int(&plant - m_Land.plants.data()));
        return 5 * SmoothStep((own - 0.22f) / 0.25f) * (site.side > 0 ? 1 : 0.6f * (1 - SmoothStep(margin / 24)));
    }
    case Habit::Cling:
        return margin < 45 ? 1 : 0;
    case Habit::Lone:
        break;
    }
    return margin < 30 ? 1 : 0;
}

bool Planter::HasRoom(const LandRecipe::Plant& plant, const Site& site, float dice) const {
    const float side = site.side, z = site.position.z;
    const float aboveWater = site.position.y - m_Relief.WaterLevel(side, z);
    // The height is that of the sunk foot. Reeds keep within 0.3 m of the water's level, rocks may
    // lie 0.2 m under it, and the rest need 0.45 m above it.
    if (plant.habit == Habit::Reed ? std::abs(aboveWater) > 0.3f
                                   : aboveWater < (plant.habit == Habit::Rock ? -0.2f : 0.45f))
        return false;

    const bool small = IsSmall(plant.habit);
    if (m_Bare.PatchAt(site.position) || m_Bare.IsTrodden(site.position, small ? 0.2f : 1))
        return false;
    for (const LandRecipe::Point& point : m_Land.points) {
        if (std::abs(z - point.z) > 20)
            continue;
        const float footing = m_Land.FootingOf(point);
        if (std::hypot(side - point.side, z - point.z) < (small ? 0.8f * footing : footing + 2.5f))
            return false;
        // Keeps the approach from the road to a point open. For a point at side -20, a bush at
        // side -10 and 5 m along is in the way: same side, 10 < 22 and 5 < 9. It is refused only
        // if the point has a footing or a name; low plants other than crops may stay.
        const bool inFront = side * point.side > 0 && std::abs(side) < std::abs(point.side) + 2 &&
                             std::abs(z - point.z) < (small ? footing + 2 : k_ApproachHalfWidth);
        if (inFront && (!small || plant.habit == Habit::Crop) && (footing > 0 || !point.name.empty()))
            return false;
    }

    if (const auto& railway = m_Land.railway;
        railway && railway->stretch.Holds(z) && std::abs(side - railway->plan.At(z)) < (small ? 1.2f : 4.5f))
        return false;

    const float besideCourse = m_Relief.CourseDistance(side, z) - (m_Land.course ? m_Land.course->halfWidth : 0);
    if (small)
        return besideCourse > 0.2f && m_Relief.MudDistance(site.position) > 1;

    // Large plants keep out of the strip between the road and the side track, and 21 m beyond the
    // track's middle. With the track at -30 that is from -51 to 0.
    const bool beforeCourse =
        m_Land.course && m_Land.course->stretch.Holds(z) && side < 0 && side > m_Land.course->plan.At(z) - 21;
    const auto holdsSite = [&](const LandRecipe::Yard& yard) {
        return yard.stretch.Holds(z) && yard.sides.Holds(side);
    };
    // Rocks alone may lie in a creek. In a yard, about 7 large plants in 100 get through by their
    // roll.
    return besideCourse > 4.5f && !beforeCourse &&
           (plant.habit == Habit::Rock || m_Relief.CreekDistance(side, z) > 0.9f) &&
           (dice < k_YardShare || std::ranges::none_of(m_Land.yards, holdsSite));
}

// The camera looks aslant, so the road that a thing could hide lies before and behind it.
bool Planter::LeavesViewFree(const Planted& planted, float side) const {
    // Things beyond the road can't hide it. On the near side the limit rises from the lowest of
    // three road heights: at side 10 with a radius of 1, the top may reach 0.5 + 0.4 * 9 = 4.1 m
    // above it, and the road is looked up 5 m either way.
    const ScatterInstance& instance = planted.instance;
    const float z = instance.position.z, top = instance.position.y + planted.model->top * instance.scale;
    const float road =
        std::min({m_Land.profile.At(z - side / 2), m_Land.profile.At(z), m_Land.profile.At(z + side / 2)});
    return side < 0 || top <= road + 0.5f + k_ViewSlope * (side - planted.model->radius * instance.scale);
}

// Measured between solid parts and on the level, heights aside: radii of 0.5 and 0.7 need 4 m
// between their middles. Things without a solid part neither block nor are blocked.
bool Planter::LeavesWayThrough(const Planted& candidate, const std::vector<Planted>& planted) {
    constexpr float k_TruckWidth = 2.8f; // and some room to steer
    const auto radius = [](const Planted& thing) { return thing.model->solidRadius * thing.instance.scale; };
    return radius(candidate) == 0 || std::ranges::none_of(planted, [&](const Planted& other) {
               const Vec3 between = other.instance.position - candidate.instance.position;
               return radius(other) > 0 &&
                      std::hypot(between.x, between.z) < radius(candidate) + k_TruckWidth + radius(other);
           });
}

} // namespace engine
