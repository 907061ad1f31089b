/*
 * Renders one small scene again and again and checks it in two ways. Record runs a frame and
 * returns the recorded draw lists, so that culling, batching and property values can be read
 * without looking at pixels; TakeSnapshot and ReadBack give finished pixels, which are compared
 * with light levels worked out by hand. Tests move the roof, spawn lights, volumes or effects and
 * then take a new picture. Shared numbers come from the fixture: the sun shines down at 45 degrees
 * towards -x, so the roof at height 4 shades the floor from x = -1.5 to 1.5.
 */
#include "engine/render/Rendering.h"

#include "engine/platform/Screen.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Quality.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/ScreenTriangle.h"
#include "engine/render/ShaderGlobals.h"
#include "engine/render/camera/Camera.h"
#include "engine/render/device/RecordingDevice.h"
#include "engine/render/effects/CameraBlur.h"
#include "engine/render/effects/CommandBuffer.h"
#include "engine/render/lighting/Light.h"
#include "engine/render/lighting/PostVolume.h"
#include "engine/render/shaders/ScreenPass.h"
#include "engine/scene/Assets.h"
#include "tests/support/AllocationCount.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

// Collects the notices in the order of their arrival, one letter each, so that a test can compare
// both number and order.
struct Notices : Component {
    void OnBeforeCameraRenders(Camera&) override { heard += "r"; }
    void OnBecameVisible() override { heard += "+"; }
    void OnBecameInvisible() override { heard += "-"; }
    std::string heard;
};

// A camera 20 m above a white floor, looking down with +z at the top; a red roof floats over the floor's right half.
struct Pictures : testing::Test {
    Pictures() {
        game.AddAssets(R"({"Red": {"type": "Material", "properties": {"_Color": "ff0000"}}})");
        game.LoadScene(R"([
            {"name": "Eye", "position": [0, 20, 0], "rotation": [90, 0, 0],
             "components": {"Camera": {"fieldOfView": 40, "farClip": 40}}},
            {"name": "Sun", "rotation": [45, -90, 0], "components": {"Light": {"kind": "Sun", "shadows": "Soft"}}},
            {"name": "Air", "components": {"Atmosphere": {"skyColor": "ffffff", "skyIntensity": 0.2}}},
            {"name": "Floor", "rotation": [90, 0, 0], "scale": 20,
             "components": {"MeshRenderer": {"mesh": "Meshes/Square", "castShadows": false}}},
            {"name": "Roof", "position": [4, 4, 0], "rotation": [90, 0, 0], "scale": 3,
             "components": {"MeshRenderer": {"mesh": "Meshes/Square", "materials": ["Red"]}}}])");
        roof = World::FindObject("Roof")->Get<MeshRenderer>();
    }

    // Each call plays a frame, so changes made since the last one are in the picture. The recorder
    // owns it, so read what is needed before recording again.
    const Picture& Record() {
        Rendering::Recorder().SetRecording(true);
        game.Frames();
        return Rendering::Recorder().LastPicture();
    }
    const DrawValues& RoofValues() {
        const Picture& picture = Record();
        // The roof is 16 m from the camera and the floor 20 m, so draw 0 is the roof as long as
        // nothing is nearer.
        return picture.drawValues[picture.DrawsOf(PassKind::Scene)[0].values]; // the nearest is drawn first
    }
    // The point has to be in view, as its place in the viewport is turned into a pixel without
    // clamping.
    static Snapshot::Pixel At(const Snapshot& picture, const Vec3& point) {
        const Vec3 place = Camera::Main()->WorldToViewport(point);
        return picture.At(int(place.x * picture.width), int(place.y * picture.height));
    }
    // The display value of a linear one.
    static double Developed(float light) { return 255 * std::pow(light / (light + 0.62) * 1.42, 1 / 2.2); }

    TestGame game;
    Ref<MeshRenderer> roof;
};

