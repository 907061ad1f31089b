/*
 * Checks that shaders are drawn once before they are needed, from a small catalogue called Listed
 * that holds good and bad entries. The fixture adds the catalogue, Load starts a scene with a
 * controller limited to two shaders, and Progress steps through the warmup frame by frame. With
 * Vulkan as the api, listed shaders go through pipeline states instead, which can also be traced
 * from real draws and compared with the catalogue. What was warmed is remembered across scenes, so
 * the order of the Load calls within a test matters. The last tests use the shipped catalogue, an
 * unwarmed shader and a first start in software.
 */
#include "engine/platform/Prefs.h"
#include "engine/render/Quality.h"
#include "engine/render/Rendering.h"
#include "engine/render/device/RecordingDevice.h"
#include "engine/render/shaders/ScreenPass.h"
#include "engine/scene/Assets.h"
#include "game/foundation/settings/GameSetup.h"
#include "game/performance/warmup/PsoBuilder.h"
#include "game/performance/warmup/PsoTraceDiff.h"
#include "game/performance/warmup/ShaderWarmupController.h"
#include "tests/support/ColdVariants.h"
#include "tests/support/OwnProcess.h"
#include "tests/support/WindowedGame.h"

namespace test {
namespace {

using namespace game::Core;
using Controller = ShaderWarmupController;

struct Warmup : testing::Test {
    // Some entries are wrong on purpose: layouts -1 and 2 and state 7 lie outside their lists,
    // GONE is a keyword to be skipped, and subshader 5 is far off. The entry marked Low counts
    // only on low quality.
    Warmup() {
        game.AddAssets(R"({"Listed": {"type": "ShaderWarmupVariants",
            "LayoutDefs": [{"Id": "plain", "Attributes": [{"Attribute": "Position", "Dimension": 3}]},
                           {"Id": "skinned", "Attributes": [{"Attribute": "BlendWeight", "Dimension": 4}]}],
            "RenderStateDefs": [{"ZWrite": 0, "Cull": 2}, {"SrcBlend": 5, "DstBlendAlpha": 1}],
            "Entries": [
                {"ShaderName": "Surface/Lit", "PassName": "Forward", "Layouts": [0, 1, -1, 2], "States": [0, 1, 7]},
                {"ShaderName": "Surface/Lit", "PassName": "Forward", "Keywords": ["GONE"], "Layouts": [0]},
                {"ShaderName": "Surface/Lit", "PassName": "Forward", "Keywords": ["LAMPS"], "Quality": "Low"},
                {"ShaderName": "Surface/Lit", "PassName": "Caster", "PassType": "ShadowCaster", "Kind": "Caster",
                 "Layouts": [0], "SubshaderIndex": 5}]}})");
    }

    // It warms Surface/Lit as listed, and Surface/Halo whole.
    void Load(const std::string& more = "", const std::string& name = "Test") {
        std::string skipped = R"("", "Hidden/")"; // the empty one must skip nothing
        // Lists the other shaders by name, so the totals in the tests do not change when a shader
        // is added to the engine.
        for (const Shader* shader : Shader::All())
            if (const std::string& it = shader->Name();
                !it.starts_with("Hidden/") && it != "Surface/Lit" && it != "Surface/Halo")
                skipped += Format(R"(, "{}")", it);
        game.LoadScene(R"([{"components": {"ShaderWarmupController": {"m_Variants": "Listed", "m_PsoBatchSize": 2,
            "m_SkipShaderPrefixes": [)" +
                           skipped + "]}}}" + more + "]",
                       name);
    }
    // Runs one frame before it first looks and one between looks. The finished count is not in the
    // text, as the loop ends with the warmup: six items end with 5/6.
    std::string Progress() {
        std::string seen;
        for (game.Frames(); Controller::IsWarmingUp(); game.Frames())
            seen += Format("{}/{} ", Controller::WarmedCount(), Controller::TotalCount());
        return seen;
    }

    TestGame game;
};

