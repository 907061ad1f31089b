/*
 * Builds small scenes and checks what each cut for weaker devices does to them: shorter lamps,
 * simpler meshes, wider culling bounds, fewer shadows and a depth pass ahead of the colours. Most
 * tests go through SetLevel, which changes the quality and tells the listeners, and then compare
 * the scene's own components with the expected state. A cut must also be undone: a higher level or
 * a disabled component has to bring back the range, mesh, shadow or material that was there
 * before. Some cuts act at once, others need a frame to pass first.
 */
#include "engine/console/Console.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Quality.h"
#include "engine/render/Rendering.h"
#include "engine/render/device/RecordingDevice.h"
#include "engine/render/lighting/Light.h"
#include "engine/render/lighting/PostVolume.h"
#include "engine/scene/Assets.h"
#include "game/foundation/GeneralMediator.h"
#include "game/performance/cuts/CameraDepthPrimer.h"
#include "game/performance/cuts/LightCullRange.h"
#include "game/performance/cuts/QualityOptimizer.h"
#include "game/performance/cuts/ReducedMeshLOD.h"
#include "game/performance/cuts/ShadowCutVolume.h"
#include "game/performance/cuts/ShadowToSunSetter.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

struct QualityCuts : testing::Test {
    // Both calls are needed: the first changes the level, the second tells the components that
    // listen. In this order a listener that asks for the level already gets the new one.
    static void SetLevel(int level) {
        Quality::SetLevel(level);
        GeneralMediator::UpdateQualityLevel(level);
    }
    // The name must belong to an active object with a renderer, as the result is used without a
    // check.
    static MeshRenderer& Renderer(std::string_view name) { return *World::FindObject(name)->Get<MeshRenderer>(); }
    // CameraZoom is there to name the main camera, with "." for its own object. It is disabled so
    // that it does not move the camera the distances are measured from.
    void SpawnFollowCamera() {
        game.Spawn(R"({"components": {"Camera": {}, "CameraZoom": {"enabled": false, "mainCamera": "."}}})");
    }

    TestGame game;
};

TEST_F(QualityCuts, LampsAreShortenedOnLowLevelsAlsoAfterSomebodySetsTheirRange) {
    SetLevel(1);
    game.LoadScene(R"([{"name": "Lamp", "active": false, "components": {"Light": {"range": 10}}},
                       {"components": {"Light": {"kind": "Sun"}}}])");
    // The lamp is inactive, so it takes a search that includes such objects, and the test
    // registers it by hand.
    Light& lamp = *World::FindObject("Lamp", Search::IncludeInactive)->Get<Light>();
    LightCullRange::Register(&lamp);
    // Level 1 keeps 0.7 of the range, 10 * 0.7 = 7. Of the two lights only the lamp is tracked,
    // not the sun.
    EXPECT_FLOAT_EQ(lamp.range, 7);
    EXPECT_EQ(LightCullRange::TrackedLights(), 1);
    // A range set from outside becomes the new full range, which a later frame shortens to 20 *
    // 0.7 = 14.
    lamp.range = 20;
    game.Frames(2);
    EXPECT_FLOAT_EQ(lamp.range, 14);
    // 20 * 0.05 would be 1, but a lamp is not cut below 2.
    Console::Run("LightCullRange 0.05");
    EXPECT_FLOAT_EQ(lamp.range, 2);
    SetLevel(2);
    // What comes back is the range set last, 20, and not the 10 of the scene.
    EXPECT_EQ(lamp.range, 20);
    EXPECT_EQ(LightCullRange::TrackedLights(), 0);
}

