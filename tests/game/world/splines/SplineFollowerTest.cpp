/*
 * Runs followers along splines and measures how far they get, which way they face and how a
 * steered van keeps up with them. Most scenes share one straight line along z, so a follower's
 * world z is also its distance in metres and expected values can be worked out from speed and
 * time. Scene text is appended to that of TestYard, which is why each piece begins with a comma.
 * Objects are then found by type, in the order in which the text lists them.
 */
#include "game/world/splines/SplineFollower.h"

#include "engine/physics/Collider.h"
#include "game/world/enemies/EnemyChaseArea.h"
#include "game/world/splines/LookVectorSteering.h"
#include "tests/support/TestYard.h"

namespace test {

namespace {

// 200 m long, so a spline position of 0.5 lies at z 100 and one of 0.75 at z 150.
constexpr std::string_view k_Line = R"(, {"name": "Line", "position": [8, 0, 0],
    "components": {"SplineContainer": {"splines": [{"knots": [[0, 0, 0], [0, 0, 100], [0, 0, 200]]}]}}})";

float ZOf(Ref<SplineFollower> follower) {
    return follower->GetObject().Position().z;
}

} // namespace

TEST(SplineFollower, AMasterAdvancesOnceAFrameAndSlowsNearTheTruckAfterItsDelay) {
    // The follower is listed before its master, so it is followers[0]. It must still be exactly 5
    // m behind after the master's move of the same frame.
    TestYard yard(std::string(k_Line) + R"(,
        {"components": {"SplineFollower": {"TargetSpline": "Line", "MasterFollower": "Master", "MasterOffsetInMeters": -5}}},
        {"name": "Master", "components": {"SplineFollower": {"TargetSpline": "Line", "DesiredSpeedKmh": 36,
            "SlowdownDelay": 1.1, "DistanceForSlowdown": 100, "SlowdownPercent": 50}}})");
    const auto followers = World::FindAll<SplineFollower>();
    // 36 km/h is 10 m/s, and half of that after the delay. The second second has 0.1 s at full
    // pace and 0.9 s at half, about 5.5 m, which the tolerance allows for. A master moved twice a
    // frame would cover 20 m in the first.
    for (const auto& [seconds, metres] : {std::pair(1.0f, 10.0f), {1.0f, 5.3f}, {1.0f, 5.0f}}) {
        const float before = ZOf(followers[1]);
        yard.Seconds(seconds);
        EXPECT_NEAR(ZOf(followers[1]) - before, metres, 0.25f);
        EXPECT_NEAR(ZOf(followers[0]), ZOf(followers[1]) - 5, 0.01f);
    }
}

TEST(SplineFollower, GoesRoundAClosedSplineAtAnEvenPaceEitherWay) {
    TestGame game;
    const Ref<Object> walker = game.Spawn(R"({"components": {"SplineContainer": {"splines": [
        {"closed": true, "knots": [[10, 0, 0], [0, 0, 10], [-10, 0, 0], [0, 0, -10]]}]}},
        "children": [{"components": {"SplineFollower": {"TargetSpline": "..", "DesiredSpeedKmh": 36}}}]})")
                                   ->Children()[0];
    SplineFollower& follower = *walker->Get<SplineFollower>();
    // Puts the walker on the spline, or the first measured step would include the jump there from
    // where it was spawned.
    follower.UpdateForTime(0);
    // 100 steps of 1 m are more than a round, as the circle through the knots measures about 63 m,
    // so the seam is crossed both ways. The product with Forward stays positive in reverse only if
    // the walker turns to face where it goes.
    for (int step = 0; step < 200; ++step) {
        follower.Direction = step < 100 ? 1 : -1;
        const Vec3 before = walker->Position();
        follower.UpdateForTime(0.1f);
        ASSERT_NEAR(Dot(walker->Position() - before, walker->Forward()), 1, 0.05f) << step;
    }
}

