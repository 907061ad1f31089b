/*
 * Spawns small objects from JSON in a fresh TestGame, runs an authoring tool or probe on them and
 * checks what it leaves behind: transforms, colliders, child objects, materials, log lines or
 * written files. Some tools are called through their component, others by a console command that
 * names the class and method. Probes work while the game runs, so those tests step time first and
 * then read the result. Taking a text from the log returns how many entries held it, which lets a
 * test demand an exact number of reports.
 */
#include "engine/canvas/Text.h"
#include "engine/console/Console.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/PhysicsQuery.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/camera/Camera.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SplineContainer.h"
#include "game/devtools/authoring/MeshMirroringSettings.h"
#include "game/devtools/authoring/NegativeScaleHandler.h"
#include "game/devtools/authoring/PrevGeneratorCurvyRoad.h"
#include "game/devtools/authoring/QFUtilities.h"
#include "game/devtools/overlays/GameViewGraph.h"
#include "game/devtools/probes/SpeedControllCSV.h"
#include "game/devtools/roads/AstarRequirement.h"
#include "tests/support/TestGame.h"

namespace test {

TEST(Authoring, AMirroringScaleBecomesAMirroredMeshAndNothingMoves) {
    TestGame game;
    MeshMirroringSettings mirrors;
    const Ref<Object> root = game.Spawn(R"({"components": {"NegativeScaleHandler": {}}, "children": [
        {"name": "Turned", "scale": [-1, -1, 1]},
        {"name": "Barn", "scale": [-2, 1, 1], "children": [{"name": "Door", "position": [1, 0, 0]}],
         "components": {"MeshRenderer": {"mesh": "barn"}, "BoxCollider": {"center": [1, 2, 3]}}}]})");
    const Ref<Object> barn = root->FindChild("Barn"), door = barn->FindChild("Door");
    const Bounds before = barn->Get<MeshRenderer>()->WorldBounds();
    root->Get<NegativeScaleHandler>()->MeshMirroring = &mirrors;
    root->Get<NegativeScaleHandler>()->FixTransforms();
    // Turned is missing because two negative axes are a half turn, not a mirroring: -1 * -1 * 1 is
    // positive. Door has no negative scale of its own but inherits Barn's, so it is listed after
    // its parent.
    EXPECT_THAT(root->Get<NegativeScaleHandler>()->ObjectsWithNegativeScale, testing::ElementsAre(barn, door));
    EXPECT_EQ(barn->Name(), "Barn_mirX");
    // The sign moves from the scale into the collider: a centre of 1 under scale -2 lies at -2,
    // and so does -1 under scale 2.
    EXPECT_EQ(barn->Get<BoxCollider>()->Center().x, -1);
    EXPECT_NEAR(barn->Get<MeshRenderer>()->WorldBounds().min.x, before.min.x, 1e-3f);
    // Door's local x of 1 under Barn's scale of -2 put it at -2 in the world, and it must still be
    // there once the scale is positive.
    EXPECT_EQ(door->Position(), Vec3(-2, 0, 0));
}

TEST(Authoring, AGeneratedRampCanBeStoodOn) {
    TestGame game;
    const Ref<Object> ramp =
        game.Spawn(R"({"components": {"PrevGeneratorCurvyRoad": {"smoothingSegments": 0, "slopeAngle": 45},
            "MeshRenderer": {"materials": ["Materials/Cable"]}}})");
    // The second round shows that generating again replaces the earlier result; the single
    // material checked below must not pile up either.
    for (int round = 0; round < 2; ++round)
        ramp->Get<PrevGeneratorCurvyRoad>()->Generate();
    // The ray falls from height 50 for up to 99 units, so it would go on far below the ramp. A hit
    // at height 4 needs a collider that matches the slope, not just a visible mesh.
    EXPECT_NEAR(PhysicsQuery::Ray({1, 50, 14}, -k_Up, 99).value().point.y, 4, 0.01f);
    EXPECT_EQ(ramp->Get<MeshRenderer>()->materials.size(), 1);
    ramp->Get<PrevGeneratorCurvyRoad>()->Clear();
    // Clearing has to take the collider away too, or this same ray would still hit.
    EXPECT_FALSE(PhysicsQuery::Ray({1, 50, 14}, -k_Up, 99));
}

