/*
 * Builds the lands from the project's own recipes and checks what a player depends on: the road is
 * open, the cameras see the truck, and doors have paths. Sight is tested from a point 1 m above
 * the road or course towards each camera, against the ground and, on a course, against the faces
 * of the models too. Beside the road a height limit does the models' part. The last two tests use
 * small recipes written in place, for the rounding of lines and for the messages about mistakes.
 */
#include "tools/cook/land/Land.h"
#include "engine/platform/Folders.h"
#include "tools/cook/Cookbook.h"

#include <gmock/gmock.h>

#define GLM_ENABLE_EXPERIMENTAL
#include <glm/gtx/intersect.hpp>

using namespace engine;

namespace {

// Offsets from the truck to the camera. Those for a pass are steeper, rising 44 over 46 across
// instead of 27 over 60, so they see over closer slopes.
constexpr Vec3 k_CameraAhead{60, 27, -28}, k_CameraBack{60, 27, 28}, k_AheadInPass{46, 44, -10},
    k_BackInPass{46, 44, 10};

Cookbook Recipes() {
    return Cookbook(Folders::Project() / "content");
}

bool GroundHides(const Land& land, Vec3 target, Vec3 cameraOffset) {
    // Walks up the line of sight in hundredths, about 0.7 m each for an offset of 71.5 m. It
    // starts at 0.02, a little off the target, and places without ground hide nothing.
    for (float share = 0.02f; share < 1; share += 0.01f) {
        const Vec3 point = target + cameraOffset * share;
        if (const auto spot = land.Ground().At(point.x, point.z); spot && spot->height > point.y)
            return true;
    }
    return false;
}

bool ModelHides(const Planted& planted, Vec3 target, Vec3 cameraOffset) {
    const Vec3 direction = Normalized(cameraOffset), toFoot = planted.instance.position - target;
    // The direction has length 1, so the cross product's length is the distance of the model's
    // foot from the line of sight. A model with top 6, radius 2 and scale 1.5 is passed over
    // beyond 12 m, which spares the test of all its faces.
    if (Length(glm::cross(direction, toFoot)) > (planted.model->top + planted.model->radius) * planted.instance.scale)
        return false;
    return std::ranges::any_of(planted.model->drawn.faces, [&](const Face& face) {
        const auto& [a, b, c] = face.corners;
        Vec2 where;
        float distance = 0;
        return glm::intersectRayTriangle(target, direction, planted.ToWorld(a), planted.ToWorld(b), planted.ToWorld(c),
                                         where, distance) &&
               distance > 0;
    });
}

// But for the thin posts that mark it, and the foot of a wall as seen from beyond its top.
void ExpectCourseInView(const Land& land) {
    // Throws if the land has no course, so the caller has to ask first.
    const LandRecipe::Course& course = land.Recipe().course.value();
    const auto isPost = [](const std::string& name) {
        return name.starts_with("pennant") || name.starts_with("gantry");
    };
    for (float z = course.stretch.from; z < course.stretch.to; ++z)
        for (const Vec3& camera : {k_CameraAhead, k_CameraBack}) {
            const Vec3 truck = land.Form().Ground(course.plan.At(z), z) + k_Up;
            // A wall is where the course's height differs by more than 2.5 m between 2 m before
            // and 2 m behind. There neither ground nor models are tested.
            const bool atWall = std::abs(course.profile.At(z + 2) - course.profile.At(z - 2)) > 2.5f;
            EXPECT_TRUE(atWall || !GroundHides(land, truck, camera)) << "the course at z " << z;
            for (const Planted& planted : land.Scatter())
                if (!atWall && !isPost(planted.model->name) && ModelHides(planted, truck, camera))
                    ADD_FAILURE() << planted.model->name << " hides the course at z " << z;
        }
}

void ExpectFreeView(const Land& land) {
    const LandRecipe& recipe = land.Recipe();
    for (const Planted& planted : land.Scatter()) {
        const Vec3 foot = planted.instance.position;
        const float side = land.Form().SideOf(foot), scale = planted.instance.scale;
        const bool liesFlat = planted.model->name.starts_with("jetty") || planted.model->name.starts_with("refuge");
        // Only models on the side towards the cameras are limited. The limit starts 0.5 m above
        // the road's profile and rises by 0.4 for each metre from the road to the model's near
        // edge, less than the usual cameras' 27 over 60. With side 11, radius 1 and scale 1, that
        // allows 4.5 m.
        if (side > 1 && !liesFlat)
            EXPECT_LE(foot.y + planted.model->top * scale,
                      recipe.profile.At(foot.z) + 0.5f + 0.4f * (side - planted.model->radius * scale))
                << planted.model->name << " at z " << foot.z;
    }
    for (float z = recipe.bounds.from; z < recipe.bounds.to; ++z) {
        const Vec3 truck = land.Form().Road(0, z) + k_Up;
        // Inside a zone the steeper pair of cameras is used, elsewhere the usual one, and the view
        // must be free from both cameras of the pair.
        const bool isPass =
            std::ranges::any_of(recipe.zones, [&](const LandRecipe::Zone& zone) { return zone.stretch.Holds(z); });
        EXPECT_FALSE(GroundHides(land, truck, isPass ? k_AheadInPass : k_CameraAhead) ||
                     GroundHides(land, truck, isPass ? k_BackInPass : k_CameraBack))
            << "z " << z;
    }
}

void ExpectOpenRoad(const Land& land) {
    const LandRecipe& recipe = land.Recipe();
    for (float z = recipe.bounds.from; z < recipe.bounds.to; z += 0.37f)
        for (const float side : {-2.5f, 0.2f, 2.5f}) {
            const Vec3 road = land.Form().Road(side, z);
            const float height = land.Ground().At(road.x, z).value().height;
            const bool bridged = std::ranges::any_of(recipe.decks, [&](Stretch deck) { return deck.Holds(z); });
            // With the road at height 10, the ground must lie between 8.9 and 10.1. Under a deck
            // it may be as deep as it likes, but still not stick out of the road.
            EXPECT_TRUE(height < road.y + 0.1f && (bridged || height > road.y - 1.1f)) << "z " << z << " side " << side;
        }
    const Stretch driven{recipe.bounds.from + 8, recipe.bounds.to - 8}; // barriers stand at both ends
    // Only the corners of the faces are looked at, and one may reach up to 0.1 m over the road's
    // edge.
    for (const Face& face : land.Obstacles().faces)
        for (const Vec3& corner : face.corners)
            EXPECT_FALSE(driven.Holds(corner.z) && land.Form().Margin(land.Form().SideOf(corner), corner.z) < -0.1f)
                << "an obstacle on the road at z " << corner.z;
}

} // namespace

