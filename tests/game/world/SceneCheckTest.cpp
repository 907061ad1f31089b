#include "engine/scene/Assets.h"
#include "engine/scene/ContentCheck.h"
#include "engine/scene/SceneFile.h"
#include "game/foundation/saving/GameProgressController.h"
#include "game/foundation/saving/OnSceneGatePOI.h"
#include "tests/support/TestGame.h"

namespace test {

TEST(SceneCheck, RefusesABrokenValleyWithFileAndLine) {
    const auto gateOf = [](Object& scene) { return scene.FindInChildren<OnSceneGatePOI>(Search::IncludeInactive); };
    const struct {
        std::function<void(Object&)> damage;
        std::string complaint;
    } cases[] = {
        {[](Object&) { Assets::Load<SceneConfig>("ColdWater")->SceneGates.clear(); }, "has no partner"},
        {[&](Object& scene) { gateOf(scene)->DestroyNow(); }, "has no gate \"Gate_to_Cold_Water\" to arrive at"},
        {[&](Object& scene) { gateOf(scene)->SpawnPointTransform->SetPosition({4, 10, 1503}); }, "gate's own trigger"},
        {[](Object& scene) { scene.FindInChildren<GameProgressController>(Search::IncludeInactive)->DestroyNow(); },
         "has no GameProgressController"},
    };
    for (const auto& [damage, complaint] : cases) {
        TestGame game;
        SceneFile file("AmberValley");
        const Ref<Object> scene = file.Build();
        damage(*scene);
        ContentCheck::CheckTree(*scene, file.Name(), file.Source());
        World::FreeAsleep(*scene);
        EXPECT_THAT(game.log.TakeErrors(),
                    testing::ElementsAre(testing::ContainsRegex("^content/.*\\.json:[0-9]+: .*" + complaint)));
    }
}

} // namespace test
