// How the pickup drives, measured on a plane.
#include "game/vehicle/Brakes.h"
#include "game/vehicle/wheel/WheelController.h"
#include "tests/support/AllocationCount.h"
#include "tests/support/TestTrack.h"

namespace test {
namespace {

// The right axis has unit length, so the arcsine of its height is the lean: 0.07 gives about 4
// degrees. A positive value means that the right side is up.
float LeanDegrees(const TestTrack& track) {
    return std::asin(track.truck->Right().y) * k_RadiansToDegrees;
}

TEST(Driving, RestsOnItsSpringsAndIdles) {
    TestTrack track;
    track.Engine().FlyingStart();
    track.Seconds(4);
    // All four springs must settle at the same length, so a truck resting unevenly fails even if
    // its height is right.
    for (int wheel = 0; wheel < 4; ++wheel)
        EXPECT_NEAR(track.WheelAt(wheel).SpringLength(), 0.217f, 0.002f);
    EXPECT_NEAR(track.body->Position().y, 0.07f, 0.005f);
    EXPECT_NEAR(track.Engine().OutputRPM(), 880, 25);
    EXPECT_EQ(track.Gearbox().GearName(), "N");
}

TEST(Driving, AcceleratesThroughAllGearsToItsTopSpeed) {
    TestTrack track;
    int downshifts = 0;
    track.Gearbox().onDownshift.Subscribe([&] { ++downshifts; });
    EXPECT_NEAR(track.AccelerateTo(60), 4.0f, 0.4f);
    // Full throttle goes on for 15 seconds so that the speed levels off; a downshift on the way
    // would mean that the gearbox hunts between gears.
    track.Controls().throttle = 1;
    track.Seconds(15);
    EXPECT_NEAR(track.vehicle->SpeedKmh(), 90.5f, 2);
    EXPECT_EQ(track.Gearbox().Gear(), 5);
    EXPECT_EQ(downshifts, 0);
    EXPECT_NEAR(track.body->Position().x, 0, 0.5f);
}

TEST(Driving, BrakesToAStandstillAndThenBacksUp) {
    TestTrack track;
    track.AccelerateTo(60);
    const float start = track.body->Position().z;
    track.Controls().brakes = 1;
    // Without a stop the distance would mean nothing, hence the assert. From 60 km/h, or 16.7 m/s,
    // 14.5 metres is a mean deceleration of about 9.6 m/s².
    ASSERT_TRUE(track.RunUntil([&] { return track.vehicle->SpeedSigned() < 0.05f; }));
    EXPECT_NEAR(track.body->Position().z - start, 14.5f, 1.5f);

    // The brake input is still held, and the same input has to turn into reverse after the stop.
    track.Seconds(3);
    EXPECT_EQ(track.Gearbox().GearName(), "R1");
    EXPECT_LT(track.vehicle->SpeedKmh(), -15);
}

TEST(Driving, LeansOutOfAFullLockTurnWithoutTipping) {
    TestTrack track;
    track.AccelerateTo(54);
    track.Controls().steering = 1;
    float lean = 0;
    // The condition returns false on purpose, so the run lasts the full 2 seconds and keeps the
    // largest lean instead of the last.
    track.RunUntil(
        [&] {
            lean = std::max(lean, LeanDegrees(track));
            return false;
        },
        2);
    EXPECT_NEAR(lean, 4, 1);
    EXPECT_GT(track.body->Position().x, 5);
    EXPECT_TRUE(track.vehicle->IsFullyGrounded());
}

TEST(Driving, StaysParkedOnASlope) {
    for (const float stepLength : {0.01f, 0.015f, 0.02f}) {
        for (const Vec3& tilt : {Vec3(-15, 0, 0), Vec3(15, 0, 0), Vec3(0, 0, 15)}) {
            SCOPED_TRACE(Format("step {0}, tilt {1}", stepLength, tilt));
            TestTrack track({.tilt = tilt, .stepLength = stepLength});
            track.Controls().handbrake = 1;
            // Settling and creeping are judged apart: up to 0.08 while the springs take the load
            // in the first 10 seconds, then less than 0.005 over a whole minute.
            const Vec3 placed = track.body->Position();
            track.Seconds(10);
            const Vec3 settled = track.body->Position();
            track.Seconds(60);
            EXPECT_LT(Distance(placed, settled), 0.08f);
            EXPECT_LT(Distance(settled, track.body->Position()), 0.005f);
        }
    }
}

TEST(Driving, KeepsAllWheelsDownUnderFullThrottleAndFullBrake) {
    TestTrack track;
    track.Engine().FlyingStart();
    track.Seconds(0.5f);
    // Brake is always the opposite of throttle, so the load swings backwards, forwards and back
    // again. A false result means four seconds without a lifted wheel.
    for (const float throttle : {1, 0, 1}) {
        track.Controls().throttle = throttle;
        track.Controls().brakes = 1 - throttle;
        EXPECT_FALSE(track.RunUntil([&] { return !track.vehicle->IsFullyGrounded(); }, 4));
    }
}

TEST(Driving, PullsAwayOnASteepHill) {
    TestTrack track({.tilt = {-25, 0, 0}});
    track.Seconds(1);
    EXPECT_LT(track.AccelerateTo(20), 4);
}

TEST(Driving, AHardLandingBottomsOutAndEndsUpright) {
    TestTrack track({.dropHeight = 3});
    float lift = 0;
    // Adds up the vertical part of the impulses, so the check on the sum proves that the
    // suspension reached its end and the springs did not take the landing alone.
    WheelController::BottomOutImpulseApplied.Subscribe([&](RigidBody&, Vec3 impulse, Vec3) { lift += impulse.y; });
    EXPECT_FALSE(track.vehicle->IsGrounded());
    track.Seconds(4);
    EXPECT_GT(lift, 1000);
    // The same height at which the truck rests when it has not been dropped.
    EXPECT_NEAR(track.body->Position().y, 0.07f, 0.01f);
    EXPECT_TRUE(track.vehicle->IsFullyGrounded());
}

TEST(Driving, SteadyDrivingAllocatesNothing) {
    // Throttle bursts are routines, and starting a routine may allocate; so may a new section of skid marks.
    TestTrack track({.changes = R"("components": {"VehicleController": {"soundManager": {
        "engineBurstsComponent": {"active": false}},
        "effectsManager": {"skidmarkManager": {"maxTrisPerSection": 3000, "maxTotalTris": 6000}}}})"});
    // 88 lies just below the top speed of about 90.5, so the 3 seconds at full throttle end in
    // steady driving with the gear changes done.
    track.AccelerateTo(88);
    track.Controls().throttle = 1;
    track.Seconds(3);
    // Counting starts only here, which leaves out what the setup and the run-up allocate.
    const AllocationCount allocations;
    track.Frames(120);
    EXPECT_EQ(allocations.Get(), 0u);
}

} // namespace
} // namespace test
