/*
 * Checks the follow camera without zones: lens, framing, swing to the other side, teleports,
 * player input, lift on slopes and the ground probe behind it. Each test starts from an opened
 * stage with the truck near the origin, sets a speed, pose or input, runs frames and reads the
 * offset from the truck. Some tests go on from the state an earlier step left, so their steps
 * cannot be reordered.
 */
#include "game/truck/camera/SlopeProbe.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "tests/game/truck/camera/CameraStage.h"
#include "tests/support/AllocationCount.h"

namespace test {
namespace {

class FollowCamera : public CameraStage {
protected:
    void SetUp() override { Open(); }

    // Applies the input before every frame with a step of 1/60, as a held stick would; 0.5 seconds
    // make 30 calls.
    void HoldStick(Vec2 input, float seconds) {
        for (int frame = 0; frame < RoundToInt(seconds * 60); ++frame) {
            zoom->ApplyUserOffsetInput(input, 1 / 60.0f);
            game.Frames();
        }
    }
    // Tilts the ground and holds the truck on it.
    void StandOnSlope(float degreesDown) {
        // A positive angle lowers the ground towards positive z, where the truck faces. The truck
        // gets the same tilt and is then frozen, or it would roll down during the measurement.
        World::FindObject("Ground")->SetRotation(FromEuler(degreesDown, 0, 0));
        Teleport({}, {degreesDown, 0, 0});
        body->SetConstraints(Freeze::All);
        game.Frames(3);
    }
};

TEST_F(FollowCamera, TheLensFollowsTheSpeed) {
    zoom->MaxSpeedFOVMultiplier = 1.2f;
    for (const auto [speed, lens] : {std::pair(5.0f, 40.0f), {20.0f, 24.0f}}) {
        for (int frame = 0; frame < 120; ++frame) {
            // Set again before every frame, since physics would otherwise change the speed.
            body->SetVelocity({0, 0, speed});
            game.Frames();
        }
        // The lens approaches its target gradually and gets a wide tolerance, while the computed
        // value is exact.
        EXPECT_NEAR(zoom->mainCamera->fieldOfView, lens, 0.6f);
        EXPECT_NEAR(zoom->ComputeZoomForSpeed(speed), lens, 1e-4f);
    }
}

TEST_F(FollowCamera, TheTopSpeedFramingBlendsInWithTheSpeed) {
    // Only the height differs from the normal framing, by 10, so the height shows the blend: 30 is
    // none, 35 half and 40 all of it.
    zoom->ForwardFollowForMaxSpeed.FollowOffset = {40, 40, -40};
    for (const auto [speed, height] : {std::pair(8.0f, 30.0f), {14.17f, 35.0f}, {25.0f, 40.0f}}) {
        for (int frame = 0; frame < 150; ++frame) {
            body->SetVelocity({0, 0, speed});
            game.Frames();
        }
        EXPECT_NEAR(Offset().y, height, 1) << speed;
    }
}

TEST_F(FollowCamera, SwingsRoundOnAnArcOnceTheTruckFacesBack) {
    // Keeps physics from turning the truck away from 89 or 91 degrees, just before and just after
    // the point where it counts as facing back.
    body->SetConstraints(Freeze::Rotation);
    Move(0, 89);
    game.Seconds(0.5f);
    EXPECT_THAT(Offset(), IsAt(Vec3(40, 30, -40)));

    Move(0, 91);
    EXPECT_EQ(camera->aim->verticalDamping, 0);
    // With the 3 frames of Move this makes 60, one second and half of the swing.
    game.Frames(57);
    EXPECT_NEAR(zoom->cameraLerp, 0.5f, 0.02f);
    // On an arc round the truck the distance stays hypot(40, 40) = 56.6, all of it on x at the
    // middle. A straight blend would pass at 40.
    EXPECT_NEAR(Offset().x, std::hypot(40.0f, 40.0f), 0.1f);
    game.Seconds(1.1f);
    EXPECT_THAT(Offset(), IsAt(Vec3(40, 30, 40)));
    EXPECT_EQ(camera->aim->verticalDamping, 0.3f);
}

TEST_F(FollowCamera, ATurnThatIsTakenBackKeepsItsSpeedAtFirst) {
    Move(0, 180);
    game.Seconds(0.5f);
    const auto step = [&] {
        const float before = zoom->cameraLerp;
        game.Frames();
        return zoom->cameraLerp - before;
    };
    float last = step();
    body->GetObject().SetRotation(FromEuler(0, 0, 0));
    for (int frame = 0; frame < 130; ++frame) {
        const float now = step();
        // The exchange hands over the previous step and stores the new one, so neighbouring steps
        // are compared. A swing that reversed at once would jump from about 0.01 to -0.01 and
        // fail.
        ASSERT_NEAR(now, std::exchange(last, now), 0.001f) << frame; // it moved by 0.01 a frame
    }
    EXPECT_EQ(zoom->cameraLerp, 0);
    EXPECT_EQ(camera->aim->verticalDamping, 0.3f);
}

TEST_F(FollowCamera, JumpsWithATeleportAndStandsStillOnceLocked) {
    // With damping the camera would trail behind a normal move, so an exact offset after one frame
    // shows that it jumped.
    camera->body->damping = Vec3(1);
    Teleport({0, 0, 100}, {0, 180, 0});
    EXPECT_THAT(Offset(), IsAt(Vec3(40, 30, 40)));

    zoom->IsLockedByKillzone = true;
    // The truck stays in place and only turns, which would start a swing back if the camera were
    // not locked.
    Move(100, 0);
    game.Seconds(1);
    EXPECT_THAT(Offset(), IsAt(Vec3(40, 30, 40)));
}

TEST_F(FollowCamera, ThePlayerOrbitsAndPitchesWithinLimitsUntilTheTruckTurnsRound) {
    // This push leads no further than where the camera already stands, so the mode stays Auto.
    HoldStick({-1, -1}, 0.5f);
    EXPECT_EQ(zoom->CurrentUserCameraMode(), UserCameraMode::Auto);
    HoldStick({1, 1}, 1);
    EXPECT_EQ(zoom->CurrentUserCameraMode(), UserCameraMode::Manual);
    EXPECT_TRUE(zoom->HasSignificantUserInput());
    EXPECT_EQ(zoom->cameraLerp, 1);
    // The pitch stops at 15 degrees, measured against the same offset without pitch.
    EXPECT_NEAR(Angle(Offset(), Vec3(40, 30, 40)), 15, 0.1f);

    // The drag takes the pitch back to nothing and the side to the middle, and the camera must
    // still be there 4 seconds later.
    zoom->ApplyUserOffsetDrag({250, 300});
    game.Seconds(4);
    EXPECT_THAT(Offset(), IsAt(Vec3(std::hypot(40.0f, 40.0f), 30, 0)));

    Move(0, 180);
    // The turn takes control from the player. With the 3 frames of Move 0.95 seconds have passed
    // and the stick is still ignored; 0.2 later it counts again.
    HoldStick({0, 1}, 0.9f);
    EXPECT_EQ(zoom->CurrentUserCameraMode(), UserCameraMode::Auto);
    HoldStick({0, 1}, 0.2f);
    EXPECT_EQ(zoom->CurrentUserCameraMode(), UserCameraMode::Manual);
}

TEST_F(FollowCamera, ShowsThatAZoneRefusesTheOrbit) {
    zoom->SetLockedCameraAngle(0.5f);
    HoldStick({1, 0}, 0.1f);
    EXPECT_EQ(zoom->CurrentUserCameraMode(), UserCameraMode::ManualBlocked);
    game.Seconds(0.6f);
    EXPECT_EQ(zoom->CurrentUserCameraMode(), UserCameraMode::Auto);

    zoom->SetLockedCameraAngle({});
    HoldStick({1, 0}, 0.3f);
    // The lock arrives while the player already holds the orbit. The refusal then stays shown
    // after 4 seconds, unlike the short one above, and the camera goes to the zone's side.
    zoom->SetLockedCameraAngle(0.5f);
    game.Seconds(4);
    EXPECT_EQ(zoom->CurrentUserCameraMode(), UserCameraMode::ManualBlocked);
    EXPECT_NEAR(zoom->cameraLerp, 0.5f, 0.001f);
}

TEST_F(FollowCamera, LiftsOnDescentsOnly) {
    for (const auto [slope, lift] : {std::pair(5.0f, 0.0f), {20.0f, 0.4f}, {40.0f, 1.0f}, {-20.0f, 0.0f}}) {
        StandOnSlope(slope);
        EXPECT_NEAR(zoom->SlopeLiftFactor(), lift, 0.02f) << slope;
        // A full lift adds 22 to the height of 30, so a factor of 0.4 on the 20 degree slope gives
        // 38.8.
        EXPECT_NEAR(Offset().y, 30 + 22 * lift, 0.5f) << slope;
    }
    zoom->slopeLift.SlopeLiftNoseDownOnly = false;
    StandOnSlope(-20);
    EXPECT_NEAR(zoom->SlopeLiftFactor(), 0.4f, 0.02f);
}

TEST_F(FollowCamera, ABoostHoldsTheLift) {
    StandOnSlope(40);
    game.Seconds(1);
    zoom->NotifyNitroUsed(3);
    World::FindObject("Ground")->SetRotation(FromEuler(0, 0, 0));
    // The body is still frozen from the slope, so Move has to level the truck as well. At the next
    // check about 2.85 of the boost's 3 seconds are over.
    Move(0);
    game.Seconds(2.8f);
    EXPECT_EQ(zoom->SlopeLiftFactor(), 1);
    game.Seconds(5);
    EXPECT_LT(zoom->SlopeLiftFactor(), 0.2f);
}

TEST_F(FollowCamera, ProbesTheGroundBelowAFlightAndBeyondAnEdge) {
    const auto probe = [&] { return SlopeProbe(*body, body->Get<VehicleController>()->powertrain->wheels, 10); };
    const Ref<Object> ground = World::FindObject("Ground");

    // A step of 2.5 m, between the front wheels and the point 5 m ahead of them.
    const Ref<Object> below =
        game.Spawn(R"({"position": [0, -3, 220], "components": {"BoxCollider": {"size": [40, 1, 40]}}})");
    // The ground ends at z 200, where the lower box begins with its top at -2.5. A drop of 2.5
    // over 5 ahead gives atan(0.5) = 26.57 degrees; with a permitted drop of 2 there is no answer.
    Move(197);
    EXPECT_NEAR(probe().LookAheadAngle(5, 4).value_or(0), 26.57f, 0.2f);
    EXPECT_FALSE(probe().LookAheadAngle(5, 2));
    // The top is now 0.8 above the ground, and a rise ahead gives no angle either.
    below->SetPosition({0, 0.3f, 221}); // now a wall
    EXPECT_FALSE(probe().LookAheadAngle(5, 4));

    ground->SetRotation(FromEuler(25, 0, 0));
    // From a height of 5 the slope of 25 degrees is found; from 10 there is no result, which
    // value_or turns into -1.
    for (const auto [height, angle] : {std::pair(5.0f, 25.0f), {10.0f, -1.0f}}) {
        Teleport({0, height, 0});
        game.Frames(3);
        EXPECT_NEAR(probe().NoseDownAngle().value_or(-1), angle, 0.2f);
    }
}

TEST_F(FollowCamera, ASteadyFrameAllocatesNothing) {
    const AllocationCount allocations;
    // The camera's steps are called by hand instead of running a game frame, so allocations by
    // other systems are not counted.
    zoom->OnFrame();
    VirtualCamera::SolveAll();
    zoom->OnBeforeCameraRenders(*zoom->mainCamera);
    EXPECT_EQ(allocations.Get(), 0u);
}

} // namespace
} // namespace test
