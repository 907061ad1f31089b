/*
 * Checks how locking zones take hold of the follow camera and let go of it. Each test builds its
 * zones as scene text, opens the stage with them, moves the truck along z through the boxes and
 * compares the camera's offset, side or lens with the expected values. Move is used where a blend
 * should be seen and Teleport where there must be none.
 */
#include "engine/scene/ContentReading.h"
#include "game/session/CommonObjectReferences.h"
#include "tests/game/truck/camera/CameraStage.h"

namespace test {
namespace {

using CameraZones = CameraStage;

// Builds a trigger box 20 wide and high that spans from..to on z, ending in the comma that Open
// needs. For 20 and 100 the centre is 60 and the length 80. The centre is divided as an integer,
// so from + to should be even.
std::string Zone(std::string_view name, int from, int to, std::string_view fields) {
    return R"({"name": ")" + std::string(name) + R"(", "position": [0, 0, )" + std::to_string((from + to) / 2) +
           R"(], "components": {"BoxCollider": {"isTrigger": true, "size": [20, 20, )" + std::to_string(to - from) +
           R"(]}, "CameraLockingZone": {)" + std::string(fields) + "}}},";
}

// The side and the zoom are forced unless switched off, as the zone Low in the first test relies
// on. They are off here so that only the framing acts.
constexpr std::string_view k_Framing = R"("ForceCameraInterpolation": false, "ForceCameraZoom": false,
    "ForceBodyParameters": true, "ForwardParams": {"FollowOffset": [10, 50, 0]},
    "ForwardParamsWithEnemy": {"FollowOffset": [20, 70, 0]})";
constexpr std::string_view k_Stop =
    R"("ForceCameraInterpolation": false, "ForceCameraZoom": false, "ForciblyStopCamera": true)";

TEST_F(CameraZones, EachOverrideComesFromTheHighestZoneThatForcesIt) {
    Open(Zone("Low", 20, 100, R"("ZonePriority": 1, "LockedCameraZoom": 0.8, "LockedCameraInterpolation": 1)") +
         Zone("High", 20, 60, R"("ZonePriority": 5, "LockedCameraZoom": 0.2, "ForceCameraInterpolation": false)"));
    // Waits out the swing and the lens, then packs side and lens into one vector so that IsAt can
    // compare both.
    const auto settle = [&] {
        game.Seconds(2.1f);
        return Vec3(zoom->cameraLerp, camera->lens.fieldOfView, 0);
    };
    // Both zones hold the truck at 40. High wins the zoom, but does not force the side, so that
    // comes from Low. The lens is 60 - 40 * zoom: 52 for 0.2 and 28 for 0.8.
    Move(40);
    EXPECT_THAT(settle(), IsAt(Vec3(1, 52, 0)));
    Move(80);
    EXPECT_THAT(settle(), IsAt(Vec3(1, 28, 0)));
    // The truck stays inside the box, so the override must end with the component and not only on
    // leaving.
    FindComponentByKey(*World::FindObject("Low"), "CameraLockingZone")->SetEnabled(false);
    EXPECT_THAT(settle(), IsAt(Vec3(0, 60, 0)));
}

TEST_F(CameraZones, AFramingBlendsInChangesForAnEnemyAndGoesWithItsZone) {
    Open(Zone("Pass", 20, 60, k_Framing));
    Move(40);
    // Only the three frames of Move have passed, so the blend has barely left the default framing.
    EXPECT_LT(Distance(Offset(), Vec3(40, 30, -40)), 1);
    game.Seconds(1);
    EXPECT_THAT(Offset(), IsAt(Vec3(10, 50, 0)));

    // The sphere spans 36 to 54 on z and so holds the truck at 40.
    const Ref<Object> enemy = game.Spawn(R"({"position": [0, 0, 45],
        "components": {"SphereCollider": {"isTrigger": true, "radius": 9}, "EnemyCameraRange": {}}})");
    game.Seconds(1.1f);
    EXPECT_THAT(Offset(), IsAt(Vec3(20, 70, 0)));
    enemy->Destroy();
    game.Seconds(1.1f);
    EXPECT_THAT(Offset(), IsAt(Vec3(10, 50, 0)));

    World::FindObject("Pass")->Destroy();
    game.Seconds(1.1f);
    EXPECT_THAT(Offset(), IsAt(Vec3(40, 30, -40)));
}

TEST_F(CameraZones, TeleportsTakeAndDropOverridesInTheirFirstFrame) {
    Open(Zone("Pass", 20, 60, k_Framing) + Zone("Stop", 80, 120, k_Stop));
    // The second stop stays within the same zone, the third lies in the stopping one and the last
    // in none. Checking again after 0.3 seconds shows that no blend was still running. In the
    // stopping zone the camera must first jump along and only then freeze.
    for (const auto& [z, offset] :
         {std::pair(30.0f, Vec3(10, 50, 0)), {50.0f, {10, 50, 0}}, {100.0f, {40, 30, -40}}, {0.0f, {40, 30, -40}}}) {
        Teleport({0, 0, z});
        EXPECT_THAT(Offset(), IsAt(offset)) << z;
        game.Seconds(0.3f);
        EXPECT_THAT(Offset(), IsAt(offset)) << z;
        EXPECT_EQ(zoom->IsFrozenByZone(), z == 100);
    }
}

TEST_F(CameraZones, AStoppingZoneAtTheStartActsOnlyOnATruckThatBacksUp) {
    Open(Zone("Stop", -20, 20, k_Stop));
    Move(10);
    // This is 10.8 back from the last place but only 0.8 behind the start, and the camera still
    // follows. At 1.5 behind the start it stops.
    Move(-0.8f);
    EXPECT_THAT(Offset(), IsAt(Vec3(40, 30, -40)));
    Move(-1.5f);
    EXPECT_TRUE(zoom->IsFrozenByZone());
    const Vec3 stand = camera->GetObject().Position();
    Move(-15);
    EXPECT_THAT(camera->GetObject().Position(), IsAt(stand));
    Move(40);
    EXPECT_THAT(Offset(), IsAt(Vec3(40, 30, -40)));
}

TEST_F(CameraZones, AKilledTruckThatLeavesAStoppingZoneIsNotFollowedAgain) {
    Open(Zone("Stop", 20, 60, k_Stop));
    Move(30);
    const Vec3 stand = camera->GetObject().Position();
    CommonObjectReferences::ActiveInstance()->StartKillProcedure(KillReason::Fall);
    // Leaving the zone at 60 would normally set the camera free; after the kill it must stay where
    // it stood.
    Move(100);
    EXPECT_THAT(camera->GetObject().Position(), IsAt(stand));
}

TEST_F(CameraZones, ASignMovesWithTheCamerasSide) {
    Open(Zone("Quarter", -20, 20, R"("LockedCameraInterpolation": 0.25)") +
         R"({"name": "Sign", "components": {"CameraDirectionDependency": {"PositionIfBackward": [2, 0, 0]}}},)");
    // A side of 0.25 puts the sign a quarter of the way to x = 2, at 0.5.
    EXPECT_THAT(World::FindObject("Sign")->Position(), IsAt(Vec3(0.5f, 0, 0)));
}

} // namespace
} // namespace test