TEST_F(QualityCuts, MeshesAreSwappedByDistanceAndLevel) {
    // The entry for the bush names no reduced mesh, so it makes no target.
    game.AddAssets(
        R"({"Pairs": {"type": "ReducedMeshRegistry", "Entries": [{"Source": "pineB", "Reduced": "pineA"}, {"Source": "bush"}]}})");
    game.LoadScene(R"([
        {"name": "Barn", "position": [0, 0, 200], "components": {"MeshRenderer": {"mesh": "barn"}, "MeshLOD": {"m_LowQualityMesh": "hut", "m_HighQualityMesh": "barn"}}},
        {"name": "Far", "position": [0, 0, 150], "components": {"MeshRenderer": {"mesh": "pineB"}}},
        {"name": "Near", "position": [0, 0, 100.5], "components": {"MeshRenderer": {"mesh": "pineA"}}},
        {"name": "Bush", "components": {"MeshRenderer": {"mesh": "bush"}, "QualityOptimizer": {"LowQualityMesh": "tuft", "HighQualityRoot": "Near"}}},
        {"name": "Reducer", "components": {"ReducedMeshLOD": {"m_Registry": "Pairs"}}}])");
    SpawnFollowCamera();
    const auto meshes = [] {
        return Format("{} {} {}", Renderer("Barn").mesh->Name(), Renderer("Far").mesh->Name(),
                      Renderer("Near").mesh->Name());
    };
    SetLevel(0);
    game.Frames();
    // The swap goes both ways. Far, at 150, gets the reduced pineA, while Near, at 100.5, starts
    // with the reduced mesh and gets the full pineB.
    EXPECT_EQ(meshes(), "hut pineA pineB");
    EXPECT_EQ(World::FindFirst<ReducedMeshLOD>()->TargetCount(), 2);
    SetLevel(1);
    // Switching the reducer off has to give back the meshes of the scene, also the pineA that Near
    // began with.
    World::FindObject("Reducer")->SetActive(false);
    game.Frames();
    EXPECT_EQ(meshes(), "barn pineB pineA");

    World::FindFirst<QualityOptimizer>()->ToggleQualityLevel();
    World::FindFirst<QualityOptimizer>()->ApplyCurrentQuality();
    EXPECT_EQ(Renderer("Bush").mesh->Name(), "tuft");
    // The root for high quality is now inactive, and a plain search does not find inactive
    // objects.
    EXPECT_FALSE(World::FindObject("Near"));
}

TEST_F(QualityCuts, WideCullingKeepsItsMinimumInTheWorld) {
    game.LoadScene(
        R"([{"name": "Wide", "scale": [20, 1, 1], "components": {"MeshRenderer": {"mesh": "Meshes/Square"}, "SuperwideCulling": {}}}])");
    game.Frames();
    // The 12 is a size in the world. Applied before the scale of 20 it would make the first side
    // 240, but that side keeps its own 40.
    EXPECT_EQ(Renderer("Wide").WorldBounds().Size(), Vec3(40, 12, 12));
}

TEST_F(QualityCuts, FastModeGoesIntoTheVolumesOwnProfile) {
    // Level 4 comes second on purpose: if level 3 had written into a shared profile, fast mode
    // would still be on here.
    for (const int level : {3, 4}) {
        SetLevel(level);
        game.LoadScene(R"([{"template": "land/Dusk"}])");
        EXPECT_EQ(PostVolume::EffectsFor(LayerMask::All()).bloom->fastMode.value_or(false), level == 3);
    }
}

TEST_F(QualityCuts, AVolumeCutsShadowsByItsRuleAndGivesThemBack) {
    // Under lies below the roof, Open and Moving lie beside it but in the volume. The first rule
    // takes whatever is inside, the second only what the roof covers, the third also what lies
    // open but not what a constraint can move. Outside and Kept stay out of each list.
    const std::pair<std::string, std::string> cases[] = {{"InsideVolume", "Under Open Moving Proxy"},
                                                         {"CoveredByReplacements", "Under Proxy"},
                                                         {"ReplacedBySheet", "Under Open Proxy"}};
    for (const auto& [rule, expected] : cases) {
        game.LoadScene(
            R"([{"name": "Directional Light", "rotation": [90, 0, 0], "components": {"Light": {"kind": "Sun"}}},
            {"components": {"ShadowCutVolume": {"Rule": ")" +
            rule + R"(", "Replacements": ["./Roof"], "KeepRoots": ["./Kept"]}}, "children": [
                {"name": "Roof", "position": [0, 5, 0], "scale": [10, 1, 10], "components": {"MeshRenderer": {"mesh": "box"}}},
                {"name": "Under", "components": {"MeshRenderer": {"mesh": "bush"}}},
                {"name": "Open", "position": [20, 0, 0], "components": {"MeshRenderer": {"mesh": "bush"}}},
                {"name": "Moving", "position": [20, 0, 0], "components": {"MeshRenderer": {"mesh": "bush"}, "PositionConstraint": {}}},
                {"name": "Proxy", "components": {"MeshRenderer": {"mesh": "bush", "onlyShadows": true}}},
                {"name": "Outside", "position": [52, 0, 0], "components": {"MeshRenderer": {"mesh": "bush"}}},
                {"name": "Kept", "components": {"MeshRenderer": {"mesh": "bush"}, "ShadowToSunSetter": {}}}]}])");
        // Counts a renderer as cut in two ways, as one that draws only shadows is switched off
        // whole and keeps its castShadows.
        const auto cut = [] {
            std::vector<std::string> names;
            for (const auto& renderer : World::FindAll<MeshRenderer>())
                if (!renderer->IsEnabled() || !renderer->castShadows)
                    names.push_back(renderer->Name());
            return Join(names, " ");
        };
        SetLevel(1);
        EXPECT_EQ(cut(), expected);
        EXPECT_TRUE(Renderer("Proxy").castShadows) << "it is disabled instead";
        // Bake returns how many renderers it cut, here 4, 2 and 3 for the three rules.
        EXPECT_EQ(World::FindFirst<ShadowCutVolume>()->Bake(), std::ssize(SplitWords(expected)));
        SetLevel(2);
        // Above level 1 the cut ones cast again and the roof, which stands in for them, stops.
        EXPECT_EQ(cut(), "Roof");
    }
    World::FindFirst<ShadowToSunSetter>()->ApplyRotationFromLight();
    // The sun is turned 90 degrees about x and shines straight down, so an object turned to it has
    // a forward y of -1.
    EXPECT_NEAR(World::FindObject("Kept")->Forward().y, -1, 1e-4);
}

