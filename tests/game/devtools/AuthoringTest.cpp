#include "engine/canvas/Text.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/PhysicsQuery.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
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
    EXPECT_THAT(root->Get<NegativeScaleHandler>()->ObjectsWithNegativeScale, testing::ElementsAre(barn, door));
    EXPECT_EQ(barn->Name(), "Barn_mirX");
    EXPECT_EQ(barn->Get<BoxCollider>()->Center().x, -1);
    EXPECT_NEAR(barn->Get<MeshRenderer>()->WorldBounds().min.x, before.min.x, 1e-3f);
    EXPECT_EQ(door->Position(), Vec3(-2, 0, 0));
}

TEST(Authoring, AGeneratedRampCanBeStoodOn) {
    TestGame game;
    const Ref<Object> ramp =
        game.Spawn(R"({"components": {"PrevGeneratorCurvyRoad": {"smoothingSegments": 0, "slopeAngle": 45}}})");
    for (int round = 0; round < 2; ++round)
        ramp->Get<PrevGeneratorCurvyRoad>()->Generate();
    EXPECT_NEAR(PhysicsQuery::Ray({1, 50, 14}, -k_Up, 99).value().point.y, 4, 0.01f);
    ramp->Get<PrevGeneratorCurvyRoad>()->Clear();
    EXPECT_FALSE(PhysicsQuery::Ray({1, 50, 14}, -k_Up, 99));
}

TEST(Authoring, SmallAidsKeepTheirForms) {
    TestGame game;
    EXPECT_EQ(QFUtilities::ConvertTime(3'725'000), "1:02:05");
    EXPECT_EQ(QFUtilities::ConvertTime(65'000), "01:05");
    Material material;
    QFUtilities::SetKeyword(material, ShaderLightType::Signs);
    QFUtilities::SetKeyword(material, ShaderLightType::Soft);
    EXPECT_THAT(material.keywords, testing::ElementsAre("QF_LIGHT_SOFT"));
    const auto area =
        game.Spawn(R"({"position": [1.23456, 0, 0], "components": {"AstarRequirement": {}}})")->Get<AstarRequirement>();
    area->UseCurrentColliderStats();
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
    EXPECT_THAT(*ReadFile(game.data.path / "SpeedData.csv"),
                testing::StartsWith("Time;Speed;Distance\n0,0;14,000;0,000\n0,1;"));
}

TEST(Probes, AChartShowsTheHighestOfEachPeriod) {
    TestGame game;
    const Ref<GameViewGraph> chart = game.Spawn(R"({"components": {"GameViewGraph": {}}})")->Get<GameViewGraph>();
    for (const float sample : {2.0f, 7.5f, 1.0f})
        chart->AddSample(sample);
    game.Frames();
    EXPECT_EQ(World::FindObject("Box/Newest")->Get<Text>()->text, "7.5g");
    game.Seconds(0.25f);
    EXPECT_EQ(chart->Newest(), 0);
    EXPECT_EQ(World::FindObject("Box/Highest")->Get<Text>()->text, "7.5g");
}

} // namespace test