TEST(Authoring, BumpsReplaceAllChildrenAndStairsOnlyTheirOwn) {
    // Generator, number of children after two runs, one cube to look for and its place. Bumps end
    // with 5 children because Old is removed, while the 21 of the stairs are Old and 20 steps.
    const std::tuple<const char*, size_t, const char*, Vec3> cases[] = {
        {"PrevGeneratorBumps", 5, "Bump_3", {0, 0.5f, 6}}, {"PrevGeneratorStairs", 21, "Step_6", {0, 1, 2}}};
    TestGame game;
    for (const auto& [generator, children, cube, position] : cases) {
        const Ref<Object> track =
            game.Spawn(R"({"children": [{"name": "Old"}], "components": {")" + std::string(generator) + R"(": {}}})");
        // Running twice catches a generator that adds to its earlier cubes instead of replacing
        // them, as the counts would then grow.
        for (int round = 0; round < 2; ++round)
            Console::Run(Format("call {}.Generate", generator));
        EXPECT_EQ(track->Children().size(), children);
        EXPECT_LT(Distance(track->FindChild(cube)->Position(), position), 1e-4f);
    }
}

TEST(Authoring, TheDumperCountsMaterialsAndSwitchesByThem) {
    TestGame game;
    const Ref<Object> root = game.Spawn(R"({"components": {"SceneMaterialDumper": {"instancingThreshold": 2,
        "allowedShaderNames": ["Effects/Fluff"]}}, "children": [
        {"name": "Twice", "components": {"MeshRenderer": {"materials": ["Materials/Cable", "Materials/Cable"]}}},
        {"name": "Once", "components": {"MeshRenderer": {"materials": ["Foliage/Crop"]}}},
        {"components": {"MeshRenderer": {"enabled": false, "materials": ["Foliage/Crop"]}}},
        {"components": {"FluffInstanceSet": {"Materials": ["Foliage/Grass"]}}}]})");
    Console::Run("call SceneMaterialDumper.Dump");
    // The two draws are Foliage/Crop on Once and Foliage/Grass in the instance set. The disabled
    // renderer also uses Foliage/Crop but adds nothing to draws or renderers.
    EXPECT_THAT(*ReadFile(game.data.path / "scene_materials_dump.txt"),
                testing::HasSubstr("[    2 draws |   2 mats |   2 renderers] Effects/Fluff"));

    Console::Run("call SceneMaterialDumper.ApplyGpuInstancingByThreshold");
    // The threshold is 2. Materials/Cable reaches it through the two slots of one renderer, and
    // Foliage/Crop stays at 1 because its second renderer is disabled. Foliage/Grass is on
    // although it is listed once, since an instance set draws it.
    for (const auto& [name, isOn] :
         {std::pair("Materials/Cable", true), {"Foliage/Crop", false}, {"Foliage/Grass", true}})
        EXPECT_EQ(Assets::Load<Material>(name)->instancing, isOn) << name;

    const Ref<MeshRenderer> stranger = root->FindChild("Twice")->Get<MeshRenderer>();
    Console::Run("call SceneMaterialDumper.DisableRenderersWithShadersNotInWhitelist");
    // Twice is the one switched off, Once and the instance set are kept, and the renderer that was
    // spawned disabled is counted apart.
    EXPECT_EQ(game.log.Take("Disabled now:        1\nKept enabled:        2\nAlready disabled:    1"), 1);
    EXPECT_FALSE(stranger->IsEnabled());
    Console::Run("call SceneMaterialDumper.RestoreRenderersDisabledByShaderFilter");
    EXPECT_TRUE(stranger->IsEnabled());
}