TEST_F(Pictures, WorldPointsMapToTheViewportAlsoBehindTheCamera) {
    // Half the field of view is 20 degrees, so at a depth of 20 m this z lies on the upper edge of
    // the picture, where y is 1.
    const Vec3 corner = Camera::Main()->WorldToViewport({5, 0, 20 * std::tan(20 * k_DegreesToRadians)});
    EXPECT_GT(corner.x, 0.6f);
    EXPECT_NEAR(corner.y, 1, 1e-4);
    EXPECT_NEAR(corner.z, 20, 1e-4);
    const Vec3 behind = Camera::Main()->WorldToViewport({5, 40, 0});
    // Behind the camera the division by a negative depth mirrors the point, and the sign of z is
    // what tells the two cases apart.
    EXPECT_NEAR(behind.x, 1 - corner.x, 1e-4);
    EXPECT_NEAR(behind.z, -20, 1e-4);
}

TEST_F(Pictures, WhatIsOutOfViewStillCastsItsShadowButNotFromAMaskedLayer) {
    // Only 6 m below the camera, the roof is far outside the view, but its shadow falls 14 m
    // further left, at x = 1, where the camera sees it. The floor casts none, so the single shadow
    // draw is the roof's.
    roof->GetObject().SetPosition({15, 14, 0});
    EXPECT_EQ(Record().DrawsOf(PassKind::Scene).size(), 1u);
    EXPECT_EQ(Record().DrawsOf(PassKind::SunShadows).size(), 1u);
    roof->GetObject().SetLayer(Layer::Effects);
    Camera::Main()->cullingMask = LayerMask::Of(Layer::Default);
    EXPECT_THAT(Record().DrawsOf(PassKind::SunShadows), testing::IsEmpty());
}

TEST_F(Pictures, SlotBeatsDrawableBeatsMaterialBeatsGlobal) {
    ShaderGlobals::Properties().Set("_Color", Color{0, 0, 0});
    ShaderGlobals::Properties().Set("_BodyColor", Color{1, 1, 0});
    // The material has a _Color of its own and beats the global black. It has no _BodyColor, so
    // there the global yellow comes through.
    EXPECT_EQ(RoofValues().tint, Vec4(1, 0, 0, 1));
    EXPECT_EQ(RoofValues().slots[0], Vec4(1, 1, 0, 0));
    roof->Properties(0).Set("_Color", Color{0, 0, 1});
    roof->Properties().Set("_Color", Color{0, 1, 0});
    EXPECT_EQ(RoofValues().tint, Vec4(0, 0, 1, 1));
    // An emptied slot block falls back to the drawable's green, not to the material's red.
    roof->Properties(0).Clear();
    EXPECT_EQ(RoofValues().tint, Vec4(0, 1, 0, 1));

    roof->Properties().Set("_EmissionColor", k_White);
    EXPECT_EQ(RoofValues().emission, Vec3(0));
    // Setting the colour is not enough: emission counts only once the material has the keyword.
    roof->materials[0]->keywords = {"_EMISSION"};
    EXPECT_EQ(RoofValues().emission, Vec3(1));
}

TEST_F(Pictures, UprightThingsWithOneMeshAndNothingOfTheirOwnShareADraw) {
    constexpr std::string_view k_Thing =
        R"({{"position": [{}, 1, 2], "rotation": [{}, {}, 0], "scale": {}, "components": {{"MeshRenderer": {{"mesh": "Meshes/Square"}}}}}})";
    // The numbers are x, pitch, yaw and scale. These two differ only in place, yaw and scale,
    // which an instance can carry. The next thing is pitched by 10 degrees and the one after has
    // its own colour, so both need separate draws.
    const auto far = game.Spawn(Format(k_Thing, -5, 0, 130, 2)), near = game.Spawn(Format(k_Thing, 1, 0, 40, 0.5));
    game.Spawn(Format(k_Thing, 2, 10, 0, 1));
    game.Spawn(Format(k_Thing, 3, 0, 0, 1))->Get<MeshRenderer>()->Properties().Set("_Color", k_Black);

    const Picture& picture = Record();
    const auto draws = picture.DrawsOf(PassKind::Scene);
    EXPECT_EQ(draws.size(), 5u); // with the floor and the roof
    const auto shared = std::ranges::find(draws, 2u, [](const Draw& draw) { return draw.instances.count; });
    ASSERT_NE(shared, draws.end());
    // Within the shared draw the instances run from near to far, although the far one was spawned
    // first.
    for (std::uint32_t place = shared->instances.first; const auto& object : {near, far}) {
        const ScatterInstance& it = picture.instances[place++];
        const Vec3 turned(it.cosYaw, 0, -it.sinYaw); // of (1, 0, 0)
        // Placing the mesh point (1, 0, 0) by position, yaw and scale must give the same spot as
        // the full world matrix.
        EXPECT_LT(Distance(it.position + turned * it.scale, Vec3(object->WorldMatrix() * Vec4(1, 0, 0, 1))), 1e-4f);
    }
}

