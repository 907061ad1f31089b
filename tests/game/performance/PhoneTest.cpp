// The benchmark of a first start, and what heat and load do.
#include "engine/console/Console.h"
#include "engine/platform/Folders.h"
#include "engine/platform/Prefs.h"
#include "engine/render/Material.h"
#include "engine/render/Quality.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/Rendering.h"
#include "engine/render/ShaderGlobals.h"
#include "engine/render/effects/CommandBuffer.h"
#include "engine/scene/Assets.h"
#include "game/foundation/settings/GameSetup.h"
#include "game/performance/GpuBenchmark.h"
#include "game/performance/scaling/ThermalFrameRateGovernor.h"
#include "game/truck/camera/CameraZoom.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

using Core::GameSetup;
using Core::GpuBenchmark;

// Follows a first start from the pending benchmark, whose result is still -1, to the stored setup.
// A result of 121 picks level 1, a result of 120 picks level 0.
TEST(Phone, TheFirstStartRunsTheBenchmarkAndPicksItsLevel) {
    TestGame game("Menu", Profile::Phone);
    EXPECT_EQ(game.log.Take("PerformanceServiceBootstrap: off, the provider did not initialize"), 1);
    EXPECT_TRUE(GpuBenchmark::IsPending());
    EXPECT_EQ(GpuBenchmark::Result(), -1);
    // Waits for the saved setup and not just for a result, because the level checked below is
    // chosen from that result.
    ASSERT_TRUE(game.RunUntil([] { return Prefs::Has(GameSetup::SetupPrefsKey); }));
    EXPECT_TRUE(GpuBenchmark::HasResult());
    EXPECT_EQ(Quality::Level(), GpuBenchmark::Result() > 120 ? 1 : 0);
    EXPECT_EQ(game.log.Take("640x360 R8G8B8A8_UNorm, 8 layers, 9216 instances of grassBlades with "), 1);
    // The shader value of the benchmark must not stay behind among the globals.
    EXPECT_FALSE(ShaderGlobals::Properties().Has("_SqueezeFactor"));

    // The result outlives a restart, so nothing is pending. It belongs to the graphics chip it was
    // measured on: under another name a first run is expected again.
    game.Restart();
    EXPECT_FALSE(GpuBenchmark::IsPending());
    Rendering::Gpu().name = "Another";
    EXPECT_TRUE(GpuBenchmark::IsFirstRunExpected());
    Console::Run("GpuBenchmark.Reset");
    EXPECT_EQ(GpuBenchmark::Result(), -1);
}

TEST(Phone, TheConsoleRunsTheBenchmarkAnywhereAndKeepsItsPicture) {
    TestGame game("Menu");
    game.Frames(2);
    Console::Run("GpuBenchmark.Run");
    ASSERT_TRUE(game.RunUntil(GpuBenchmark::HasResult));
    // The picture may reach the disk some frames after the result is there, hence a second wait.
    EXPECT_TRUE(game.RunUntil([] { return std::filesystem::exists(Folders::SavedData() / "GpuBenchmark.png"); }));
}

TEST(Phone, TheBenchmarkMeasuresNothingButInstancedGrass) {
    TestGame game;
    Material& grass = *Assets::Load<Core::GpuBenchmarkAssets>("GpuBenchmarkAssets")->FluffMaterial;
    EXPECT_EQ(grass.shader, Assets::Load<Material>("Foliage/Grass")->shader);
    // The reference leads to the loaded asset itself, so the benchmark meets the material without
    // instancing and gives up with a message, leaving neither a result nor a pending run.
    grass.instancing = false;
    const Ref<Component> host = Object::Create("Host")->Add<Component>();
    host->StartRoutine(GpuBenchmark::Run(10, 10));
    EXPECT_EQ(game.log.Take("instancing or ForwardBase pass unavailable"), 1);
    EXPECT_FALSE(GpuBenchmark::IsPending() || GpuBenchmark::HasResult());
}

TEST(Phone, ATitleThatIsLeftBeforeItsBenchmarkLeavesNoSceneWaitingForIt) {
    TestGame game("Menu", Profile::Phone);
    game.log.Take("PerformanceServiceBootstrap");
    ASSERT_TRUE(GpuBenchmark::IsPending());
    // Loading another scene has to clear the pending state, or whatever waits for the benchmark
    // would wait for good.
    game.LoadScene(R"([{"template": "SceneSystems"}])");
    EXPECT_FALSE(GpuBenchmark::IsPending());
}

