/*
 * Checks how a scene's preset reaches the renderer, the truck, the sky and the fog.
 * CommonObjectsController applies a ScenePresetSettings to the objects named by
 * CommonObjectReferences, and the preset can also be captured back from the scene. The fog tests
 * then follow the fog's end distance as a FogChanger takes it over and gives it back, either to
 * the MoodTrack or to the preset.
 */
#include "engine/console/Console.h"
#include "engine/render/Quality.h"
#include "engine/render/Rendering.h"
#include "engine/render/ShaderGlobals.h"
#include "engine/render/Texture.h"
#include "engine/render/camera/Camera.h"
#include "engine/render/lighting/Light.h"
#include "engine/render/lighting/MoodTrack.h"
#include "game/foundation/GeneralMediator.h"
#include "game/rendering/presets/CommonObjectsController.h"
#include "game/rendering/presets/FogChanger.h"
#include "game/rendering/presets/ScenePresetSettings.h"
#include "game/rendering/sky/DynamicCubemapController.h"
#include "game/session/CommonObjectReferences.h"
#include "game/truck/dirt/SpecificCarReferences.h"
#include "tests/support/TestYard.h"

namespace test {
namespace {

// The shadow distance is a global setting, so the controller has to put back what it found when
// its scene is destroyed, even after several changes of level.
TEST(ScenePresets, ShadowsReachAsTheLevelSaysUntilTheSceneEnds) {
    TestGame game;
    const float found = Quality::Settings().shadowDistance;
    const Ref<Object> scene = game.Spawn(R"({"components": {"CommonObjectsController": {"HQShadowDistance": 700}}})");
    // Each row is level, LQShadowDistance and the distance expected. The level 0 rows fit half the
    // low distance, but at least 120 and no more than the low distance itself: 600 gives 300, 200
    // gives 120 and 100 stays 100. Level 1 takes the low distance as it is, and level 3 takes the
    // HQShadowDistance of 700.
    for (const auto [level, low, expected] :
         {std::array{0, 600, 300}, {0, 200, 120}, {0, 100, 100}, {1, 200, 200}, {3, 200, 700}}) {
        scene->Get<CommonObjectsController>()->LQShadowDistance = float(low);
        Quality::SetLevel(level);
        GeneralMediator::UpdateQualityLevel(level);
        EXPECT_EQ(Quality::Settings().shadowDistance, expected);
    }
    scene->DestroyNow();
    EXPECT_EQ(Quality::Settings().shadowDistance, found);
}

TEST(ScenePresets, SavingAppliesTheLookAndPlacesTheTruck) {
    // The text starts with a comma because it continues the yard's own list of objects, which
    // already has the truck.
    TestYard yard(R"(, {"name": "World", "components": {"Atmosphere": {}, "SetGlobalForWorldTex": {},
        "CommonObjectsController": {"InitialCarPosition": [3, 1, 9], "OverrideCameraNearClip": true},
        "CommonObjectReferences": {"DirectionalLight": "Sun", "SideviewCamera": "Eye", "CarFollow": "Eye",
            "GlobalShadowSetter": ".:SetGlobalForWorldTex", "PerBrightnessObjects": ["Eye", "Sun"]}}},
        {"name": "Sun", "components": {"Light": {"kind": "Sun", "shadows": "Soft"}}},
        {"name": "Eye", "components": {"Camera": {}, "PositionConstraint": {"source": "Truck/TruckBody"}}})");
    const auto scene = World::FindFirst<CommonObjectsController>();
    EXPECT_EQ(scene->ObjectReferences()->SideviewCamera->nearClip, scene->CameraNearClip);
    ScenePresetSettings preset, captured;
    preset.BrightnessLevel = SceneBrightnessLevel::Dim;
    preset.ForceDarkShadowMap = true;
    preset.LightDirection = {20, -90, 0};
    Texture sky;
    preset.SkyboxTexture = &sky;
    scene->ScenePreset = &preset;
    scene->SaveToScene();

    EXPECT_EQ(World::FindObject("Truck")->Position(), Vec3(3, 1, 9));
    EXPECT_EQ(yard.setup->CarBrightness, SceneBrightnessLevel::Dim);
    EXPECT_EQ(DynamicCubemapController::ActiveInstance()->m_CurrentTexture.Get(), &sky);
    // ForceDarkShadowMap turns the sun's own shadows off although the scene asks for soft ones,
    // and also sets the alpha checked below to 1.
    EXPECT_EQ(Light::Sun()->shadows, LightShadows::None);
    // PerBrightnessObjects is read by brightness level. Dim keeps the Sun and switches the Eye
    // off, so the Eye can no longer be found.
    EXPECT_FALSE(World::FindObject("Eye"));
    EXPECT_EQ(ShaderGlobals::Properties().Find<Color>("_WorldTextureColor")->a, 1);
    // Set to something other than the default, so that the equality below proves that the value
    // was read from the scene.
    captured.FogEnd = 0;
    captured.GetFromCurrentScene();
    EXPECT_EQ(captured.FogEnd, preset.FogEnd);
    // Angles come back between 0 and 360, so the yaw of -90 is read as 270.
    EXPECT_LT(Distance(captured.LightDirection, Vec3(20, 270, 0)), 0.01f);
}