TEST(SplineFollower, SettlesOnTheGroundAndPitchesOnlyWithTwoSamples) {
    for (const float distance : {0.0f, 2.0f}) {
        // The plate is centred where the follower stands, at z 100, and rises towards +z by 10
        // degrees. Its slope would give Forward a y of about 0.17, well over the 0.04 asked for
        // below.
        TestYard yard(std::string(k_Line) + R"(,
            {"position": [8, 2, 100], "rotation": [-10, 0, 0], "components": {"BoxCollider": {"size": [9, 0.02, 20]}}},
            {"components": {"SplineFollower": {"TargetSpline": "Line", "CurrentSplinePos": 0.5, "DesiredSpeedKmh": 0,
                "SampleTerrainHeight": true}}})");
        const Ref<SplineFollower> follower = World::FindAll<SplineFollower>()[0];
        // Zero leaves a single sample, which gives a height but no slope.
        follower->SamplingDistance = distance;
        yard.Seconds(1);
        EXPECT_NEAR(follower->GetObject().Position().y, 2, 0.05f);
        EXPECT_EQ(follower->GetObject().Forward().y > 0.04f, distance > 0);
    }
}

// The wagon heads just west of north and the look target just east, so the mean of their angles is south.
TEST(LookVectorSteering, KeepsAVehicleOnItsWagonAcrossNorthAndCatchesUpOnce) {
    TestYard yard(std::string(k_Line) + R"(,
        {"name": "Wagon", "components": {"SplineFollower": {"TargetSpline": "Line", "ExtraRotationInWorld": [0, -1, 0]}}},
        {"name": "Look", "rotation": [0, 1, 0]},
        {"name": "Van", "template": "enemies/ReminderVan", "position": [8, 0, 0],
         "components": {"LookVectorSteering": {"LookTarget": "Look", "WagonTarget": "Wagon"}}},
        {"position": [8, 0, 60], "components": {"BoxCollider": {"isTrigger": true, "center": [0, 2, 0], "size": [4, 1, 1]},
            "EnemyChaseArea": {"ObjectToTeleport": "Van", "TargetSplinePos": 0.75}}})");
    const Ref<SplineFollower> wagon = World::FindAll<SplineFollower>()[0];
    const Object& van = World::FindAll<LookVectorSteering>()[0]->GetObject();
    yard.Seconds(4);
    // Allows about 8 degrees off north.
    EXPECT_GT(van.Forward().z, 0.99f);
    EXPECT_LT(Distance(van.Position(), wagon->GetObject().Position()), 2);

    EnemyChaseArea& area = *World::FindAll<EnemyChaseArea>()[0];
    int teleports = 0;
    area.OnRealTeleportation.Subscribe([&] { ++teleports; });
    // The area at z 60 moves the van on to 0.75 of the line, that is z 150.
    ASSERT_TRUE(yard.RunUntil([&] { return teleports > 0; }));
    // 75 km/h is 20.8 m/s, so a second after the teleport the wagon should be near z 171.
    wagon->DesiredSpeedKmh = 75;
    // Entering again must not teleport again: the count stays at 1.
    area.OnTriggerEnter(*van.FindInChildren<Collider>());
    yard.Seconds(1);
    EXPECT_EQ(teleports, 1);
    EXPECT_NEAR(ZOf(wagon), 171, 1);
    EXPECT_NEAR(van.Position().z, ZOf(wagon), 2);
}

TEST(LookVectorSteering, KeepsTheWheelsOnTheRoadDownhill) {
    // Slope is 1 m thick and centred half a metre below Hill, so its top lies exactly along the
    // line. It reaches 20 m past either end.
    TestYard yard(R"(,
        {"name": "Hill", "position": [8, 0, 0], "rotation": [10, 0, 0], "children": [
            {"name": "Slope", "position": [0, -0.5, 100], "components": {"BoxCollider": {"size": [9, 1, 240]}}},
            {"name": "Line", "components": {"SplineContainer": {"splines": [{"knots": [[0, 0, 0], [0, 0, 100], [0, 0, 200]]}]}}}]},
        {"name": "Wagon", "components": {"SplineFollower": {"TargetSpline": "Hill/Line", "DesiredSpeedKmh": 45}}},
        {"name": "Van", "template": "enemies/ReminderVan", "position": [8, 0, 0], "rotation": [10, 0, 0],
         "components": {"LookVectorSteering": {"LookTarget": "Wagon", "WagonTarget": "Wagon"}}})");
    const auto van = World::FindAll<LookVectorSteering>()[0]->Get<VehicleController>();
    // Time for the van to settle before frames are counted. After that, fewer than one in ten may
    // find it off the ground.
    yard.Seconds(2);
    int inTheAir = 0;
    for (int frame = 0; frame < 300; ++frame, yard.Frames())
        inTheAir += !van->IsGrounded();
    EXPECT_LT(inTheAir, 30);
}

} // namespace test