TEST_F(Pictures, TheVolumeOfHighestPriorityOverridesTheExposure) {
    const auto top =
        game.Spawn(R"({"layer": "UI", "components": {"PostVolume": {"priority": 100, "postExposure": 1}}})");
    game.Spawn(R"({"components": {"PostVolume": {"postExposure": -2}}})");
    // Exposure is two to the power of postExposure: 1 gives 2, and -2 gives 0.25 once the first
    // volume is off. Its UI layer does not keep it from counting.
    EXPECT_EQ(Record().views[0].exposure, 2);
    top->Get<PostVolume>()->SetEnabled(false);
    EXPECT_EQ(Record().views[0].exposure, 0.25f);
}

TEST_F(Pictures, SettingAQualityLevelResetsWhatDependsOnIt) {
    Quality::Settings().antiAliasing = 16;
    // A level below the range becomes 0, and choosing it overwrites the 16 samples set just
    // before.
    Quality::SetLevel(-3);
    EXPECT_EQ(Quality::Level(), 0);
    EXPECT_EQ(Record().Find(PassKind::Scene)->target->Shape().samples, 1);
}

TEST_F(Pictures, HeadlessFramesRaiseTheNoticesAndAllocateNothing) {
    const auto eye = World::FindObject("Eye")->Add<Notices>(), seen = roof->GetObject().Add<Notices>();
    roof->WatchVisibility();
    // Two frames come before the count, so that lists which grow on first use have their size. The
    // four letters heard later are short enough for a string's own buffer.
    game.Frames(2);
    roof->GetObject().SetPosition({90, 0, 0});
    const AllocationCount allocations;
    game.Frames(2);
    EXPECT_EQ(allocations.Get(), 0u);
    EXPECT_EQ(eye->heard, "rrrr");
    // Visibility is told when it changes, not in each frame: one plus while in view, one minus
    // after the move.
    EXPECT_EQ(seen->heard, "+-");
}

TEST_F(Pictures, SunShadowLampHaloAndOverlayShowWhereTheyShould) {
    game.Spawn(R"({"position": [-6, 2, 4], "components": {"Light": {"color": "00ff00", "range": 4}}})");
    game.Spawn(R"({"position": [-6, 2, -4], "components": {"MeshRenderer":
                   {"mesh": "Meshes/Square", "materials": ["Materials/Flame"]}}})");
    Overlay::Drawing.Subscribe(roof.Get(), [](Overlay& overlay) {
        const Color blue{0, 0, 1};
        const OverlayVertex corners[] = {{{0, 0}, {}, blue}, {{50, 0}, {}, blue}, {{0, 50}, {}, blue}};
        overlay.Add(corners, std::array{0u, 1u, 2u}, nullptr);
    });
    const Snapshot picture = Rendering::TakeSnapshot();

    // A white floor gets 0.2 from the sky and the cosine of 45 degrees, 0.707, from the sun.
    const float sunny = 0.2f + std::sqrt(0.5f);
    EXPECT_NEAR(At(picture, {-4, 0, 0})[2], Developed(sunny), 2);
    // The middle of the roof's shadow, where only the sky's light arrives.
    EXPECT_NEAR(At(picture, {0, 0, 0})[2], Developed(0.2f), 2);
    EXPECT_THAT(At(picture, {4, 4, 0}), testing::ElementsAre(testing::Gt(200), 0, 0, 255));
    // The lamp hangs 2 m above this point, half its range, and adds 0.25 to green alone.
    EXPECT_NEAR(At(picture, {-6, 0, 4})[1], Developed(sunny + 0.25f), 2);
    EXPECT_EQ(At(picture, {-6, 2, -4})[0], 255);
    EXPECT_THAT(picture.At(5, 5), testing::ElementsAre(0, 0, 255, 255));
    EXPECT_THAT(picture.ToPng(), testing::StartsWith("\x89PNG"));
}