TEST(Phone, ABenchmarkThatIsStoppedIsNoLongerPendingAndStoresNothing) {
    TestGame game;
    const Ref<Component> host = Object::Create("Host")->Add<Component>();
    host->StartRoutine(GpuBenchmark::Run(10, 10));
    EXPECT_TRUE(GpuBenchmark::IsPending());
    // The routine is cut off before its end, so clearing the pending state cannot be left to its
    // last step.
    host->StopAllRoutines();
    EXPECT_FALSE(GpuBenchmark::IsPending() || GpuBenchmark::HasResult());

    RenderTexture target;
    CommandBuffer buffer("Wide");
    EXPECT_EQ(GpuBenchmark::CreateCommandBuffer(buffer, target, target, {}, {}, 0, 7.2f), 7424);
    // Counts only the mesh draws, as the buffer holds other kinds of commands too.
    EXPECT_EQ(std::ranges::count_if(buffer.Commands(),
                                    [](auto& it) { return std::holds_alternative<CommandBuffer::MeshDraw>(it); }),
              15);
}

TEST(Phone, TheLadderHasOnlyRatesThatTheDisplayPacesEvenly) {
    // Rates are the display's own divided by whole numbers: 120 gives 60, 40 and 30, and 165 / 2 =
    // 82.5 is rounded to 83. None is above the requested rate or below 30. Where more than three
    // would fit, the two fastest and the slowest stay, so 120 unlimited skips 40.
    const std::tuple<double, int, std::vector<int>> cases[] = {
        {120, 60, {60, 40, 30}},    {120, 1000, {120, 60, 30}}, {120, 45, {40, 30}}, {120, 30, {30}},
        {90, 60, {45, 30}},         {90, 90, {90, 45, 30}},     {60, 60, {60, 30}},  {144, 60, {48, 36}},
        {144, 1000, {144, 72, 36}}, {165, 165, {165, 83, 33}}};
    for (const auto& [hz, requested, ladder] : cases)
        EXPECT_EQ(ThermalFrameRateGovernor::BuildLevels(hz, requested), ladder) << hz << " " << requested;
}

// Sets the heat before the restart, so the scripted provider is there when the game starts. The
// options are set before it as well. The valley is entered from the menu, as in a real start.
struct ScriptedPhone : testing::Test {
    ScriptedPhone() {
        Console::Run("heat 0");
        game.options.firstScene = "Menu";
        game.options.headlessFrameLength = 0.05;
        game.Restart();
        game.Frames(2);
        Console::Run("scene AmberValley");
        game.Frames(5);
    }

    TestGame game{{}, Profile::Phone};
};

TEST_F(ScriptedPhone, HeatStepsTheFrameRateDownAndTwentySecondsAfterItUpAgain) {
    EXPECT_EQ(game.log.Take("active True, scalers 1/1: ResolutionScaler (enabled True, levels 4, bounds 0.5-1)"), 1);
    EXPECT_EQ(game.log.Take("modes: 60, tiers: full/60 slowest/30"), 1);
    Console::Run("heat 1");
    game.Seconds(1.1f);
    EXPECT_EQ(Screen::TargetFrameRate(), 30);
    EXPECT_EQ(game.log.Take("full -> slowest, targetFrameRate 60 -> 30, warning ThrottlingImminent, headroom 0.75"), 1);

    GameSetup::SetQuality(2);
    Console::Run("heat 0");
    // The rate stays down for 20 seconds after the heat is gone and is back within the next 2.5,
    // so a short cool spell does not make it jump.
    game.Seconds(20);
    EXPECT_EQ(Screen::TargetFrameRate(), 30);
    // Taken while the rate is still held down, to show that the resolution recovers along with it.
    const float capped = Rendering::RenderScale();
    game.Seconds(2.5f);
    EXPECT_EQ(Screen::TargetFrameRate(), 60);
    EXPECT_GT(Rendering::RenderScale(), capped);
}

TEST_F(ScriptedPhone, TheLowestLevelIsCappedAndLoadCountsOnlyWhileTheWorldIsShown) {
    EXPECT_FLOAT_EQ(Rendering::RenderScale(), 0.78125f); // the first level below the cap of 0.875
    // 640 * 0.78125 is 500, and 360 * 0.78125 is 281.25, which becomes 282.
    EXPECT_EQ(game.log.Take("PerformanceServiceGate: resolution scale 0.781 -> 500x282"), 1);
    CameraZoom::TurnCameraVisible(false);
    // The second number is the load. Full load changes nothing while the camera is off, and once
    // it is on the scale falls to its lower bound of 0.5.
    Console::Run("heat 0 1");
    game.Seconds(2.5f);
    EXPECT_FLOAT_EQ(Rendering::RenderScale(), 0.78125f);
    CameraZoom::TurnCameraVisible(true);
    game.Seconds(4);
    EXPECT_FLOAT_EQ(Rendering::RenderScale(), 0.5f);

    // Level 1 has no cap, so with a negative load the scale climbs back to 1.
    GameSetup::SetQuality(1);
    Console::Run("heat 0 -1");
    game.Seconds(5);
    EXPECT_FLOAT_EQ(Rendering::RenderScale(), 1);
}

} // namespace
} // namespace test
