/*
 * Checks the plants: instanced tufts that are culled, toggled and sorted in groups, the texture
 * that remembers where the truck pressed them down, and a bush that leans away from what touches
 * it. The Fluff tests bake a small set in memory and read the recorded draws. Lawn and FoliageMask
 * run a level and read a counter or a texture. The Bush tests call the trigger handlers directly,
 * which lets them choose who touches the bush, for how long and in which order.
 */
#include "engine/console/Console.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/Quality.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/Rendering.h"
#include "engine/render/ShaderGlobals.h"
#include "engine/render/camera/Camera.h"
#include "engine/render/device/RecordingDevice.h"
#include "engine/scene/Assets.h"
#include "game/performance/cuts/CameraDepthPrimer.h"
#include "game/rendering/foliage/BakedFluff.h"
#include "game/rendering/foliage/FluffInstanceSet.h"
#include "game/rendering/foliage/FluffToggle.h"
#include "game/rendering/foliage/FoliageCamera.h"
#include "game/rendering/foliage/GrassBehavior.h"
#include "game/truck/PlayerCar.h"
#include "tests/support/AllocationCount.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// A camera at the origin sees 5 m to either side and looks along +z. The first group lies ahead of it.
struct Fluff : testing::Test, TestGame {
    Fluff() {
        LoadScene(R"([{"name": "Eye", "components": {"Camera": {"orthographic": true, "orthographicSize": 5}}},
                      {"name": "Toggle"}])");
        camera = World::FindFirst<Camera>();
        toggle = World::FindObject("Toggle");
        material.instancing = true;
        baked.Meshes = {Assets::Load<Mesh>("cube")};
        // Deliberately out of order, so that a sorted result can be told from an untouched one.
        for (const float x : {2.0f, -1.0f, 3.0f, 0.0f})
            baked.Instances.push_back({{x, 0, 20}});
        baked.ToggleIndex = {0, 1}; // 1 names no toggle
        baked.Groups = {{.Count = 4, .Center = {0, 0, 20}, .Extents = Vec3(4)}};
        // Many, so that the workers have some; one lies within the margin above the view.
        for (int i = 0; i < 100; ++i) {
            // These start at 10.9 with half a height of 1, so the first reaches down to 9.9 and
            // the next to 10.1. The view ends at 5.
            baked.Instances.push_back({{0, 10.9f + 0.2f * float(i), 20}});
            baked.Groups.push_back(
                {.Start = 4 + i, .Count = 1, .Center = baked.Instances.back().position, .Extents = Vec3(1)});
        }
        // The set gets the addresses of baked and material, so both must be filled before this and
        // a test can change them in place later.
        set = Object::Create("Fluff")->Add<FluffInstanceSet>([&](FluffInstanceSet& it) {
            it.Baked = &baked;
            it.Materials = {&material};
            it.Toggles = {toggle};
        });
        toggle->Add<FluffToggle>([&](FluffToggle& it) { it.Set = set, it.Index = 0; });
        // Without recording, Drawn would have no picture to read.
        Rendering::Recorder().SetRecording(true);
    }

    // The x of each instance, as drawn in the next frame.
    std::vector<float> Drawn() {
        // A change shows up in the draws of the following frame, so one is run before looking.
        Frames();
        const Picture& picture = Rendering::Recorder().LastPicture();
        std::vector<float> places;
        for (const Draw& draw : picture.draws)
            if (draw.mesh == baked.Meshes[0].Get())
                for (const ScatterInstance& it :
                     std::span(picture.instances).subspan(draw.instances.first, draw.instances.count))
                    places.push_back(it.position.x);
        return places;
    }

    BakedFluff baked;
    Material material;
    Ref<Camera> camera;
    Ref<Object> toggle;
    Ref<FluffInstanceSet> set;
};

TEST_F(Fluff, IsSortedAlongTheViewAndOnlyWhenSomethingHasChanged) {
    // All four are equally deep here and come out by rising x.
    EXPECT_THAT(Drawn(), ElementsAre(-1, 0, 2, 3));
    // The second group is the one in the margin. It is counted, although its instance is not among
    // those drawn.
    EXPECT_EQ(FluffInstanceSet::LastSubmittedGroups, 2);
    EXPECT_EQ(FluffInstanceSet::LastSortedGroups, 2);
    Drawn();
    EXPECT_EQ(FluffInstanceSet::LastSortedGroups, 0);

    toggle->SetActive(false);
    // The first instance, at x = 2, hangs on toggle 0. The others have no valid toggle and stay,
    // and only their group is sorted again.
    EXPECT_THAT(Drawn(), ElementsAre(-1, 0, 3));
    EXPECT_EQ(FluffInstanceSet::LastSortedGroups, 1);
    toggle->SetActive(true);
    // A turn of one degree makes x = 3 the nearest, by about 0.07 against x = -1, which is enough
    // to reverse the order.
    camera->GetObject().SetLocalEuler({0, -1, 0});
    EXPECT_THAT(Drawn(), ElementsAre(3, 2, 0, -1));

    // Counted only from here, after the changes above have been worked off.
    const AllocationCount allocations;
    Frames(5);
    EXPECT_EQ(allocations.Get(), 0u);
}

