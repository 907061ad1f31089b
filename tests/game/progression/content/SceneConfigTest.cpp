/*
 * Builds a small map of scenes joined by one-way gates and asks for the first gate on the way from
 * one scene to another.
 */
#include "game/progression/content/SceneConfig.h"
#include "engine/scene/Assets.h"
#include "tests/support/TestGame.h"

namespace test {

TEST(SceneConfig, TheShortestWayLeadsThroughItsFirstGate) {
    TestGame game;
    game.AddAssets(R"({
        "Farm": {"type": "SceneConfig", "SceneGates": [{"Id": "to a cave", "TargetConfig": "Cave"}, {"Id": "uphill", "TargetConfig": "Hill"}]},
        "Cave": {"type": "SceneConfig", "SceneGates": [{"Id": "to the farm", "TargetConfig": "Farm"}, {"Id": "out", "TargetConfig": "Wood"}]},
        "Wood": {"type": "SceneConfig", "SceneGates": [{"Id": "to a cave", "TargetConfig": "Cave"}, {"Id": "on", "TargetConfig": "Shore"}]},
        "Hill": {"type": "SceneConfig", "SceneGates": [{"Id": "downhill", "TargetConfig": "Farm"}, {"Id": "far side", "TargetConfig": "Shore"}]},
        "Shore": {"type": "SceneConfig"}, "Island": {"type": "SceneConfig"}})");
    const auto gate = [](const char* from, const char* to) {
        const SceneGatePOI* found = Assets::Load<SceneConfig>(from)->GateTowards(*Assets::Load<SceneConfig>(to));
        return found ? found->Id : "none";
    };
    // Over the hill it is two gates, through the cave three, although the cave's gate is listed
    // first.
    EXPECT_EQ(gate("Farm", "Shore"), "uphill");
    // Shore has no gates, so the way leads back through Cave and Farm.
    EXPECT_EQ(gate("Wood", "Hill"), "to a cave");
    // No gate is needed to stay, and none leads to Island; both give null.
    EXPECT_EQ(gate("Farm", "Farm"), "none");
    EXPECT_EQ(gate("Farm", "Island"), "none");
}

} // namespace test
