/*
 * Checks how a route is joined from fragments of road and how the guidance picks a target on it.
 * The first test feeds straight lines to RouteLine::BuildPolyline and looks only at both ends. The
 * second teleports the truck in a running game and reads the guidance's static fields after a
 * frame. The last one goes through the missions' content and compares each step's POI with the
 * sampled road.
 */
#include "engine/console/Console.h"
#include "engine/scene/SplineContainer.h"
#include "game/progression/content/ContentCollection.h"
#include "game/screens/hud/UISkillButtonController.h"
#include "game/screens/map/RouteLine.h"
#include "game/truck/PlayerCar.h"
#include "tests/support/TestJournal.h"

namespace test {
namespace {

using Gps = UISkillButtonController;

// Gives 11 evenly spaced points with both ends included. A fromZ greater than toZ yields a line
// that runs backwards, which is how the cases get fragments in the wrong direction.
RouteLine Straight(float fromZ, float toZ) {
    RouteLine line;
    for (int i = 0; i <= 10; ++i)
        line.Points.push_back({0, 0, Lerp(fromZ, toZ, float(i) / 10)});
    return line;
}

TEST(RouteLine, FragmentsAreTurnedTowardsTheAnchorAndCutAtTheGoal) {
    using Anchor = RouteLine::Anchor;
    // Without an anchor, the end nearer the truck comes first: at 90 the route starts at 100 and
    // runs to -50. With one, the route ends towards the anchor, so for a gate at 205 both reversed
    // fragments are turned to run from 0 to 200.
    const struct {
        const char* what;
        std::vector<RouteLine> fragments;
        // The flag asks for a cut at the anchor. A goal 9 units beside the road is cut at, one 31
        // beside it is not. A cut at 98 with the truck at 100 would leave 2 units, so the whole
        // line stays.
        std::optional<Anchor> anchor;
        // The truck's z decides from which side a single fragment is entered; a fragment before it
        // overrules that, as in the case from 200 to 45 with the truck at 0.
        float truck, from, to;
    } cases[] = {
        {"no anchor: away from the truck", {Straight(0, 100), Straight(0, -50)}, {}, 90, 100, -50},
        {"to a gate", {Straight(100, 0), Straight(200, 100)}, Anchor{{0, 0, 205}}, 190, 0, 200},
        {"a gate is not cut at", {Straight(0, 100)}, Anchor{{0, 0, 30}}, 0, 100, 0},
        {"cut, the truck before the goal", {Straight(0, 100)}, Anchor{{9, 0, 45}, true}, 10, 0, 45},
        {"cut, the truck beyond it", {Straight(0, 100)}, Anchor{{9, 0, 45}, true}, 70, 100, 45},
        {"cut on the side of the fragment before",
         {Straight(100, 200), Straight(0, 100)},
         Anchor{{0, 0, 45}, true},
         0,
         200,
         45},
        {"a goal too far to cut at", {Straight(0, 100)}, Anchor{{31, 0, 45}, true}, 0, 100, 0},
        {"a piece too short", {Straight(0, 100)}, Anchor{{0, 0, 98}, true}, 100, 0, 100},
    };
    for (const auto& it : cases) {
        const RouteLine route = RouteLine::BuildPolyline(it.fragments, it.anchor, {0, 0, it.truck});
        EXPECT_FLOAT_EQ(route.Points.front().z, it.from) << it.what;
        EXPECT_FLOAT_EQ(route.Points.back().z, it.to) << it.what;
    }
}

TEST(RouteGuidance, TheTargetLiesAheadOnTheRoadUntilTheTruckIsTooFarFromIt) {
    TestJournal game;
    // Returns the z of the target after one frame, or -1 if there is none; the targets expected
    // here are all positive, so the two can't be confused.
    const auto at = [&](float x, float z) {
        PlayerCar::ActiveInstance()->TeleportTo({x, 4.5f, z}, {});
        game.Frames();
        return Gps::GpsDirectionTargetOverride.value_or(Vec3(-1)).z;
    };
    Core::TimeFreeze::Hold(&game);
    // The target runs 20 units ahead of the truck along the road.
    EXPECT_NEAR(at(5, 0), 20, 0.5f) << "to the start of the next mission";
    EXPECT_FALSE(Gps::GpsNearRangeLimit || Gps::GpsOutOfRange);
    EXPECT_NEAR(at(20, 0), 20, 0.5f);
    EXPECT_TRUE(Gps::GpsNearRangeLimit);
    EXPECT_EQ(at(31, 0), -1);
    EXPECT_TRUE(Gps::GpsOutOfRange);
    // Only 9 units of route are left at z = 25, so the target stops at the end, near 34, instead
    // of going on to 45.
    EXPECT_NEAR(at(0, 25), 34, 1);
    EXPECT_EQ(at(0, 34), -1) << "reached";
    // Being 40 units off no longer counts as out of range once the goal is reached, so these
    // checks depend on the order of the moves.
    EXPECT_EQ(at(40, 34), -1);
    EXPECT_FALSE(Gps::GpsOutOfRange);

    StoryWalker::Take("POI_Teresa");
    // Taking the mission starts a new route from the same place: 34 + 20 = 54.
    EXPECT_NEAR(at(0, 34), 54, 1);
    Console::Run("routedebug");
    EXPECT_EQ(game.log.Take("Mission route guidance gizmos: ON"), 1);
}

TEST(RouteGuidance, EveryStepLiesOnTheRoadOfItsValley) {
    TestGame game;
    for (const Ref<MissionConfig>& mission : Assets::Load<ContentCollection>("Content")->Missions) {
        for (const MissionStep& step : mission->Steps) {
            SCOPED_TRACE(mission->MissionId + " " + step.POI);
            ASSERT_TRUE(step.DefineRoute);
            // The last fragment has to lie in the scene of the step itself, since that is where
            // the route ends.
            EXPECT_EQ(step.RouteFragments.back().SceneConfig, step.SceneConfig);
            const Ref<Object> road = step.SceneConfig->RouteSplines.at(0).Prefab;
            const RouteLine line = RouteLine::SampleSpline(*road->Get<SplineContainer>());
            // 512 intervals and the closing point.
            EXPECT_EQ(line.Points.size(), 513u);
            const Vec3 point = step.SceneConfig->FindPOI(step.POI)->PositionOnScene;
            // The distance comes back squared, so the root is taken before it is compared with 23
            // units.
            EXPECT_LT(std::sqrt(line.NearestOnPolyline(point).distanceSquared), 23);
        }
    }
}

} // namespace
} // namespace test