TEST_F(Warmup, DrawsOneItemAFrameAndNothingTwiceButForAnotherQualityClass) {
    // The second controller in the scene must not add to the count or start another warmup.
    Load(R"(, {"components": {"ShaderWarmupController": {}}})");
    EXPECT_TRUE(Controller::IsWarmingUp());
    // Three layouts of Surface/Halo and three items of Surface/Lit make six.
    EXPECT_EQ(Progress(), "0/6 1/6 2/6 3/6 4/6 5/6 ");
    EXPECT_EQ(game.log.Take("Shader warmup pending 6 items, 6 new (scene Test, high quality, QF_LOWQUALITY off)"), 1);
    EXPECT_EQ(game.log.Take("Surface/Halo: whole shader, 3 layouts\nSurface/Lit: 3 listed variants in 3 items\n"), 1);
    EXPECT_EQ(game.log.Take("Shader warmup: Surface/Lit [plain] MainCamera 1 variants "), 1);
    EXPECT_EQ(game.log.Take("Shader warmup target Shadowmap: None + D16_UNorm, msaa 1"), 1);

    Load();
    EXPECT_FALSE(Controller::IsWarmingUp());
    // Low quality brings in the entry marked Low, so the listed variants go from 3 to 4 and are
    // drawn anew. Surface/Halo is not repeated.
    Quality::SetLevel(1);
    Load();
    EXPECT_EQ(game.log.Take("Surface/Lit: 4 listed variants in 6 items"), 1);
    EXPECT_EQ(game.log.Take("Surface/Halo: whole"), 0);
    // A scene without a controller ends a warmup that is still under way.
    game.LoadScene("[]");
    EXPECT_FALSE(Controller::IsWarmingUp());
}

TEST_F(Warmup, WithPipelineStatesTheListedShadersGoInBatchesAfterTheItems) {
    Rendering::Gpu().api = "Vulkan";
    Load();
    // The 8 are three items for Surface/Halo and five pipeline states. The states go two at a
    // time, so the count steps from 3 to 5, to 7 and to the end.
    EXPECT_EQ(Progress(), "0/8 1/8 2/8 3/8 5/8 7/8 ");
    // Two layouts with two states make 4, and the caster adds 1. Numbers outside the lists are
    // dropped, and the variant with the keyword GONE is the one skipped.
    EXPECT_EQ(game.log.Take("Surface/Lit: 2 pso variants, 5 states, 1 skipped"), 1);
    EXPECT_EQ(game.log.Take("PSO warmup finished (generated hq): 2 variants, 5/5 states in "), 1);
    Load();
    EXPECT_FALSE(Controller::IsWarmingUp());
}

TEST_F(Warmup, StatesOverrideOnlyWhatTheyName) {
    const auto& states = Assets::Load<ShaderWarmupVariants>("Listed")->RenderStateDefs;
    EXPECT_EQ(states[0].BuildId(), "ZWrite=0 Cull=2");
    // Cull 2 is what the default state has already, so only the depth writes differ.
    EXPECT_EQ(states[0].AppliedTo({}), RenderState{.depth = {.writes = false}});
    // The entry names no source factor for alpha, so it follows SrcBlend, and SrcAlpha stands
    // twice.
    EXPECT_EQ(states[1].AppliedTo({}).blend,
              (BlendState{BlendFactor::SrcAlpha, BlendFactor::Zero, BlendFactor::SrcAlpha}));
    EXPECT_EQ(RenderStateDef{}.BuildId(), "default");
    // A negative scale alone does not count as an override.
    EXPECT_FALSE(RenderStateDef{.NegativeScale = true}.HasOverrides());
}

TEST_F(Warmup, APassIsFoundByItsNameOrItsNumber) {
    const Shader shader("Test", 0, {}, {ScreenPass("First", ""), ScreenPass("Second", ""), ScreenPass("", "")});
    // A real name decides alone: Third is not found although pass 2 exists. A number in the name
    // counts only if that pass has no name, so 2 is found and 1, which is Second, is not. With 9
    // out of range the index 2 is used, and an empty name with index 0 fails, as that pass is
    // called First.
    const std::tuple<std::string, int, int> cases[] = {{"Second", 0, 1},           {"Third", 2, -1},
                                                       {"<Unnamed Pass 2>", 7, 2}, {"<Unnamed Pass 1>", 7, -1},
                                                       {"<Unnamed Pass 9>", 2, 2}, {"", 0, -1}};
    for (const auto& [name, index, found] : cases)
        EXPECT_EQ(PsoBuilder::ResolvePassIndex(shader, {.PassName = name, .PassIndex = index}), found) << name;
}

