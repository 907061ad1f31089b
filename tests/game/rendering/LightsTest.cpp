/*
 * Checks the game's own lights: offsets on windows, volume lights, rim lights, reflectors,
 * ultraviolet paint and lamps cut into bands. The fixture places a camera before a black
 * background and offers helpers that each spawn one source or receiver at a given place. A test
 * usually runs a frame and then reads the outcome where it ends up: in global or material
 * properties, in the recorded passes or in the pixels of a snapshot. Some checks leave the frame
 * out, because the change has to work at once.
 */
#include "engine/platform/Screen.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Quality.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/Rendering.h"
#include "engine/render/ShaderGlobals.h"
#include "engine/render/camera/Camera.h"
#include "engine/render/device/RecordingDevice.h"
#include "game/rendering/lights/CustomShaderLights.h"
#include "game/rendering/lights/FarHighlight.h"
#include "game/rendering/lights/LightTextureOffset.h"
#include "game/rendering/lights/Offsetable.h"
#include "game/rendering/lights/RimlightSource.h"
#include "game/rendering/lights/UVLightSphere.h"
#include "game/rendering/lights/VolumeLight.h"
#include "game/rendering/lights/VolumeLightsCamera.h"
#include "tests/support/AllocationCount.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

// A camera that looks along +z at the origin, before black.
struct OwnLights : testing::Test, TestGame {
    OwnLights() {
        Screen::SetSize(160, 90);
        LoadScene(R"([
            {"name": "Eye", "position": [0, 0, -20], "components": {"Camera": {"background": "000000"},
                "VolumeLightsCamera": {"m_Camera": ".", "VolumeLightSettingMats": ["Lights/Index"]}}},
            {"name": "Middle", "components": {"InitialOffsetUpdater": {}}}])");
        Rendering::Recorder().SetRecording(true);
    }

    template <class T>
    Ref<T> Put(const Vec3& position, std::string_view object) {
        // The position goes to a parent, so the object keeps the scale of its description, and a
        // test can shift it with a local position from there.
        const Ref<Object> holder = Object::Create("Holder");
        holder->SetPosition(position);
        return Spawn(object, holder)->Get<T>();
    }
    Ref<Offsetable> PutWindow(const Vec3& position) {
        return Put<Offsetable>(position, R"({"template": "lights/Window"})");
    }
    Ref<LightTextureOffset> PutOffsetLight(float nearest) {
        // Beyond the nearest offset, each band has a value of its own: up to 3 it is 0.2, up to 4
        // it is 0.3 and up to 5 it is 0.4.
        const auto light = Put<LightTextureOffset>({}, R"({"components": {"LightTextureOffset": {
            "Offset2": 0.2, "Offset3": 0.3, "Offset4": 0.4, "Distance1": 2, "Distance2": 3, "Distance3": 4, "DisableDistance": 5}}})");
        light->Offset1 = nearest;
        return light;
    }
    Ref<VolumeLight> PutVolume(float x, const Color& color) {
        const auto light = Put<VolumeLight>({x, 0, 0}, R"({"template": "lights/Eye", "scale": 6})");
        light->LightColor = color;
        return light;
    }
    Ref<RimlightSource> PutRim(float z) {
        const auto source = Put<RimlightSource>({0, 0, z}, R"({"children": [{"name": "Marker"}],
            "components": {"RimlightSource": {"LightColor": "ff0000", "LightRange": 4, "LightIntensity": 2}}})");
        // The fixture's object at the origin, so the distance of a source is simply its z.
        source->RimlightCenter = World::FindObject("Middle");
        return source;
    }

    template <class T>
    static T Global(std::string_view name) {
        const T* value = ShaderGlobals::Properties().Find<T>(name);
        // Throws with the name, so that a property nobody has set fails the test readably and is
        // not dereferenced.
        return value ? *value : throw std::runtime_error(std::string(name) + " is not set");
    }
    static Ref<Material> MaterialOf(Ref<Offsetable> window) { return window->Get<Drawable>()->materials[0]; }
    static std::size_t Buffers() { return Camera::Main()->CommandBuffers(CameraEvent::BeforeOpaque).size(); }
    static Snapshot::Pixel PixelAt(const Vec3& point) {
        // A fraction of the screen, turned into a pixel below. The point must lie in view.
        const Vec3 place = Camera::Main()->WorldToViewport(point);
        return Rendering::TakeSnapshot().At(int(place.x * Screen::Width()), int(place.y * Screen::Height()));
    }
};