TEST_F(Pictures, ASpotCastsShadowsOnTheHighestTierOnly) {
    World::FindObject("Sun")->SetActive(false);
    // The spot shines along the sun's direction and its axis passes through the roof's middle to
    // the origin. As the roof is halfway, its shadow is twice its size and reaches 3 m each way.
    game.Spawn(R"({"position": [8, 8, 0], "rotation": [45, -90, 0],
                   "components": {"Light": {"kind": "Spot", "range": 60, "spotAngle": 80, "shadows": "Hard"}}})");
    Quality::SetTier(GraphicsTier::Medium);
    // On the medium tier the light goes through the roof.
    EXPECT_GT(At(Rendering::TakeSnapshot(), {0, 0, 0})[2], Developed(0.5f));
    Quality::SetTier(GraphicsTier::High);
    const Snapshot picture = Rendering::TakeSnapshot();
    EXPECT_NEAR(At(picture, {0, 0, 0})[2], Developed(0.2f), 2);
    // At z = 4.2 the floor is outside the shadow but still in the cone, which shows that the dark
    // origin is a shadow and not a missing light.
    EXPECT_GT(At(picture, {0, 0, 4.2f})[2], Developed(0.4f));
}

TEST_F(Pictures, AReflectiveFloorMirrorsWhatItsProbeSaw) {
    game.Spawn(R"({"position": [0, 1, 0], "components": {"ReflectionProbe": {}}})");
    // At 30 m the roof is behind the camera, so red can reach the picture only through the probe's
    // view.
    roof->GetObject().SetPose({0, 30, 0}, FromEuler(-90, 0, 0)); // above the camera, facing down
    roof->GetObject().SetLocalScale(Vec3(20));
    World::FindObject("Floor")->Get<MeshRenderer>()->Properties().Set("_Reflectivity", 1.0f);
    const auto isRed = testing::ElementsAre(testing::Gt(30), testing::Lt(30), testing::Lt(30), 255);
    EXPECT_THAT(At(Rendering::TakeSnapshot(), {0, 0, 0}), isRed);
    roof->SetEnabled(false);
    EXPECT_THAT(At(Rendering::TakeSnapshot(), {0, 0, 0}), isRed) << "a baked probe keeps its views";
}

const auto k_IsRed = testing::ElementsAre(testing::Gt(200), 0, 0, 255);

TEST_F(Pictures, WhatCannotCastIntoTheViewIsLeftOutOfTheShadowMap) {
    // The sun would throw this shadow to x = -22, still further from the view. Compare the roof at
    // x = 15, whose shadow falls into it.
    roof->GetObject().SetPosition({-12, 10, 0}); // out of view, on the side away from the sun
    EXPECT_THAT(Record().DrawsOf(PassKind::SunShadows), testing::IsEmpty());
}

TEST_F(Pictures, ADrawCarriesOnlyTheLampsWhoseConesReachIt) {
    // The cone opens 10 degrees to each side and points along +x at the roof's height, so it meets
    // the roof, the first draw.
    const auto spot = game.Spawn(R"({"position": [-2, 4, 0], "rotation": [0, 90, 0],
                                     "components": {"Light": {"kind": "Spot", "range": 30, "spotAngle": 20}}})");
    const auto keywords = [&] { return Record().DrawsOf(PassKind::Scene)[0].variant.KeywordNames(); };
    EXPECT_THAT(keywords(), testing::ElementsAre("FINE_SHADING", "LAMPS", "ONE_LAMP"));
    // Turned round, the cone misses the roof and the lamp keywords go; FINE_SHADING goes with the
    // lowest level.
    spot->SetRotation(FromEuler(0, -90, 0));
    Quality::SetLevel(0);
    EXPECT_THAT(keywords(), testing::IsEmpty());
}

TEST_F(Pictures, PuttingASteadyPictureTogetherAllocatesNothing) {
    game.Spawn(
        R"({"template": "land/Dusk", "components": {"Outline": {}}, "children": [{"template": "land/LampLight"}]})");
    Record();
    Record(); // the first frame is too short for a physics step, whose list is filled in this one
    const AllocationCount allocations;
    Record();
    EXPECT_EQ(allocations.Get(), 0u);
}

