/*
 * Damages a valley in one place at a time and checks that the content check reports just that,
 * with the file and line. A scene is built from its file without being woken, changed, checked
 * against its own source text and then freed with FreeAsleep. The second test hands in a nearly
 * empty source instead.
 */
#include "engine/scene/Assets.h"
#include "engine/scene/ContentCheck.h"
#include "engine/scene/SceneFile.h"
#include "game/audio/music/MusicTrigger.h"
#include "game/progression/content/ContentCollection.h"
#include "game/session/points/OnSceneGatePOI.h"
#include "tests/support/TestGame.h"

namespace test {

TEST(SceneCheck, RefusesABrokenGateOrPointWithFileAndLine) {
    // The search has to include inactive objects. The last gate found is the one that gets
    // damaged.
    const auto gateOf = [](Object& scene) {
        return scene.FindAllInChildren<OnSceneGatePOI>(Search::IncludeInactive).back();
    };
    const struct {
        std::function<void(Object&)> damage;
        // Used as a regular expression, which is why the bracket in one of them is escaped.
        std::string complaint;
    } cases[] = {
        {[](Object&) { Assets::Load<SceneConfig>("ColdWater")->SceneGates.clear(); }, "has no partner"},
        {[](Object&) { Assets::Load<SceneConfig>("AmberValley")->SceneGates.push_back({"Back_door"}); },
         "has no gate \"Back_door\" to arrive at"},
        {[](Object&) { Assets::Load<SceneConfig>("AmberValley")->POIs[0].PositionOnScene = {}; },
         "\"POI_Teresa\" lies at \\[-12"},
        {[](Object& scene) {
             // The index is valid, but it leads to a sequence of another name than the trigger
             // should start.
             scene.FindInChildren<MusicTrigger>(Search::IncludeInactive)->TriggerEnterAction.conditionSequenceIndex = 5;
         },
         "sequence 5 of this scene's music is \"WayOut\""},
        {[](Object& scene) { scene.FindChild("Land/Places/Hens")->SetLocalPosition({}); }, "has no point \"Hens\""},
        {[](Object&) { Assets::Load<ContentCollection>("Content")->Scenes.clear(); }, "list the valley AmberValley"},
        {[&](Object& scene) { gateOf(scene)->SpawnPointTransform->SetPosition({4, 10, 1503}); }, "gate's own trigger"},
        // Below the trestle.
        {[](Object& scene) { scene.FindChild("Land/Places/Grum/Figure")->SetPosition({14, 1, 960}); },
         "Grum/Figure is 1.08 m in the earth"},
        {[](Object& scene) { scene.FindChild("Land/Places/Grum/Figure")->SetPosition({999, 1, 960}); },
         "Grum/Figure is off the land"},
    };
    // Every case gets a game of its own because several damages change loaded assets and not the
    // built scene, and would otherwise reach the cases after them.
    for (const auto& [damage, complaint] : cases) {
        TestGame game;
        SceneFile file("AmberValley");
        const Ref<Object> scene = file.Build();
        damage(*scene);
        ContentCheck::CheckTree(*scene, file.Name(), file.Source());
        World::FreeAsleep(*scene);
        // Exactly one error is allowed, so a damage that sets off a second complaint fails too.
        EXPECT_THAT(game.log.TakeErrors(),
                    testing::ElementsAre(testing::ContainsRegex("^content/.*\\.json:[0-9]+: .*" + complaint)));
    }
}

TEST(SceneCheck, RefusesAValleyThatLacksWhatEveryOneNeeds) {
    TestGame game;
    SceneFile file("ColdWater", R"({"children": [{"template": "SceneSystems"}]})");
    const Ref<Object> scene = file.Build();
    ContentCheck::CheckTree(*scene, file.Name(), file.Source());
    World::FreeAsleep(*scene);
    const std::vector<std::string> errors = game.log.TakeErrors();
    EXPECT_THAT(errors, testing::Contains("content/scenes/ColdWater.json:1: the scene ColdWater has no PlayerCar"));
    EXPECT_THAT(errors, testing::Not(testing::Contains(testing::HasSubstr("GameProgressController"))));
}

} // namespace test