TEST_F(OwnLights, AnOffsetGoesByBandsAndStaysWhenItsSourceJumpsAway) {
    const Ref<Offsetable> windows[] = {PutWindow({-1.5f, 0, 0}), PutWindow({0, 0, 2.5f}), PutWindow({0, 0, -3.5f}),
                                       PutWindow({4.5f, 0, 0}),  PutWindow({5.5f, 0, 0}), PutWindow({40, 0, 0})};
    const auto offsets = [&] {
        std::vector<float> all;
        for (const auto& window : windows)
            all.push_back(window->CurrentOffset());
        return all;
    };
    Object& light = PutOffsetLight(0.1f)->GetObject();
    Frames();
    // The windows are 1.5, 2.5, 3.5, 4.5, 5.5 and 40 away, against limits of 2, 3, 4 and 5.
    EXPECT_THAT(offsets(), testing::ElementsAre(0.1f, 0.2f, 0.3f, 0.4f, 0, 0));
    light.SetLocalScale(Vec3(4)); // the bands grow with its root
    Frames();
    // The root of 4 is 2, so the limits double to 4, 6, 8 and 10. The windows at 4.5 and 5.5 now
    // fall into the second band.
    EXPECT_THAT(offsets(), testing::ElementsAre(0.1f, 0.1f, 0.1f, 0.2f, 0.2f, 0));
    light.SetPosition({40, 0, 0});
    Frames();
    // The window at 40 is reached now. The others keep their last offsets although the light is
    // far away from them.
    EXPECT_THAT(offsets(), testing::ElementsAre(0.1f, 0.1f, 0.1f, 0.2f, 0.2f, 0.1f));
}

TEST_F(OwnLights, TheStrongestOffsetWinsAndCopiesOfTheMaterialAreShared) {
    const auto window = PutWindow({}), other = PutWindow({30, 0, 0});
    // The -1 names no material at all, and the window has to cope with it.
    window->m_MaterialIndices = {0, 3, -1};
    // Taken before an offset is applied, to show at the end that the original was never written
    // to.
    const Ref<Material> authored = MaterialOf(window);
    const auto weak = PutOffsetLight(0.251f), strong = PutOffsetLight(-0.75f);
    const auto shown = [&] { return *MaterialOf(window)->properties.Find<float>(Offsetable::k_OffsetProperty); };
    Frames();
    // Strength goes by size without the sign: -0.75 beats 0.251.
    EXPECT_EQ(shown(), -0.75f);
    strong->SetEnabled(false);
    // No frame has run since, so disabling a source must pass the window on to the next one
    // directly.
    EXPECT_EQ(shown(), 0.251f);
    other->ApplyOffset(0.254f, strong);
    // The offsets 0.254 and 0.251 are close enough to share one copy, which keeps the number of
    // materials down.
    EXPECT_EQ(MaterialOf(other), MaterialOf(window));
    weak->SetEnabled(false);
    EXPECT_EQ(shown(), 0);
    strong->SetEnabled(true);
    EXPECT_EQ(shown(), -0.75f);
    EXPECT_FALSE(authored->properties.Has(Offsetable::k_OffsetProperty));
}

