/*
 * Checks how a wheel finds out what it is on. The tests move the rig with MoveTo, which waits a
 * few frames for the triggers to be noticed and returns the index that the detectors have forced
 * on the wheel. Surfaces can overlap, so the result depends on the path taken as well as on the
 * place. Water is sensed by a probe of its own, which reports changes of level as events.
 */
#include "engine/physics/RigidBody.h"
#include "engine/render/particles/ParticleSystem.h"
#include "game/truck/particles/ParticleFxController.h"
#include "game/truck/surface/SurfaceController.h"
#include "game/truck/surface/SurfaceDetector.h"
#include "game/truck/surface/TerrainDetector.h"
#include "game/truck/surface/TerrainSettings.h"
#include "game/truck/surface/TerrainThemeSettings.h"
#include "game/vehicle/wheel/WheelInterface.h"
#include "game/water/WaterDetector.h"
#include "game/water/WaterSurfaceController.h"
#include "tests/support/TestGame.h"

namespace test {

// One wheel that is carried along x, through grass (0 to 20), mud (10 to 30) and a pond (40 to 60, its level at 0).
class SurfaceSensingTest : public testing::Test {
protected:
    // The wheel controller is disabled and the rig is kinematic, so the tests alone move the
    // wheel. It starts at x = -10, outside both surfaces and the pond.
    SurfaceSensingTest() {
        game.LoadScene(R"([
            {"name": "Terrain", "template": "ground/Terrain", "scale": [200, 1, 200]},
            {"name": "Grass", "position": [10, 0, 0], "components": {
                "BoxCollider": {"isTrigger": true, "size": [20, 9, 9]}, "SurfaceController": {"DetectedSurface": "Grass"}}},
            {"name": "Mud", "position": [20, 0, 0], "components": {
                "BoxCollider": {"isTrigger": true, "size": [20, 9, 9]}, "SurfaceController": {"DetectedSurface": "Mud"}}},
            {"name": "Pond", "template": "ground/Water", "position": [50, 0, 0], "scale": [20, 1, 9]},
            {"name": "Rig", "position": [-10, 0, 0], "components": {"RigidBody": {"isKinematic": true}}, "children": [
                {"name": "Wheel", "components": {"WheelController": {"enabled": false}}, "children": [
                    {"name": "Sensor", "template": "vehicle/WheelSensor", "position": [0, 0, 0],
                     "components": {"TerrainDetector": {"m_ConnectedWheel": ".."}}}]}]}])");
        sensor = World::FindObject("Sensor");
        MoveTo(-10);
    }

    // Returns the surface map that the wheel is then forced to use.
    int MoveTo(float x, float y = 0) {
        World::FindObject("Rig")->SetPosition({x, y, 0});
        game.Frames(4);
        return sensor->Parent()->Get<WheelInterface>()->ForcedTerrainIndex();
    }

    static constexpr int k_Road = 0, k_Grass = 2, k_Mud = 3;
    TestGame game;
    Ref<Object> sensor;
};

TEST_F(SurfaceSensingTest, TheSurfaceEnteredLastWins) {
    // x = 15 lies in both grass and mud. Coming from 5, the mud was entered last and wins; coming
    // from 25, it is the grass. Going back from 15 to 5 leaves the mud, and the grass counts
    // again.
    for (const auto& [x, index] :
         {std::pair(5.0f, k_Grass), {15, k_Mud}, {5, k_Grass}, {35, k_Road}, {25, k_Mud}, {15, k_Grass}}) {
        EXPECT_EQ(MoveTo(x), index) << x;
        game.Frames(40);
        EXPECT_EQ(MoveTo(x), index) << "after the echo at " << x;
    }
}