TEST_F(Fluff, APrimedCameraGetsTheBlendedMaterialFromFarToNear) {
    Material blended;
    blended.shading = Shading::Blended;
    set->BlendMaterials = {&blended};
    Quality::SetLevel(0);
    camera->GetObject().Add<CameraDepthPrimer>(
        [](CameraDepthPrimer& it) { it.DepthCopyMaterial = Assets::Load<Material>("Materials/DepthCopy"); });
    // The reverse of the usual order, since blended tufts must be drawn over those behind them.
    EXPECT_THAT(Drawn(), ElementsAre(3, 2, 0, -1));
    EXPECT_TRUE(std::ranges::any_of(Rendering::Recorder().LastPicture().draws, [&](const Draw& draw) {
        return draw.variant.pass->shader == &blended.GetShader();
    }));
}

TEST_F(Fluff, IsLeftOutForSomeCamerasAndMaterials) {
    FluffInstanceSet::ExcludedCameras.insert(camera);
    EXPECT_THAT(Drawn(), IsEmpty());
    // Each exclusion is lifted before the next is tried, otherwise the later checks would pass
    // because of an earlier one.
    FluffInstanceSet::ResetExcludedCameras();

    baked.Groups[0].Layer = int(Layer::Scenery);
    camera->cullingMask = LayerMask::All().Without(Layer::Scenery);
    EXPECT_THAT(Drawn(), IsEmpty());
    camera->cullingMask = LayerMask::All();

    material.instancing = false;
    EXPECT_THAT(Drawn(), IsEmpty());
    // A second frame with the same material, to show that the message comes once and not per
    // frame.
    Drawn();
    EXPECT_EQ(log.Take("has instancing disabled"), 1);
}

TEST_F(Fluff, AFileWhoseGroupsOverlapOrOverrunIsRefused) {
    EXPECT_TRUE(FluffData::Read(baked.Write()));
    for (FluffGroup* group : {&baked.Groups.front(), &baked.Groups.back()}) {
        // There are 104 instances. One more in the first group takes in instance 4, which belongs
        // to the second; one more in the last, which starts at 103, runs past the end.
        ++group->Count;
        EXPECT_FALSE(FluffData::Read(baked.Write()));
        // Put back, so that the other group is tried on its own.
        --group->Count;
    }
}

TEST(Lawn, HasHalfItsTuftsOnTheLowestLevel) {
    TestGame game("AmberValley");
    game.Seconds(1);
    Console::Run("Place Road 240");
    Rendering::Recorder().SetRecording(true);
    const auto tuftsAt = [&](int level) {
        Console::Run(Format("call GameSetup.SetQuality {}", level));
        // The wait that follows lets the new level take effect before the counter is read.
        game.Seconds(2.2f);
        return int(FluffInstanceSet::LastSubmittedInstances);
    };
    const int all = tuftsAt(5);
    ASSERT_GT(all, 500);
    // With 1000 tufts at level 5, between 400 and 600 pass.
    EXPECT_NEAR(tuftsAt(0), all / 2, all / 10);
    EXPECT_NEAR(tuftsAt(1), all, all / 10);
}

TEST(FoliageMask, KeepsTheTrucksTrailWhereItWasUntilItHasFaded) {
    TestGame game("AmberValley");
    game.Seconds(2);
    const auto pressureAt = [](const Vec3& place) {
        const PropertyBlock& globals = ShaderGlobals::Properties();
        const Vec4 area = *globals.Find<Vec4>("_FoliageCameraPosAndSize");
        const Snapshot mask = Rendering::ReadBack(*globals.Find<Ref<Texture>>("_FoliageBendTex")->As<RenderTexture>());
        // The area reaches area.w to each side of its middle. A place half that far to the right
        // gives 0.75, which is texel 150 in a mask 200 wide. The place must lie inside the area.
        const Vec2 texel = (0.5f + Vec2(place.x - area.x, place.z - area.z) / (2 * area.w)) * float(mask.width);
        return int(mask.At(int(texel.x), int(texel.y))[3]);
    };
    Object& truck = PlayerCar::ActiveInstance()->GetObject();
    const Vec3 start = truck.Position();
    EXPECT_EQ(pressureAt(start + 2.0f * k_Forward), 255);
    EXPECT_EQ(pressureAt(start + 3.0f * k_Right), 0);

    // Away from the start, so that the old place is no longer pressed and can fade.
    truck.SetPosition(start + Vec3(2, 0, 12));
    game.Seconds(1);
    // About 195 after one second: faded a little, and still found at the same place in the world.
    EXPECT_NEAR(pressureAt(start), 255 - 2 * 30, 8);
    EXPECT_EQ(pressureAt(start + 3.0f * k_Right), 0);
    EXPECT_EQ(pressureAt(truck.Position()), 255);
    game.Seconds(6); // longer than a headless game remembers
    EXPECT_EQ(pressureAt(start), 0);
}

