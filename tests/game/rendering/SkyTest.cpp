/*
 * Checks the sky, clouds, distant land and lights through what reaches the graphics device. Some
 * tests read the values published in ShaderGlobals; others record a picture and look through its
 * passes, draws and shader inputs. Game state is changed first, then frames are run, because the
 * components pass their values on as frames go by.
 */
#include "engine/console/Console.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Quality.h"
#include "engine/render/Rendering.h"
#include "engine/render/ShaderGlobals.h"
#include "engine/render/camera/Camera.h"
#include "engine/render/device/RecordingDevice.h"
#include "engine/render/lighting/Light.h"
#include "game/foundation/GeneralMediator.h"
#include "game/rendering/helpers/GeneralHelpers.h"
#include "game/rendering/reveal/CarRevealPortal.h"
#include "game/rendering/shading/HybridLight.h"
#include "game/rendering/shading/ShaderTexSetter.h"
#include "game/rendering/sky/ComponentChooser.h"
#include "game/rendering/sky/DynamicCubemapController.h"
#include "game/truck/PlayerCar.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

// The name must have been published already, since the result is dereferenced without a check.
Vec4 Global(std::string_view name) {
    return *ShaderGlobals::Properties().Find<Vec4>(name);
}

// Leaves recording switched on. The picture belongs to the recorder, so read what you need from it
// before running more frames.
const Picture& Recorded(TestGame& game) {
    Rendering::Recorder().SetRecording(true);
    game.Frames(2);
    return Rendering::Recorder().LastPicture();
}

// Visits the draws of all passes that go into the target, in the picture's order. If no pass does,
// visit isn't called, so expectations inside it aren't reached either.
template <class Visit>
void ForDrawsInto(const Picture& picture, const RenderTexture& target, const Visit& visit) {
    for (const Pass& pass : picture.passes)
        if (pass.target.Get() == &target)
            for (const Draw& draw : picture.DrawsOf(pass))
                visit(draw);
}

TEST(Windscreen, TheViewThatFacesTheCameraDrawsTheLandOrOnLowLevelsTheSkyAlone) {
    TestGame game("AmberValley");
    game.Seconds(1);
    const auto chooser = World::FindFirst<ComponentChooser>();
    EXPECT_EQ(chooser->ActiveCamera()->Name(), "Right");
    // The order goes up, down and up again, so that the land has to come back after it was left
    // out. The sky must be drawn at all four levels.
    for (const int level : {1, 2, 0, 5}) {
        SCOPED_TRACE(level);
        Quality::SetLevel(level);
        GeneralMediator::UpdateQualityLevel(level);
        int sky = 0, land = 0;
        ForDrawsInto(Recorded(game), *chooser->ActiveCamera()->target,
                     [&](const Draw& draw) { ++(draw.variant.pass->shader->Name() == "Effects/Sky" ? sky : land); });
        EXPECT_EQ(sky, 2);
        EXPECT_EQ(land > 0, level >= 2);
    }

    chooser->GetObject().SetLocalEuler({0, 230, 0});
    game.Frames();
    // Turning the chooser by 230 degrees brings another view to face the camera. The count below
    // makes sure that the former one was switched off.
    EXPECT_EQ(chooser->ActiveCamera()->Name(), "Left");
    EXPECT_EQ(std::ranges::count_if(chooser->Objects, [](auto view) { return view->IsActive(); }), 1);
}

// _OldTexImpact is the share of the old sky. It runs from 1 down to 0 during SkyboxFadeTime, while
// _MainTex is the sky being faded in.
TEST(Windscreen, TheSkyFadesToDuskAtTheGateAndTurnsBackFromWhereItIs) {
    TestGame game("AmberValley");
    game.Seconds(1);
    const auto sky = DynamicCubemapController::ActiveInstance();
    const auto values = [&]() -> const PropertyBlock& { return sky->SkyboxRenderer()->materials[1]->properties; };
    const auto impact = [&] { return *values().Find<float>("_OldTexImpact"); };
    const auto shown = [&](const char* name) { return (*values().Find<Ref<Texture>>(name))->Name(); };
    EXPECT_EQ(shown("_OldTex"), "Skies/Day");
    // Lets the first fade run out, so that the one at the gate starts from a settled sky.
    game.Seconds(sky->SkyboxFadeTime);

    Console::Run("Place Road 1490");
    ASSERT_TRUE(game.RunUntil([&] { return shown("_MainTex") == "Skies/Dusk" && impact() < 0.25f; }));
    // The offset grows by 0.004 per unit of road, which makes 5.92 at 1480. The tolerance of 0.1
    // allows for 25 units.
    EXPECT_NEAR(values().Find<Vec4>("_MainTexOffset")->x, 1480 * 0.004f, 0.1f);
    const float reached = impact();
    sky->ApplySkyboxSettings(*values().Find<Ref<Texture>>("_OldTex"), false);
    EXPECT_EQ(shown("_OldTex"), "Skies/Dusk");
    // Turning back swaps the two skies and so must swap their shares: if 0.24 of the day was left,
    // the dusk now starts at 0.76 and nothing jumps on the screen.
    EXPECT_FLOAT_EQ(impact(), 1 - reached);
    // Just the remaining share of the fade time is needed, with a little added for the last frame.
    game.Seconds((1 - reached) * sky->SkyboxFadeTime + 0.05f);
    EXPECT_EQ(impact(), 0);
}