TEST(Land, EveryRoadIsOpenAndInFreeView) {
    const Cookbook cookbook = Recipes();
    for (const LandRecipe& recipe : cookbook.ReadLands()) {
        SCOPED_TRACE(recipe.cutouts.front().scene);
        const Land land(recipe, cookbook.Models(), recipe.cutouts.front().stretch);
        ExpectFreeView(land);
        if (recipe.course)
            ExpectCourseInView(land);
        ExpectOpenRoad(land);
    }
}

TEST(Land, APathLeadsFromEveryDoorToTheRoad) {
    const Cookbook cookbook = Recipes();
    for (const LandRecipe& recipe : cookbook.ReadLands()) {
        const Relief relief(recipe);
        for (const LandRecipe::Point& point : recipe.points) {
            // The expression has to match the whole name: "house.*" takes in every name that
            // begins with house, while "barn" is just that one. Models without a door to reach are
            // skipped.
            if (!testing::Value(point.model, testing::MatchesRegex("house.*|barn|hut|church|millTower|lighthouse")))
                continue;
            const auto leadsThere = [&](const LandRecipe::Footpath& path) {
                // The order of the places matters: the first must lie within the point's footing
                // and the last near the road's edge.
                return Distance(path.places.front(), Vec2(point.side, point.z)) < recipe.FootingOf(point) &&
                       relief.Margin(path.places.back().x, path.places.back().y) < Relief::k_Verge;
            };
            EXPECT_TRUE(std::ranges::any_of(recipe.footpaths, leadsThere)) << point.model << " at z " << point.z;
        }
    }
}

TEST(Land, APolylineRoundsItsKnotsWithParabolas) {
    const Polyline line(RecipeLine::Split("plan 0 0 0 | 10 10 4 | 20 0 0", "land.txt").front());
    // The 4 at the middle knot bends the line from z 6 to z 14, where it is z - (z - 6)² / 8: 7.5
    // at 8, 8 at the knot instead of 10, and 6 at 14. Beyond the end knots the outer slopes simply
    // go on, hence -5 at both -5 and 25.
    for (const auto [z, value] : {std::pair{-5.0f, -5.0f}, {6, 6}, {8, 7.5f}, {10, 8}, {14, 6}, {25, -5}})
        EXPECT_FLOAT_EQ(line.At(z), value) << z;
}

TEST(Land, MistakesNameTheirLine) {
    const Cookbook cookbook = Recipes();
    for (const std::string line :
         {"hill 3", "plan 0 0 9 | 10 1 9", "land 0 3 14", "surface 0 tar", "point 1 2 castle Castle", "cpool 1 2 0",
          "deck 9 3", "flora wood oak 2", "path 1 sand 0 0", "row 1 2 1 2 1 0 hedge", "seed 1"})
        EXPECT_THAT([&] { LandRecipe(RecipeLine::Split("water 0\n" + line, "land.txt"), cookbook.Models()); },
                    testing::ThrowsMessage<RecipeError>(testing::StartsWith("land.txt:2: ")))
            << line;
}