TEST_F(Pictures, EveryLevelShowsTheSameLightAndShadow) {
    for (int level = 0; level < Quality::k_Levels; ++level) {
        Quality::SetLevel(level);
        // Each third level is drawn at half size as well, so scaling the picture up must not shift
        // its brightness either.
        Rendering::SetRenderScale(level % 3 == 0 ? 0.5f : 1);
        const Snapshot picture = Rendering::TakeSnapshot();
        EXPECT_NEAR(At(picture, {-4, 0, 0})[2], Developed(0.2f + std::sqrt(0.5f)), 2) << level;
        EXPECT_NEAR(At(picture, {0, 0, 0})[2], Developed(0.2f), 2) << level;
    }
}

TEST_F(Pictures, ACameraThatRendersOnceKeepsTheWorldAsItWas) {
    RenderTexture photo(40, 40, 4);
    // The far plane at 8 m takes in the roof 6 m below but not the floor 10 m below. Around the
    // roof the transparent background stays, zero in all four channels.
    const auto camera = game.Spawn(R"({"position": [4, 10, 0], "rotation": [90, 0, 0], "components":
        {"Camera": {"enabled": false, "farClip": 8, "background": "00000000"}}})")
                            ->Get<Camera>();
    camera->target = &photo;
    camera->RenderOnce();
    // The roof goes before any further frame runs, so its picture must come from the world at the
    // time of RenderOnce.
    roof->GetObject().Destroy();
    game.Frames(2);
    const Snapshot picture = Rendering::ReadBack(photo);
    EXPECT_THAT(picture.At(20, 20), k_IsRed);
    EXPECT_THAT(picture.At(1, 1), testing::Each(0));
}

TEST_F(Pictures, TheBlurredImageOutlastsItsCamera) {
    const Ref<Camera> camera = Camera::Main();
    // Both places are worked out before the camera is switched off. The edge is where the red
    // roof, without green, meets the bright floor.
    const Vec3 edge = camera->WorldToViewport({5.5f, 4, 0}), middle = camera->WorldToViewport({4, 4, 0});
    const auto blur = camera->GetObject().Add<CameraBlur>();
    blur->strength = 64;
    game.Frames();
    camera->SetEnabled(false);
    game.Frames();
    const Snapshot image = Rendering::ReadBack(*blur->Image().As<RenderTexture>());
    const auto green = [&](const Vec3& at) { return image.At(int(at.x * image.width), int(at.y * image.height))[1]; };
    EXPECT_LT(image.width, Screen::Width() / 2);
    EXPECT_LT(green(middle), 5);
    // At the edge the blur mixes both sides, so green lies between the roof's 0 and the floor's
    // value.
    EXPECT_NEAR(green(edge), 120, 60);
}

TEST_F(Pictures, AnOutlineSurroundsAMeshAndLeavesItsFaceAlone) {
    game.Spawn(R"({"position": [-4, 4, 0], "components": {"Outline": {"color": "0000ff", "width": 6}}, "children": [
        {"rotation": [90, 0, 0], "scale": 3, "components": {"MeshRenderer": {"mesh": "Meshes/Square", "materials": ["Red"]}}}]})");
    const Snapshot picture = Rendering::TakeSnapshot();
    // The face ends at x = -5.5. The three points lie just inside it, on the outline and beyond
    // it, all at the face's height so that they project alike.
    EXPECT_THAT(At(picture, {-5.4f, 4, 0}), k_IsRed);
    EXPECT_THAT(At(picture, {-5.6f, 4, 0}), testing::ElementsAre(0, 0, 255, 255));
    EXPECT_GT(At(picture, {-5.9f, 4, 0})[0], 100);
}

TEST_F(Pictures, TheDimmingSparesWhatWroteTheStencil) {
    const auto selected = roof->materials[0]->Copy();
    // The second material draws the same mesh again and darkens it. The copy leaves the shared Red
    // untouched, and as the list holds a bare pointer, "selected" has to live through both
    // snapshots.
    roof->materials = {selected.get(), Assets::Load<Material>("Materials/Dimmed")};
    EXPECT_LT(At(Rendering::TakeSnapshot(), {4, 4, 0})[0], 130);
    selected->properties.Set("_Stencil", 8.0f);
    selected->properties.Set("_StencilOp", 2.0f);
    EXPECT_THAT(At(Rendering::TakeSnapshot(), {4, 4, 0}), k_IsRed);
}

