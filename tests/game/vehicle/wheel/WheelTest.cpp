/*
 * Checks the friction curve, the wheels of a whole truck and the generator of virtual bumps. The
 * wheel tests let the truck settle or drive on the test track, often with an obstacle or moving
 * ground, and read the wheels and the body afterwards. Wheels 0 and 1 are the front left and
 * right, 2 and 3 the rear ones.
 */
#include "engine/physics/Collider.h"
#include "game/vehicle/wheel/FrictionPreset.h"
#include "game/vehicle/wheel/VirtualBumpGenerator.h"
#include "game/vehicle/wheel/WheelController.h"
#include "tests/support/TestTrack.h"

namespace test {
namespace {

TEST(FrictionPreset, FindsThePeakOfItsCurve) {
    FrictionPreset preset;
    preset.UpdateFrictionCurve();
    EXPECT_NEAR(preset.peakSlip, 0.18f, 0.011f);
    // The curve is read at 0.05 and the formula at -0.05, so the sign of the slip must not matter.
    EXPECT_NEAR(preset.GetCurve().Evaluate(0.05f), FrictionPreset::GetFrictionValue(-0.05f, preset.BCDE), 0.01f);

    // With this factor at zero the curve is flat and has no peak, which is reported as -1.
    preset.BCDE.z = 0;
    preset.UpdateFrictionCurve();
    EXPECT_EQ(preset.peakSlip, -1);
}

TEST(Wheel, TheInnerFrontWheelSteersFurther) {
    TestTrack track;
    track.Controls().steering = 1;
    track.Seconds(1);
    EXPECT_GT(track.WheelAt(0).SteerAngle(), 20);
    // The truck turns right, so wheel 1 is on the inside and follows the tighter circle.
    EXPECT_GT(track.WheelAt(1).SteerAngle(), track.WheelAt(0).SteerAngle() + 5);
    EXPECT_EQ(track.WheelAt(2).SteerAngle(), 0);
    const float shownYaw = track.WheelAt(1).WheelVisual()->LocalEuler().y;
    EXPECT_NEAR(shownYaw, track.WheelAt(1).SteerAngle(), 0.1f);
}

TEST(Wheel, AKerbBesideTheTyreDoesNotLiftIt) {
    TestTrack track;
    // The box reaches from 1.06 to 1.26 across and its top is at 0.2. A wheel that took it for
    // ground would report a hit point well above zero.
    track.Spawn(
        R"({"layer": "Ground", "position": [1.16, 0, 1.55], "components": {"BoxCollider": {"size": [0.2, 0.4, 1]}}})");
    track.Seconds(1);
    EXPECT_NEAR(track.WheelAt(1).HitPoint().y, 0, 0.001f);
    EXPECT_EQ(track.WheelAt(1).HitCollider()->Name(), "Ground");
}

TEST(Wheel, ClimbsAStep) {
    TestTrack track;
    // The step begins at z = 5 and is 0.2 high, so the body ends up about that much higher than on
    // the flat.
    track.Spawn(
        R"({"layer": "Ground", "position": [0, 0, 30], "components": {"BoxCollider": {"size": [9, 0.4, 50]}}})");
    track.AccelerateTo(10);
    track.Controls().throttle = 0.4f;
    ASSERT_TRUE(track.RunUntil([&] { return track.body->Position().z > 20; }));
    EXPECT_NEAR(track.body->Position().y, 0.27f, 0.03f);
}

TEST(Wheel, AParkedTruckRidesAlongOnMovingGround) {
    TestTrack track;
    const auto deck = track.ground->Add<RigidBody>([](RigidBody& body) { body.SetKinematic(true); });
    track.Seconds(1);
    track.RunUntil(
        [&] {
            // The deck starts from zero after the second of settling and creeps at 0.1 a second.
            // The truck may trail it by 0.05 at most at the end.
            deck->MoveTo(k_Right * 0.1f * (Clock::GameTime() - 1));
            return false;
        },
        10);
    EXPECT_NEAR(track.body->Position().x, deck->Position().x, 0.05f);
}

TEST(Wheel, AParkedTruckIsNotPulledBackAfterATeleport) {
    TestTrack track;
    track.Seconds(2);
    track.truck->SetActive(false);
    // The truck is moved while inactive. A wheel that kept its old point of rest would drag the
    // body sideways towards it.
    track.truck->SetPosition({50, 0.07f, 0});
    track.truck->SetActive(true);
    EXPECT_FALSE(track.RunUntil([&] { return std::abs(track.body->Velocity().x) > 0.01f; }, 1));
}

TEST(Wheel, PushesBackOnTheBodyThatItDrivesOn) {
    // The sled's top is at 0.2, hence the drop height.
    TestTrack track({.dropHeight = 0.2f});
    const auto sled = track.Spawn(R"({"position": [0, 0.1, 10], "components": {"RigidBody": {"mass": 3600},
        "BoxCollider": {"size": [4, 0.2, 30], "material": {"friction": 0}}}})");
    track.Seconds(1);
    track.AccelerateTo(15);
    // Without friction below, the sled is pushed along by the tyres alone, so momentum is shared:
    // at 3600 against a truck of half that mass, it moves backwards at half the truck's speed.
    EXPECT_NEAR(sled->Get<RigidBody>()->Velocity().z, -0.5f * track.body->Velocity().z, 0.2f);
}