TEST_F(Warmup, ATraceOfRealDrawsIsKeptOverScenesAndComparedWithTheCatalogue) {
    const std::string things = R"(, {"components": {"Camera": {}}},
        {"position": [0, 0, 5], "components": {"MeshRenderer": {"mesh": "tuft"}}},
        {"position": [0, 0, 5], "components": {"MeshRenderer": {"mesh": "Meshes/Square", "materials": ["Materials/Flame"]}}})";
    Load(things);
    Controller::SetPsoMode(2);
    // The mode is accepted without a fitting api, but no trace starts, as the next line shows.
    EXPECT_EQ(game.log.Take("PSO mode Trace (api none, pso False"), 1);
    EXPECT_EQ(game.log.Take("PSO trace"), 0);

    Rendering::Gpu().api = "Vulkan";
    Rendering::Recorder().SetRecording(true);
    Load(things);
    game.Frames();
    EXPECT_EQ(game.log.Take("Shader warmup skipped, PSO tracing (scene Test)"), 2);
    // Leaving the scene saves the trace, and the next one goes on from the saved 3 variants and 3
    // states.
    Load(things, "Next");
    EXPECT_EQ(game.log.Take("PSO trace stopped (destroy): 3 variants, 3 states, saved to "), 1);
    EXPECT_EQ(game.log.Take("PSO trace started: 3 variants, 3 states already in "), 2);
    game.log.Take("PSO trace");

    // A mode outside the range is stored as 0. The fallback of 9 would show that nothing had been
    // stored.
    Controller::SetPsoMode(-5);
    EXPECT_EQ(Prefs::GetInt("PsoMode", 9), 0);
    EXPECT_EQ(game.log.Take(
                  "traced 3 variants / 3 states (2 variants of shaders outside the list); generated 3 variants / 8 "
                  "states; missing variants 2, missing states 3, matched states 0, generated variants never traced 3"),
              1);
    EXPECT_EQ(
        game.log.Take(
            "UNLISTED SHADER Surface/Halo | pass 0/0 Forward | <no keywords>\n    att=[R8G8B8A8_UNorm:Load/Store,"),
        1);
}

TEST_F(Warmup, WhatTheShippedCatalogueGeneratesMatchesWhatAValleyDraws) {
    game.options.firstScene = "ColdWater";
    game.Restart();
    PipelineStates trace;
    trace.BeginTrace();
    Rendering::Recorder().SetRecording(true);
    game.Frames(3);
    WarmupTargets targets;
    // The sample count is part of a pipeline state, so it has to be that of the running quality or
    // nothing would match.
    targets.samples = Quality::Settings().antiAliasing;
    const PsoTraceDiff diff(trace, *Assets::Load<ShaderWarmupVariants>("ShaderWarmup"), targets);
    EXPECT_THAT(diff.Details(), testing::Not(testing::HasSubstr("MISSING")));
    // An empty trace would have nothing missing either. This makes sure that some states were
    // really compared.
    EXPECT_THAT(diff.Summary(), testing::Not(testing::HasSubstr("matched states 0")));
}

TEST(ColdVariants, AreFound) {
    // Made before the game, so that it is there for the first draws.
    const ColdVariants cold;
    TestGame game;
    // The controller skips Surface/Lit, so the tuft is the first to draw with it, and that one
    // variant is reported.
    game.LoadScene(R"([{"components": {"ShaderWarmupController": {"m_SkipShaderPrefixes": ["Surface/Lit"]}}},
        {"components": {"Camera": {}}}, {"position": [0, 0, 5], "components": {"MeshRenderer": {"mesh": "tuft"}}}])");
    game.Seconds(2);
    EXPECT_THAT(cold.Found(),
                testing::ElementsAre(testing::StartsWith("Surface/Lit, pass Forward, keywords [FINE_SHADING]")));
}

TEST(FirstStart, InSoftwareIsOnTheLowestLevelWhoseShadersAllCompileAndThePlayersChoiceStands) {
    // Runs in a process of its own, apart from what other tests have left behind. With a real
    // graphics chip the body returns early and checks nothing.
    ExpectToPassAlone([] {
        WindowedGame game;
        if (!Rendering::Gpu().IsSoftware())
            return;
        // A tiny picture keeps drawing in software short.
        game.options.screenWidth = game.options.screenHeight = 64;
        game.options.firstScene = "Menu";
        game.Restart();
        ASSERT_TRUE(game.RunUntil([] { return !Controller::IsWarmingUp(); }, 60));
        EXPECT_EQ(Quality::Level(), 0);
        // The lowest level has to be set before the warmup begins, or high quality variants would
        // be prepared first.
        EXPECT_EQ(game.log.Take("high quality"), 0);

        // A stored choice wins over the one made for software, so the restart keeps level 1.
        GameSetup::SetQuality(1);
        game.Restart();
        game.Frames(2);
        EXPECT_EQ(Quality::Level(), 1);
    });
}

} // namespace
} // namespace test