TEST(Authoring, SmallAidsKeepTheirForms) {
    TestGame game;
    // Input is in milliseconds: 3,725 seconds are 1 hour, 2 minutes and 5 seconds. Below an hour
    // the hours are dropped and the minutes padded, so 65 seconds give 01:05.
    EXPECT_EQ(QFUtilities::ConvertTime(3'725'000), "1:02:05");
    EXPECT_EQ(QFUtilities::ConvertTime(65'000), "01:05");
    Material material;
    QFUtilities::SetKeyword(material, ShaderLightType::Signs);
    // Light types exclude each other, so setting Soft must also remove the keyword that Signs
    // added.
    QFUtilities::SetKeyword(material, ShaderLightType::Soft);
    EXPECT_THAT(material.keywords, testing::ElementsAre("QF_LIGHT_SOFT"));
    const auto area =
        game.Spawn(R"({"position": [1.23456, 0, 0], "components": {"AstarRequirement": {}}})")->Get<AstarRequirement>();
    area->UseCurrentColliderStats();
    // The collider's centre is taken in world space and rounded to three decimals, 1.23456
    // becoming 1.235.
    EXPECT_FLOAT_EQ(area->Center.x, 1.235f);
}

TEST(Probes, ReportSpeedsReachedAndWriteATableWithCommas) {
    TestGame game;
    const Ref<Object> probe = game.Spawn(R"({"components": {"RigidBody": {"useGravity": false}, "SphereCollider": {},
        "AccelerationControl": {}, "SpeedControllCSV": {"targetRigidbody": "."}}})");
    probe->Get<RigidBody>()->SetVelocity({0, 0, 14});
    game.Seconds(0.15f);
    EXPECT_EQ(game.log.Take("Reached"), 2);
    probe->Get<SpeedControllCSV>()->SaveToCSV();
    // Decimals are written with commas, which is why semicolons part the columns. The 0.15 seconds
    // above leave room for the rows at 0.0 and 0.1.
    EXPECT_THAT(*ReadFile(game.data.path / "SpeedData.csv"),
                testing::StartsWith("Time;Speed;Distance\n0,0;14,000;0,000\n0,1;"));
}

TEST(Probes, TheBrakingDistanceIsToldOnceTheBodyStands) {
    TestGame game;
    const Ref<RigidBody> body =
        game.Spawn(
                R"({"components": {"RigidBody": {"useGravity": false}, "SphereCollider": {}, "BrakingControl": {}}})")
            ->Get<RigidBody>();
    body->SetVelocity({0, 0, 5});
    // The command is given while the body still moves, so the probe has to wait and say nothing
    // until it stands.
    Console::Run("call BrakingControl.ReportWhenStopped");
    game.Seconds(1.5f);
    EXPECT_EQ(game.log.Take("Car stopped"), 0);
    body->SetVelocity({0, 0, 0});
    game.Frames(3);
    // 5 metres per second for 1.5 seconds is about 7.5 metres, so only the leading 7 is fixed and
    // a frame more or less doesn't matter.
    EXPECT_EQ(game.log.Take("Car stopped after 7."), 1);
}

TEST(Probes, AMarkerFollowsTheMouseAndATestCableTheMarker) {
    TestGame game;
    game.LoadScene(R"([{"name": "Eye", "position": [3, 20, 4], "rotation": [90, 0, 0], "components": {"Camera": {}}},
        {"name": "Floor", "scale": [100, 2, 100], "components": {"BoxCollider": {}}},
        {"name": "Marker", "components": {"MouseDebugging": {"OffsetFromCollision": [0, 2, 0]}}},
        {"template": "skills/Cable", "components": {"SplineTestController": {"m_Start": "Eye", "m_Target": "Marker"}}}])");
    // The middle of a 1920 by 1080 picture. The eye looks straight down from x 3, z 4, so the ray
    // meets the floor there at height 1, half of its scale of 2, and the offset of 2 lifts the
    // marker to 3.
    Console::Run("point 960 540");
    game.Frames(4);
    EXPECT_LT(Distance(World::FindObject("Marker")->Position(), Vec3(3, 3, 4)), 0.1f);
    // The cable's spline begins at the target, not at the start, so point 0 is the one that
    // follows the marker.
    EXPECT_LT(Distance(World::FindFirst<SplineContainer>()->Point(0), Vec3(3, 3, 4)), 0.1f);
}

TEST(Probes, AChartShowsTheHighestOfEachPeriod) {
    TestGame game;
    const Ref<GameViewGraph> chart = game.Spawn(R"({"components": {"GameViewGraph": {}}})")->Get<GameViewGraph>();
    // The highest sample is neither first nor last, so showing either of those instead would be
    // noticed.
    for (const float sample : {2.0f, 7.5f, 1.0f})
        chart->AddSample(sample);
    game.Frames();
    EXPECT_EQ(World::FindObject("Box/Newest")->Get<Text>()->text, "7.5g");
    game.Seconds(0.25f);
    // A new period has begun without samples, so the newest bar is back at 0 while the highest
    // value seen stays on show.
    EXPECT_EQ(chart->Newest(), 0);
    EXPECT_EQ(World::FindObject("Box/Highest")->Get<Text>()->text, "7.5g");
}

} // namespace test