TEST(Clouds, ShadeTheGameplayViewButNotTheSeeThroughOne) {
    TestGame game("AmberValley");
    game.Seconds(1);
    const Picture& picture = Recorded(game);
    // Gives nothing when the shader has no _WorldTexture input, and otherwise the texture bound to
    // it, which can be null. A draw's inputs lie together in the picture's list from firstInput
    // on, in the order in which its pass declares them.
    const auto cloudsOf = [&](const Draw& draw) -> std::optional<Ref<Texture>> {
        const auto& inputs = draw.variant.pass->inputs;
        const auto input = std::ranges::find(inputs, "_WorldTexture", &ShaderInput::name);
        if (input == inputs.end())
            return {};
        return std::get<Ref<Texture>>(picture.inputs[draw.firstInput + (input - inputs.begin())]);
    };
    ForDrawsInto(picture, *World::FindFirst<CarRevealPortal>()->RevealCamera()->target,
                 [&](const Draw& draw) { EXPECT_FALSE(cloudsOf(draw).value_or(nullptr)); });
    // The gameplay view is the first scene pass that is as wide as the picture and draws
    // something.
    const auto main = std::ranges::find_if(picture.passes, [&](const Pass& pass) {
        return pass.kind == PassKind::Scene && pass.viewport.width == picture.width && pass.draws.count > 0;
    });
    EXPECT_TRUE(std::ranges::any_of(picture.DrawsOf(*main),
                                    [&](const Draw& draw) { return bool(cloudsOf(draw).value_or(nullptr)); }));
    EXPECT_GT(picture.views[main->view].cloudShade, 0);
}

TEST(DistantLand, BendsOnTheCrestAloneAndNeverUnderTheTruck) {
    TestGame game("AmberValley");
    game.Seconds(1);
    EXPECT_EQ(DistantLand::FromGlobals().FallAt(-60, 12), 0);
    Console::Run("Place Road 740");
    game.Seconds(1);
    const DistantLand land = DistantLand::FromGlobals();
    EXPECT_GT(land.FallAt(-60, land.middleZ), 10);
    const Bounds box{{-70, 0, 700}, {-20, 5, 800}}, bent = land.Bent(box);
    // The bottom sinks by the larger fall of the two corners at x = -70, while the top stays at 5,
    // so the box holds the land both bent and flat.
    EXPECT_FLOAT_EQ(bent.min.y, -std::max(land.FallAt(-70, 700), land.FallAt(-70, 800)));
    EXPECT_EQ(bent.max.y, 5);

    // Puts the truck out where the land was falling. The fall is read from the globals again,
    // since the land above keeps the values from before the move.
    PlayerCar::ActiveInstance()->GetObject().SetPosition({-50, 40, 740});
    game.Frames(2);
    EXPECT_EQ(DistantLand::FromGlobals().FallAt(-55, 740), 0);
}

// The child's scale carries settings in thousands: 4000 and 2000 become the 4 and 2 of
// _SqueezeFactor, followed by the x of the beginning, 7. Full lies at -9 from its parent, so its
// world x is 7 - 9 = -2.
TEST(ShaderTexSetter, PublishesItsMarkersAndNeutralValuesWithoutThem) {
    TestGame game;
    const auto setter = game.Spawn(R"({"position": [7, 0, -9], "components": {"Camera": {}, "ShaderTexSetter": {
        "CurrentCamera": ".", "DistantLandBegin": ".", "DistantLandFull": "Full", "MinColorForReflection": 1}},
        "children": [{"name": "Full", "position": [-9, 0, 0], "scale": [1000, 2000, 4000]},
            {"name": "A", "position": [0, 0, 5], "components": {"MeshRenderer": {"mesh": "Meshes/Square"}}},
            {"name": "B", "position": [0, 0, 6], "components": {"MeshRenderer": {"mesh": "Meshes/Square"}}},
            {"name": "Behind", "position": [0, 0, -6], "components": {"MeshRenderer": {"mesh": "dam"}}}]})")
                            ->Get<ShaderTexSetter>();
    EXPECT_EQ(Global("_DistantLandStart"), Vec4(7, -2, 1, 1));
    EXPECT_EQ(Global("_SqueezeFactor"), Vec4(4, 2, 7, 0));
    EXPECT_EQ(Global("_ReflectionShadowLimit"), Vec4(1, 0, 0, 0));
    setter->ShowFrameStats();
    // The two squares have 2 triangles each and are added up under their mesh's name. The dam is
    // behind the camera and must not be counted.
    EXPECT_EQ(game.log.Take("Meshes/Square: 4 tris\nTOTAL: 4 tris"), 1);

    setter->DistantLandFull = nullptr;
    setter->GetObject().SetPosition(Vec3(0));
    game.Frames();
    // Without both markers the limits lie so far out that no land reaches them, and the last two
    // components are 0.
    EXPECT_EQ(Global("_DistantLandStart"), Vec4(-1e7f, -1.1e7f, 0, 0));
    // The fourth column is the camera's position. After this frame it still tells where the camera
    // was before it was moved to the origin.
    EXPECT_EQ((*ShaderGlobals::Properties().Find<Mat4>("_MainCameraToWorld"))[3], Vec4(7, 0, -9, 1));
}