TEST(Wheel, CamberFollowsTheSpringOrTheSolidAxle) {
    TestTrack track({.tilt = {0, 0, 12}, .changes = R"("children": [{"name": "FrontLeft", "components": {
        "CamberController": {"camberCurve": [[0, 0], [1, -10]]}}}])"});
    track.vehicle->powertrain->wheelGroups[1].isSolid = true;
    track.Seconds(2);
    // The curve falls from 0 to -10 over the full spring travel, so a spring compressed by half
    // would give -5.
    EXPECT_NEAR(track.WheelAt(0).Camber(), -10 * track.WheelAt(0).SpringCompression(), 0.01f);
    const float rise = track.WheelAt(3).SpringLength() - track.WheelAt(2).SpringLength();
    EXPECT_GT(rise, 0.01f);
    // On a solid axle the camber comes from the height difference of its two wheels: a rise of
    // 0.017 over 1.7 is 0.01 rad, or about 0.57 degrees. The wheels lean by equal and opposite
    // angles.
    EXPECT_NEAR(track.WheelAt(3).Camber(), rise / 1.7f * k_RadiansToDegrees, 0.01f);
    EXPECT_EQ(track.WheelAt(2).Camber(), -track.WheelAt(3).Camber());
}

TEST(Wheel, SkiddingWearsItsGripAway) {
    // Only the rear left wheel wears this fast; the rear right one shows that both start with the
    // same grip.
    TestTrack track({.changes = R"("children": [{"name": "RearLeft", "components": {"TyreWear": {"wearRate": 10}}}])"});
    track.Seconds(1);
    const float grip = track.WheelAt(2).LateralFrictionGrip();
    EXPECT_EQ(grip, track.WheelAt(3).LateralFrictionGrip());
    track.AccelerateTo(50);
    track.Controls().handbrake = 1;
    track.Seconds(3);
    EXPECT_NEAR(track.WheelAt(2).LateralFrictionGrip(), grip - 0.4f, 0.001f);
}

TEST(VirtualBumps, ComeOnlyWithSpeedAndEndWithTheSurface) {
    // The greatest height in 500 steps of 0.02 s, that is over ten seconds.
    const auto highest = [](VirtualBumpGenerator& bumps, float speed) {
        float height = 0;
        for (int step = 0; step < 500; ++step) {
            bumps.Advance(speed, 0.02f);
            height = std::max(height, bumps.height);
        }
        return height;
    };
    VirtualBumpGenerator bumps;
    bumps.SetSurface({.amplitude = 0.1f});
    EXPECT_EQ(highest(bumps, 0.1f), 0);
    // The sine is about 0.588, so bumps of amplitude 0.1 peak near 0.059.
    EXPECT_NEAR(highest(bumps, 20), 0.1f * std::sin(k_Pi * 0.2f), 0.006f);
    bumps.SetSurface({});
    // This run lets a bump that has already begun die away; only the next one has to be flat.
    highest(bumps, 20);
    EXPECT_EQ(highest(bumps, 20), 0);
}

} // namespace
} // namespace test