TEST_F(OwnLights, VolumeLightsInViewGetSlotsByAlphaThenByX) {
    const auto opaque = PutVolume(-5, k_White), right = PutVolume(5, {1, 1, 1, 0.5f}),
               left = PutVolume(0, {1, 1, 1, 0.5f});
    const auto outside = PutVolume(500, k_White);
    // A second registration must not earn the light a second slot.
    VolumeLightsCamera::ActiveInstance()->RegisterVolumeLight(left);
    Frames();
    // Slots begin at 1, and -1 means none. The two at alpha 0.5 come before the opaque one, and
    // between them the smaller x goes first.
    EXPECT_EQ(left->PositionInCameraBuffer, 1);
    EXPECT_EQ(right->PositionInCameraBuffer, 2);
    EXPECT_EQ(opaque->PositionInCameraBuffer, 3);
    EXPECT_EQ(outside->PositionInCameraBuffer, -1);
    outside->GetObject().SetPosition({9, 0, 0});
    Frames();
    // As opaque as the one at -5 but further right, so it comes after it.
    EXPECT_EQ(outside->PositionInCameraBuffer, 4);

    const auto& table = *Global<Ref<Texture>>("_VolumeLightsEffects");
    const std::uint32_t version = table.Version();
    Frames();
    // Nothing has changed since, so the table is not written again.
    EXPECT_EQ(table.Version(), version);

    // Makes 134 lights in view for 127 slots. The new ones are the faintest and go first, which
    // pushes the opaque ones off the end.
    for (int i = 0; i < 130; ++i)
        PutVolume(0, {1, 1, 1, 0.1f});
    Frames();
    EXPECT_EQ(Global<float>("_VolumeLightCount"), 127);
    EXPECT_EQ(opaque->PositionInCameraBuffer, -1);
}

TEST_F(OwnLights, AVolumeLightShowsItsColourOrThatOfTheOneThatWinsOverIt) {
    PutVolume(0, {1, 0, 0, 0.8f});
    // Takes part in the index although its own renderer draws nothing, so any blue has to come
    // from the red light's surface.
    PutVolume(4, {0, 0, 1, 1})->MyRenderer->SetEnabled(false);
    for (const int level : {0, 5}) {
        Quality::SetLevel(level);
        Frames();
        // Only the red light reaches here, and 0.8 of 255 is 204.
        EXPECT_EQ(PixelAt({-1.5f, 0, 0}), (Snapshot::Pixel{204, 0, 0, 255})) << level;
        // Both lights reach this point and the opaque blue one wins, so the red one's surface
        // shows blue.
        EXPECT_EQ(PixelAt({2, 0, 0}), (Snapshot::Pixel{0, 0, 255, 255})) << level;
        // Only the blue light covers this point, and with its renderer off the background stays.
        EXPECT_EQ(PixelAt({5, 0, 0}), (Snapshot::Pixel{0, 0, 0, 255})) << level;
    }
}

TEST_F(OwnLights, TheIndexIsDrawnOnlyForLightsInViewAndSmallerAtLevelZero) {
    const auto indexSize = [&] {
        Frames();
        // Recognised by its format of a single 8-bit channel. If no pass draws to such a target,
        // the size is returned as 0.
        for (const Pass& pass : Rendering::Recorder().LastPicture().passes)
            if (pass.target && pass.target->Shape().color == TargetFormat::R8_UNorm)
                return glm::ivec2(pass.target->Width(), pass.target->Height());
        return glm::ivec2(0);
    };
    Screen::SetSize(1920, 1080);
    EXPECT_EQ(indexSize(), glm::ivec2(0));
    PutVolume(0, k_White);
    EXPECT_EQ(indexSize(), glm::ivec2(1920, 1080));
    EXPECT_EQ(Global<Ref<Texture>>("_VolumeLightsTex"), Rendering::BlackTexture()); // for other cameras
    Quality::SetLevel(0);
    // Each side is about 0.66 of the screen's, with the fraction dropped: 1080 gives 712.8 and so
    // 712.
    EXPECT_EQ(indexSize(), glm::ivec2(1267, 712));
    VolumeLightsCamera::ActiveInstance()->SetEnabled(false);
    // Checked without a frame, so disabling must itself remove the buffers and clear the count.
    EXPECT_EQ(Buffers(), 0u);
    EXPECT_EQ(Global<float>("_VolumeLightCount"), 0);
}

