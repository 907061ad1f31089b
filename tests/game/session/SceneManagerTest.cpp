/*
 * Checks the changes from one scene to the next: who may leave, what is blocked meanwhile, and
 * what state the new scene starts with. The tests run frames between a request and its result,
 * because leaving takes time, and count log lines to prove that a scene was loaded just as often
 * as expected. Frozen time and a travelling body are covered too, as both must behave across a
 * change of scene.
 */
#include "engine/physics/RigidBody.h"
#include "game/foundation/TimeFreeze.h"
#include "game/session/QuorinSceneManager.h"
#include "game/truck/PlayerCar.h"
#include "tests/support/TestGame.h"

namespace test {

using Core::TimeFreeze;
using Manager = QuorinSceneManager;

TEST(SceneManager, OnlyTheFirstLeaveCountsAndItBlocksTheWorldUntilTheSceneOpens) {
    TestGame game("Menu");
    Scenes::AddScene("Yard", R"({"children": [{"template": "SceneSystems"}]})");
    game.Seconds(2);
    Manager::LeaveScene([] { Manager::OpenScene("Yard", false, true); });
    // A leave is already under way, so this callback must be dropped, although its shorter time
    // would let it finish first.
    Manager::LeaveScene([] { FAIL(); }, 0.1f);
    game.Seconds(0.5f);
    EXPECT_TRUE(Manager::IsWorldInteractionBlocked());
    EXPECT_EQ(Scenes::CurrentName(), "Menu");

    ASSERT_TRUE(game.RunUntil([] { return Scenes::CurrentName() == "Yard"; }));
    EXPECT_FALSE(Manager::IsWorldInteractionBlocked());
    EXPECT_TRUE(Manager::EnteredFromSceneGate() && PlayerCar::UseFlyingStart);
    game.Frames();
    EXPECT_EQ(World::FindAll<Manager>().size(), 1u);

    Manager::RestartScene();
    game.Frames();
    EXPECT_EQ(game.log.Take("hasn't been registered"), 1);
    // Once for the opening and once for the restart. The restart also forgets that the player came
    // through a gate.
    EXPECT_EQ(game.log.Take("Scene Yard loaded"), 2);
    EXPECT_FALSE(Manager::EnteredFromSceneGate());
}

TEST(SceneManager, AnUnknownSceneIsOneErrorAndAllStaysAsItWas) {
    TestGame game("Menu");
    Manager::OpenMainMenu();
    game.Seconds(2);
    // The scene is already being left when the opening fails, so the manager has to end the
    // leaving itself, or the world would stay blocked.
    Manager::LeaveScene([] { EXPECT_FALSE(Manager::OpenScene("Nowhere")); });
    game.Seconds(3);
    EXPECT_THAT(game.log.TakeErrors(), testing::ElementsAre(testing::HasSubstr("Nowhere")));
    EXPECT_FALSE(Manager::IsLeavingScene);
    EXPECT_EQ(Manager::CurrentSceneName, "Menu");

    Manager::OpenScene(7);
    EXPECT_THAT(game.log.TakeErrors(), testing::Contains(testing::HasSubstr("[id == 7 ]")));
    Manager::RestartScene();
    game.Frames();
    // Menu was loaded by OpenMainMenu and by this restart; the two failed openings add nothing.
    EXPECT_EQ(game.log.Take("Scene Menu loaded"), 2);
    EXPECT_EQ(game.log.Take("hasn't been registered"), 0);
}

TEST(TimeFreeze, LastsWhileAnyOwnerHoldsAndEndsWithTheScene) {
    TestGame game;
    // Owners are told apart by address, so the equal values don't matter.
    const int a = 0, b = 0;
    TimeFreeze::Hold(&a);
    TimeFreeze::Hold(&a);
    TimeFreeze::Release(&a);
    // Holding twice counts once for the same owner, so one release is enough.
    EXPECT_EQ(Clock::TimeScale(), 1);
    TimeFreeze::Hold(&a);
    TimeFreeze::Hold(&b);
    TimeFreeze::Release(&a);
    EXPECT_EQ(Clock::TimeScale(), 0);
    // b still holds here, and the new scene has to let time run all the same.
    game.LoadScene("[]");
    EXPECT_EQ(Clock::TimeScale(), 1);
}

TEST(SceneTraveller, CarriesABodyOverAndDoesNotSendItStraightBack) {
    TestGame game;
    // Both scenes have a ball above a trigger that leads to the other. The trigger is also its own
    // spawning point, so an arriving ball lands inside it.
    const auto scene = [](int id, int target, std::string_view targetScene) {
        return Format(
            R"([{{"name": "Ball", "position": [0, 3, 0], "components": {{"RigidBody": {{}}, "SphereCollider": {{}}}}}},
                          {{"components": {{"BoxCollider": {{"isTrigger": true}}, "SceneTraveller": {{"ThisID": {},
                            "TargetID": {}, "sceneName": "{}", "SpawningPoint": ".", "TargetRigidbody": "Ball"}}}}}}])",
            id, target, targetScene);
    };
    Scenes::AddScene("There", "{\"children\": " + scene(2, 1, "Here") + "}");
    game.LoadScene(scene(1, 2, "There"), "Here");
    ASSERT_TRUE(game.RunUntil([] { return Scenes::CurrentName() == "There"; }));
    EXPECT_EQ(World::FindObject("Ball")->Position(), Vec3(0));
    // Time enough to be sent back, if arriving inside the trigger counted as entering it.
    game.Seconds(2);
    EXPECT_EQ(Scenes::CurrentName(), "There");
}

} // namespace test