TEST(RenderComponents, FaceTheCameraKnowTheirPlaceOnTheScreenAndDrawAnOverlay) {
    TestGame game;
    game.Spawn(R"({"position": [0, 0, 10], "rotation": [0, 180, 0], "components": {"Camera": {}}})");
    const Ref<Object> board = game.Spawn(R"({"rotation": [20, 40, 0], "components": {
        "MeshRenderer": {"mesh": "Meshes/Square", "materials": ["Materials/Surface", "Materials/Glitter"]},
        "RotateToRenderingCamera": {}, "MeshOverlayRenderer": {"m_ExtraMaterial": "Materials/Seeping"},
        "ScreenTexSetter": {"ScreenCenter": ".", "CenterOffset": [3, 4], "MaterialIndex": 1}}})");
    const Picture& picture = Recorded(game);
    // The board takes the camera's yaw of 180 but keeps its own pitch of 20.
    EXPECT_LT(Distance(board->Forward(), FromEuler({20, 180, 0}) * k_Forward), 1e-4f);
    const Vec4 center = *board->Get<MeshRenderer>()->Properties(1).Find<Vec4>("_ScreenTexCenter");
    // The board is at the centre of the view, which gives half the width and height in pixels.
    // CenterOffset follows unchanged, and the block read is that of material 1.
    EXPECT_LT(glm::distance(center, Vec4(picture.width / 2, picture.height / 2, 3, 4)), 0.01f);
    EXPECT_EQ(std::ranges::count(picture.draws, "Effects/Gleam",
                                 [](const Draw& draw) { return draw.variant.pass->shader->Name(); }),
              1);
}

// The second half shows that this lamp does get a shadow pass at this tier, so its absence before
// is due to the HybridLight.
TEST(HybridLight, KeepsItsLampOutOfTheShadowMapWhileItIsEnabled) {
    TestGame game;
    Quality::SetTier(GraphicsTier::High);
    const Ref<Object> lamp = game.Spawn(R"({"components": {"Camera": {},
        "Light": {"kind": "Spot", "shadows": "Hard"}, "HybridLight": {"LightToControl": "."}}})");
    EXPECT_FALSE(Recorded(game).Find(PassKind::LampShadows));
    lamp->Get<HybridLight>()->SetEnabled(false);
    EXPECT_TRUE(Recorded(game).Find(PassKind::LampShadows));
}

// The four new pixels sample the two old ones at -0.25, 0.25, 0.75 and 1.25, counted from the
// first one's centre. Clamped, that gives 0, 64, 191 and 255, or 0, 1, 3 and 4 when divided by 64.
// With Repeat the outer two blend with the opposite edge and become 1 and 3, and with Point each
// takes its nearest pixel. The source's own sampling decides this, not the filter passed in, which
// is the same in all three cases.
TEST(GeneralHelpers, ResizesATextureAsItsSamplingSays) {
    TestGame game;
    Texture stripes(2, 1, TextureFormat::Alpha);
    stripes.EditPixels()[1] = 255;
    const auto alphas = [&](Sampling sampling) {
        stripes.sampling = sampling;
        const auto resized = GeneralHelpers::ResizeTextureByBlit(&stripes, 4, 1, TextureFilter::Point);
        std::vector<int> read;
        for (const auto& pixel : Rendering::ReadBack(*resized).pixels)
            read.push_back(RoundToInt(pixel[3] / 64.0f));
        return read;
    };
    EXPECT_THAT(alphas({}), testing::ElementsAre(0, 1, 3, 4));
    EXPECT_THAT(alphas({.wrapU = TextureWrap::Repeat}), testing::ElementsAre(1, 1, 3, 3));
    EXPECT_THAT(alphas({.filter = TextureFilter::Point}), testing::ElementsAre(0, 0, 4, 4));
}

} // namespace
} // namespace test