TEST_F(OwnLights, TheFourNearestRimLightsFillTheSlots) {
    std::vector<Ref<RimlightSource>> sources;
    // Not in order, so the slots can only come out as 1, 2, 3, 4 by sorting. The one at 5 finds no
    // slot.
    for (const float z : {5, 2, 4, 1, 3})
        sources.push_back(PutRim(z));
    // This is the source at z = 1. Its inverse range is expected as 10000 below, so a range of 0
    // has to stay finite, while a range of 4 gives 0.25.
    sources[3]->LightRange = 0;
    sources[1]->GetObject().SetLocalPosition({-1.5f, 0, 0});
    Frames();
    EXPECT_EQ(Global<Vec4>("_RimlightPosZ"), Vec4(1, 2, 3, 4));
    // The source at z = 2 was shifted by -1.5 but arrives with -1, and its marker is moved to the
    // same spot.
    EXPECT_EQ(Global<Vec4>("_RimlightPosX"), Vec4(0, -1, 0, 0));
    EXPECT_EQ(sources[1]->GetObject().Children()[0]->Position(), Vec3(-1, 0, 2));
    EXPECT_EQ(Global<Vec4>("_RimlightInvRange4"), Vec4(10000, 0.25f, 0.25f, 0.25f));
    // All four shine straight along -z, the shifted one included.
    EXPECT_EQ(Global<Vec4>("_RimlightDirZ"), Vec4(-1));

    // Leaves the sources at 5 and 3.
    for (const int i : {1, 2, 3})
        sources[i]->SetEnabled(false);
    Frames();
    // The remaining two move up to the front, and the free slots read 0.
    EXPECT_EQ(Global<Vec4>("_RimlightPosZ"), Vec4(3, 5, 0, 0));
    EXPECT_EQ(Global<Vec4>("_RimlightIntensity4"), Vec4(2, 2, 0, 0));
    EXPECT_EQ(Global<VectorArray>("_RimlightColor"), (VectorArray{Vec4(1, 0, 0, 1), Vec4(1, 0, 0, 1)}));
}

TEST_F(OwnLights, RimBuffersDontPileUpAndTheLightGoesOutWithTheLastSource) {
    Frames();
    // Buffers that other components have put on the camera, so that only the difference counts.
    const std::size_t others = Buffers();
    std::vector<Ref<RimlightSource>> sources;
    for (int i = 0; i < 3; ++i) {
        sources.push_back(PutRim(1));
        Frames();
        // One buffer serves all the sources: the second and third add none.
        EXPECT_EQ(Buffers(), others + 1);
    }
    for (const auto& source : sources)
        source->SetEnabled(false);
    Frames();
    EXPECT_EQ(Buffers(), others);
    EXPECT_EQ(Global<Vec4>("_RimlightIntensity4"), Vec4(0));
    // Emptied, not left with the colours of the last source.
    EXPECT_EQ(Global<VectorArray>("_RimlightColor"), VectorArray{});
    EXPECT_FALSE(RimlightSource::AnyReaches({}));
}

TEST_F(OwnLights, AReflectorTakesTheColourOfTheConesThatReachIt) {
    constexpr std::string_view k_Cone = R"({"components": {"FarHighlight": {}}})";
    Put<FarHighlight>({}, k_Cone);
    const auto post = Put<Drawable>({}, R"({"components": {"SuperReflectiveMesh": {"MaxAddedColor": [1.5, 9, 9, 9]},
        "MeshRenderer": {"materials": ["Lights/Reflector"]}}})");
    const auto colorAt = [&](float distance, float angle) {
        // Turned about the cone's origin, so distance and angle can be set independently. At
        // distance 0 the post stands in the cone's tip.
        post->GetObject().SetPosition(FromEuler(0, angle, 0) * k_Forward * distance);
        Frames();
        return *post->Properties(0).Find<Color>("_Color");
    };
    // Distance, angle and expected red. Straight ahead it falls from 1 at 18 to 0 at 24, is 1
    // again at 30 and ends past that. To the side, 15 degrees leaves half and 21 nothing.
    const std::array<float, 3> cases[] = {{24, 0, 0}, {21, 0, 0.5f},  {18, 0, 1},  {30, 0, 1},
                                          {31, 0, 0}, {18, 15, 0.5f}, {18, 21, 0}, {0, 0, 1}};
    for (const auto [distance, angle, added] : cases)
        EXPECT_NEAR(colorAt(distance, angle).r, added, 1e-3) << distance << " m, " << angle << " degrees";

    const auto second = Put<FarHighlight>({}, k_Cone);
    // Without a cone the colour is black with an alpha of 1. Two cones add 2 to each channel,
    // giving an alpha of 3, but red may gain at most 1.5.
    EXPECT_EQ(colorAt(18, 0), (Color{1.5f, 2, 2, 3}));
    second->Destroy();
    EXPECT_EQ(colorAt(18, 0), (Color{1, 1, 1, 2}));
}