TEST_F(Pictures, CommandBuffersRunAtTheirEventsAndTheirGlobalsHoldFromThere) {
    CommandBuffer before("Before"), after("After");
    before.SetGlobal("_Color", Color{0, 1, 0});
    after.SetGlobal("_Color", Color{0, 0, 1});
    after.DrawMesh(roof->mesh, ComposeMatrix({-4, 4, 0}, FromEuler(90, 0, 0)),
                   Assets::Load<Material>("Materials/Surface"));
    // The buffers are added in reverse, so their events and not the order of adding must decide.
    // The floor takes the green set before it is drawn; the blue, set at the end, reaches only the
    // mesh drawn after it.
    Camera::Main()->AddCommandBuffer(CameraEvent::AfterEverything, &after);
    Camera::Main()->AddCommandBuffer(CameraEvent::BeforeOpaque, &before);
    const Snapshot picture = Rendering::TakeSnapshot();
    EXPECT_THAT(At(picture, {-8, 0, 4}), testing::ElementsAre(0, testing::Gt(200), 0, 255));
    EXPECT_THAT(At(picture, {-4, 4, 0}), testing::ElementsAre(0, 0, testing::Gt(200), 255));
}

TEST_F(Pictures, ABuffersDrawGetsTheArrayThatItsBlockHeldWhenItWasRecorded) {
    const Shader shader("Test/Array", RenderQueue::Opaque, {}, {ScreenPass("Fill", R"(
uniform vec4 _Colors[3];
void main() { o_Color = _Colors[0] + _Colors[2]; }
)")});
    Material material;
    material.shader = shader.Name();
    ScreenTriangle triangle;
    RenderTexture target(4, 4);
    PropertyBlock block;
    // The shader declares three elements and the block holds four, so the last must be left out.
    // The first and third add up to (1, 0, 1, 1); green would mean that the second was read in
    // their place.
    block.Set("_Colors", VectorArray{Vec4(1, 0, 0, 1), Vec4(0, 1, 0, 0), Vec4(0, 0, 1, 0), Vec4(1)});
    CommandBuffer buffer("Fill");
    buffer.SetTarget(&target);
    buffer.DrawMesh(&triangle, Mat4(1), &material, 0, block);
    // The block is emptied between recording and execution, so the draw must have its own copy of
    // the values.
    block.Clear();
    Rendering::Execute(buffer);
    EXPECT_EQ(Rendering::ReadBack(target).At(1, 1), (Snapshot::Pixel{255, 0, 255, 255}));
}

TEST_F(Pictures, ProfilesOverrideValueByValueAndTheirEffectsShow) {
    game.AddAssets(R"({
        "Low": {"type": "PostProfile", "bloom": {"intensity": 1, "threshold": 0.5}, "chromaticAberration": {"intensity": 0.1},
                "colorGrading": {"saturation": 50}},
        "High": {"type": "PostProfile", "bloom": {"fastMode": true}, "colorGrading": {"saturation": -100}}})");
    // The point is 0.2 m inside the roof's shadow, dark itself but close to the sunny floor.
    const Vec3 shadowsEdge{1.3f, 0, 0};
    const int plain = At(Rendering::TakeSnapshot(), shadowsEdge)[1];
    // High wins on saturation, and -100 makes the red roof grey. It sets only fastMode for the
    // bloom, so the strength of 1 and the threshold of 0.5 still come from Low. The sunny floor at
    // 0.907 is above that threshold, the shadow at 0.2 below it.
    game.Spawn(R"({"components": {"PostVolume": {"priority": 1, "profile": "High"}}})");
    game.Spawn(R"({"components": {"PostVolume": {"profile": "Low"}}})");
    const Snapshot picture = Rendering::TakeSnapshot();
    EXPECT_NEAR(At(picture, {4, 4, 0})[0], At(picture, {4, 4, 0})[2], 1) << "grey";
    EXPECT_GT(At(picture, shadowsEdge)[1], plain + 5) << "the sunny floor glows into the shadow";
}

} // namespace
} // namespace test