TEST(ScenePresets, EachSceneHoldsWhatItsPresetSays) {
    for (const char* name : {"AmberValley", "ColdWater", "DeadLetters"}) {
        SCOPED_TRACE(name);
        TestGame game(name);
        game.Frames(2);
        const auto scene = World::FindFirst<CommonObjectsController>();
        const ScenePresetSettings& preset = *scene->ScenePreset;
        // Compares directions and not angles, since different Euler angles can mean the same
        // direction.
        EXPECT_LT(Distance(Light::Sun()->GetObject().Forward(), FromEuler(preset.LightDirection) * k_Forward), 1e-3f);
        EXPECT_EQ(PlayerCar::ActiveSetup()->CarBrightness, preset.BrightnessLevel);
        EXPECT_EQ(SceneBrightnessProvider::CurrentBrightness(), preset.BrightnessLevel);
        EXPECT_EQ(*ShaderGlobals::Properties().Find<Color>("_DirtTint"), preset.DirtTint);
        // Leaves room for what the truck does during the two frames.
        EXPECT_LT(Distance(World::FindObject("Truck")->Position(), scene->InitialCarPosition), 2);
        EXPECT_EQ(DynamicCubemapController::ActiveInstance()->m_CurrentTexture, preset.SkyboxTexture);
        EXPECT_TRUE(SpecificCarReferences::ActiveInstance());
    }
}

// The card gets no ambient light and the fog is white, so the brightness at the centre measures
// the fog alone.
TEST(FogChanger, StoresAndSetsTheFogWithItsMode) {
    TestGame game;
    const auto volume = game.Spawn(R"({"components": {"Camera": {}, "FogChanger": {},
        "Atmosphere": {"fogMode": "Exponential", "fogColor": "ffffff", "fogStart": 50, "fogEnd": 100, "skyIntensity": 0, "groundIntensity": 0}},
        "children": [{"name": "Card", "position": [0, 0, 20], "scale": 99, "components": {"MeshRenderer": {"mesh": "Meshes/Square"}}}]})")
                            ->Get<FogChanger>();
    const auto haze = [] {
        const Snapshot picture = Rendering::TakeSnapshot();
        return picture.At(picture.width / 2, picture.height / 2)[0];
    };
    volume->StoreFogSettings();
    const int exponential = haze();
    Atmosphere::OfLand()->fogMode = FogMode::Linear;
    // Linear fog begins at 50 and the card is 20 away, so it gets none.
    EXPECT_EQ(haze(), 0);
    Atmosphere::OfLand()->fogMode = FogMode::ExponentialSquared;
    // Below a density times distance of 1 the square is smaller than the value itself, so squared
    // fog is thinner here but not absent.
    EXPECT_THAT(haze(), testing::AllOf(testing::Gt(0), testing::Lt(exponential)));
    volume->SetStoredFogSettings();
    EXPECT_EQ(haze(), exponential);
}

TEST(FogChanger, WinsOverTheMoodsInTheMarshAndHandsBackWithoutAJump) {
    TestGame game("ColdWater");
    game.Seconds(1);
    const Ref<Atmosphere> air = Atmosphere::OfLand();
    const auto moods = World::FindFirst<MoodTrack>();
    Console::Run("Place Road 620");
    game.Seconds(4);
    EXPECT_FLOAT_EQ(air->fogEnd, World::FindObject("MarshFog/Marsh")->Get<FogChanger>()->TargetFogEndDistance);

    Console::Run("Place Road 580");
    // Stops at the first frame in which the fog's end moves by more than 4, which a sudden return
    // to the mood's value would do.
    for (int frame = 0; frame < 240; ++frame) {
        const float before = air->fogEnd;
        game.Frames();
        ASSERT_NEAR(air->fogEnd, before, 4);
    }
    // Once the way back is finished the moods must own the fog again and agree with it exactly.
    EXPECT_FALSE(moods->isFogHeld);
    EXPECT_EQ(air->fogEnd, moods->CurrentFog().end);
}

// The first box pulls the fog towards 900. The second waits at z = 50 until it is moved onto the
// truck, and then leads back to the scene's preset.
TEST(FogChanger, WithoutMoodsReturnsToThePresetFromWhereAnotherHadGot) {
    TestYard yard(R"(, {"components": {"Atmosphere": {"fogEnd": 500}, "CommonObjectReferences": {},
        "CommonObjectsController": {"ScenePreset": "Presets/Cave"}}})");
    const Ref<Atmosphere> air = Atmosphere::OfLand();
    yard.Spawn(R"({"template": "enemies/Box", "components": {"FogChanger": {"TargetFogEndDistance": 900}}})");
    const Ref<Object> back = yard.Spawn(R"({"template": "enemies/Box", "position": [0, 0, 50],
        "components": {"FogChanger": {"SetSceneDefault": true, "LerpTime": 0.5}}})");
    yard.Seconds(1);
    const float reached = air->fogEnd;
    EXPECT_GT(reached, 600);
    back->SetPosition(Vec3(0));
    yard.Frames(4);
    // A jump straight to the preset's 125 would fall below half of what was reached, which is over
    // 300.
    EXPECT_GT(air->fogEnd, reached / 2);
    yard.Seconds(2);
    // Neither the 500 of the Atmosphere nor the 900 of the first box, so the value comes from the
    // preset.
    EXPECT_FLOAT_EQ(air->fogEnd, 125);
}

} // namespace
} // namespace test