struct Bush : testing::Test, TestGame {
    Bush() { Frames(); }
    // The name matters: a "Sheep" leaves the bush alone, while the two collider names used below
    // press it.
    Collider& Body(const char* name, const Vec3& position) {
        const Ref<Object> object = Object::Create(name);
        object->SetPosition(position);
        return *object->Add<BoxCollider>();
    }
    void Press(Collider& body, float seconds) {
        // Takes 60 frames as a second, so 0.5 gives 30 calls, each followed by a frame.
        for (int frame = 0; frame < 60 * seconds; ++frame, Frames())
            bush->OnTriggerStay(body);
    }
    float Lean() const { return SignedAngle(k_Up, bush->GetObject().Up(), k_Right); } // towards +z
    // Where it turns, until it is at rest.
    std::vector<int> Swings() {
        std::vector<int> turns;
        // Ends when the bush disables itself, which it does at rest.
        for (float before = Lean(), way = 0; bush->IsEnabled(); before = Lean()) {
            Frames();
            // The product of the last step and this one is negative when the direction changes.
            // After steps of -3 and -1, a step of 2 records the lean before it. Steps under 0.001
            // are passed over, and the first has nothing to compare with.
            if (const float step = Lean() - before; std::abs(step) > 0.001f && std::exchange(way, step) * step < 0)
                turns.push_back(RoundToInt(before));
        }
        return turns;
    }

    // Spawned once the TestGame base is ready and before the constructor's body runs. The turn of
    // 70 degrees makes its own axes differ from the world's, so leaning has to allow for that.
    Ref<GrassBehavior> bush = Spawn(R"({"rotation": [0, 70, 0], "components": {"GrassBehavior": {
        "FallSpeed": 200, "BendBackSpeed": 100, "RotationLimit": [20, 0, 50]}}})")
                                  ->Get<GrassBehavior>();
};

TEST_F(Bush, LeansAwayAndSwingsBackOnceAllHaveMovedOff) {
    EXPECT_FALSE(bush->IsEnabled());
    Press(Body("Sheep", {0, 0, -2}), 0.1f);
    EXPECT_FALSE(bush->IsEnabled());

    Collider &truck = Body("MAINCollider", {0, 0, -2}), &enemy = Body("ENEMYCollider", {2, 0, 0});
    Press(enemy, 0.5f);
    // Pressed from +x it leans towards -x by its limit of 20 degrees, which makes this about
    // -0.342.
    EXPECT_NEAR(bush->GetObject().Up().x, -std::sin(20 * k_DegreesToRadians), 1e-3);
    // A stranger with the truck's name leaves without having come. The bush must still know the
    // truck that enters next.
    bush->OnTriggerExit(Body("MAINCollider", {}));
    bush->OnTriggerEnter(truck);
    bush->OnTriggerExit(enemy);
    Press(truck, 0.5f);
    bush->OnTriggerExit(truck);
    Seconds(1);
    // The truck's exit alone does not release the bush, as the truck still stands 2 units away.
    // Moving it to 2.02 does.
    EXPECT_NEAR(Lean(), 50, 0.1);

    truck.GetObject().SetPosition({0, 0, -2.02f});
    // Each overshoot is smaller than the one before and to the other side.
    EXPECT_THAT(Swings(), ElementsAre(-20, 8, -3));
    EXPECT_EQ(bush->GetObject().LocalRotation(), bush->m_OriginalRotation);
}

TEST_F(Bush, StandsUpWithoutSwingingIfWhatPressedItVanishes) {
    // The calls simply stop here and no exit is reported.
    Press(Body("MAINCollider", {0, 0, -2}), 0.5f);
    EXPECT_THAT(Swings(), IsEmpty());
    EXPECT_NEAR(Lean(), 0, 1e-3);
}

} // namespace
} // namespace test