TEST_F(OwnLights, HiddenPaintShowsOnlyWithinTheUltravioletSphere) {
    Spawn(R"({"scale": 8, "children": [{"name": "Mark", "components": {
        "WorldText": {"shader": "Effects/HiddenPaint"}, "Text": {"text": "I", "fontSize": 100, "alignment": "Center"}}}]})");
    // Counts pixels with a good deal of red. The background is black, so only the paint can supply
    // them.
    const auto paint = [&] {
        Frames();
        return std::ranges::count_if(Rendering::TakeSnapshot().pixels,
                                     [](const Snapshot::Pixel& it) { return it[0] > 128; });
    };
    EXPECT_EQ(paint(), 0);
    // Switched on but 20 units away, so a sphere that merely exists must not reveal the paint.
    const auto sphere = Put<UVLightSphere>({20, 0, 0}, R"({"components": {"UVLightSphere": {}}})");
    EXPECT_EQ(paint(), 0);
    sphere->GetObject().SetPosition({});
    EXPECT_GT(paint(), 10);
    sphere->SetEnabled(false);
    EXPECT_EQ(paint(), 0);
}

TEST_F(OwnLights, CustomLightsCutALampIntoBandsWhileTheyAreEnabled) {
    Spawn(R"({"scale": 60, "components": {"MeshRenderer": {"mesh": "Meshes/Square"}}})");
    Spawn(R"({"position": [0, 0, -3], "components": {"Light": {"range": 30}}})");
    const auto bands = Put<CustomShaderLights>({}, R"({"components": {"CustomShaderLights": {
        "IntensityThresholds": [0.2, 8, 16], "DistanceMultiplier": 2, "ColorMultiplier": 0.5}}})");
    Frames();
    // Each threshold arrives halved: 0.2, 8 and 16 become 0.1, 4 and 8.
    EXPECT_EQ(Global<Vec4>("_CustomLightParams"), Vec4(0.1f, 4, 8, 0));
    EXPECT_EQ(Global<VectorArray>("_CustomLightColors")[2], Vec4(1, 1, 1, 0.5f));
    // Exactly equal although one point is farther from the lamp, because both lie in one band. The
    // point at 19 falls into a darker one.
    EXPECT_EQ(PixelAt({}), PixelAt({6, 0, 0}));
    EXPECT_GT(PixelAt({})[0], PixelAt({19, 0, 0})[0] + 20);
    bands->SetEnabled(false);
    // Without bands the light falls off smoothly, so the same two points differ.
    EXPECT_GT(PixelAt({})[0], PixelAt({6, 0, 0})[0] + 10);
}

TEST_F(OwnLights, ASteadyFrameOfThemAllAllocatesNothing) {
    PutWindow({});
    PutVolume(0, k_White);
    PutRim(1);
    Spawn(R"({"template": "lights/Reflector"})");
    Spawn(R"({"template": "lights/Headlamps"})");
    Object& light = PutOffsetLight(1)->GetObject();
    const auto pass = [&] {
        // The window is at the origin, so the light comes in from beyond the last limit of 5,
        // crosses all the bands and goes out through them again.
        for (int z = -6; z < 6; ++z) {
            light.SetPosition({0, 0, z});
            Frames();
        }
    };
    // A first round, uncounted, lets buffers and shared materials reach their size. The second
    // repeats the same places and must get by with those.
    pass();
    const AllocationCount allocations;
    pass();
    EXPECT_EQ(allocations.Get(), 0u);
}

} // namespace
} // namespace test