TEST_F(QualityCuts, ABakedVolumeGoesIntoItsSceneFileAndCutsOnlyWhatItListed) {
    const auto scene = [](const std::string& volume) {
        return "[" + volume + R"(, {"name": "Farm", "components": {"OptimizeHierarchy": {}}, "children": [
            {"name": "Barn", "components": {"MeshRenderer": {"mesh": "bush"}}},
            {"name": "Shed", "position": [70, 0, 0], "components": {"MeshRenderer": {"mesh": "bush"}}}]}])";
    };
    game.LoadScene(scene(R"({"name": "Cut", "components": {"ShadowCutVolume": {"SearchRoot": "Farm"}}})"));
    Console::Run("call ShadowCutVolume.Bake");
    // Moved after baking, from the Barn to the Shed. If the volume searched again when loaded, it
    // would now cut the Shed.
    World::FindObject("Cut")->SetPosition({70, 0, 0});
    std::string source;
    {
        // Keeps the last logged text, which is the printed source. The block ends the listener, so
        // later messages cannot replace it.
        const LogListener listener([&](LogLevel, std::string_view text) { source = text; });
        Console::Run("source Cut ShadowCutVolume");
    }
    // The scene did not set this field, and the printed source leaves it out.
    EXPECT_THAT(source, testing::Not(testing::HasSubstr("CoverageTolerance")));

    game.LoadScene(scene(source));
    SetLevel(0);
    EXPECT_EQ(World::FindObject("Cut")->Position().x, 70);
    EXPECT_FALSE(Renderer("Barn").castShadows);
    EXPECT_TRUE(Renderer("Shed").castShadows);
}

TEST_F(QualityCuts, APrimedCameraDrawsItsDepthFirstAndTheSamePicture) {
    game.LoadScene(R"([
        {"components": {"Camera": {"farClip": 50}, "CameraDepthPrimer": {"DepthCopyMaterial": "Materials/DepthCopy"}}},
        {"position": [0, -2, 20], "rotation": [0, 30, 0], "components": {"MeshRenderer": {"mesh": "barn"}}},
        {"name": "Bush", "position": [0, -2, 12], "components": {"MeshRenderer": {"mesh": "bush", "materials": ["Materials/Surface"]}, "DepthPrimedRenderQueue": {}}}])");
    const auto hasDepthPass = [&] {
        // A depth pass can only be found in a recorded picture, so recording is turned on before
        // the frame is drawn.
        Rendering::Recorder().SetRecording(true);
        game.Frames();
        return Rendering::Recorder().LastPicture().Find(PassKind::Depth) != nullptr;
    };
    SetLevel(0);
    const Ref<Material> copy = Renderer("Bush").materials[0];
    // The renderer gets a copy of its own, so the shared material stays as it is for others.
    EXPECT_EQ(copy->Name(), "Materials/Surface (DepthPrimed)");
    EXPECT_TRUE(hasDepthPass());
    const Snapshot primed = Rendering::TakeSnapshot();

    World::FindFirst<CameraDepthPrimer>()->SetEnabled(false);
    EXPECT_EQ(Renderer("Bush").materials[0]->Name(), "Materials/Surface");
    EXPECT_FALSE(hasDepthPass()) << "nothing reads it";
    // Drawing the depth first may save work but must not change a single pixel.
    EXPECT_TRUE(Rendering::TakeSnapshot().pixels == primed.pixels);

    World::FindFirst<CameraDepthPrimer>()->SetEnabled(true);
    // The same copy returns, so switching on and off does not pile up new materials.
    EXPECT_EQ(Renderer("Bush").materials[0], copy);
    SetLevel(2);
    EXPECT_FALSE(CameraDepthPrimer::AnyPrimed());
}

} // namespace
} // namespace test