TEST_F(SurfaceSensingTest, ADetectorEchoesWhileInsideAndSleepsOutside) {
    const Ref<SurfaceDetector> grass = sensor->Get<SurfaceDetector>();
    grass->CloudParticles = Object::Create("Dust")->Add<ParticleSystem>();
    int stays = 0, exits = 0;
    grass->OnStaysInSurface.Subscribe([&](auto) { ++stays; });
    grass->OnExitsSurface.Subscribe([&](auto) { ++exits; });
    EXPECT_FALSE(grass->IsEnabled());

    MoveTo(5);
    stays = 0;
    game.Frames(64);
    // 64 frames give 32 calls, one echo for every two frames. The count is set to 0 after the move
    // so that echoes during its own frames are left out.
    EXPECT_EQ(stays, 32);
    EXPECT_EQ(grass->CloudParticles->startColor.min, Color::FromRgb(0xa9a84a));

    World::FindObject("Grass")->Get<SurfaceController>()->SetEnabled(false);
    EXPECT_EQ(MoveTo(5), k_Road);
    EXPECT_EQ(exits, 1);
    EXPECT_FALSE(grass->IsEnabled());
}

TEST_F(SurfaceSensingTest, AWheelThatIsTeleportedOutOfASurfaceThrowsNoMoreOfIt) {
    const Ref<Object> debris = sensor->FindChild("Debris");
    debris->Get<ParticleFxController>()->VehicleMinSpeed = -1; // so that a wheel at rest throws some
    MoveTo(5);
    ASSERT_GT(debris->Get<ParticleSystem>()->rateOverDistance, 0);
    // Both are reset while the wheel is still in the grass. The move to x = 35 then leaves it, and
    // that must not set the debris going again.
    sensor->Get<SurfaceDetector>()->ResetSurfaceState();
    sensor->Get<TerrainDetector>()->ResetToCentralRoad();
    EXPECT_EQ(MoveTo(35), k_Road);
    game.Seconds(1);
    EXPECT_EQ(debris->Get<ParticleSystem>()->rateOverDistance, 0);
}

TEST_F(SurfaceSensingTest, AnUnknownSurfaceIsTheLastRoadAndANegativeIndexChangesNothing) {
    auto& settings = World::FindFirst<TerrainSettings>()->Settings;
    settings[k_Road].ThemeSettings->TerrainIndexOverride = 7;
    settings[k_Grass].ThemeSettings->TerrainIndexOverride = -1;
    EXPECT_EQ(MoveTo(25), k_Mud);
    // The grass was entered last here, but its index of -1 leaves the mud's 3 in force.
    EXPECT_EQ(MoveTo(15), k_Mud);
    settings.clear();
    // With the list empty no surface has settings, so the answer is the 7 that the road had while
    // its entry still existed.
    EXPECT_EQ(MoveTo(25), 7);
}

TEST_F(SurfaceSensingTest, TheWaterProbeTellsOfEachChangeOfLevel) {
    WaterDetector& probe = *sensor->Get<WaterDetector>();
    std::string events;
    for (const auto& [event, name] : {std::pair(&probe.OnWaterEntered, "in "),
                                      {&probe.OnWaterExited, "out "},
                                      {&probe.OnMovedToDeepWater, "down "},
                                      {&probe.OnReturnedFromDeepWater, "up "}})
        event->Subscribe([&events, name](auto) { events += name; });

    // Water and deep water have separate limits: -0.05 is in but not deep, -0.2 is deep, and 0.1
    // has left the deep but still counts as in. A jump past both limits gives both events, in the
    // order in which they are crossed.
    const std::pair<float, const char*> steps[] = {{-0.05f, "in "},  {-0.2f, "down "}, {0.1f, "up "},   {1, "out "},
                                                   {-1, "in down "}, {1, "up out "},   {-1, "in down "}};
    for (const auto& [y, expected] : steps) {
        MoveTo(50, y);
        EXPECT_EQ(std::exchange(events, {}), expected) << y;
    }
    World::FindFirst<WaterSurfaceController>()->SetEnabled(false);
    MoveTo(50, -1);
    EXPECT_EQ(events, "up out ");
}

} // namespace test
