/*
 * Checks the start of the game from two sides: a real boot from the preloader to the menu,
 * repeated in one process, and the order in which registered startup steps run. Steps are
 * registered per layer with GameInitializer and wait there until a launcher appears, which runs
 * the layers one after another.
 */
#include "engine/physics/Physics.h"
#include "engine/scene/Scenes.h"
#include "game/foundation/startup/GameInitializer.h"
#include "game/session/QuorinSceneManager.h"
#include "tests/support/TestGame.h"

namespace test {

using Core::GameInitializer;
using Core::InitLayer;

TEST(Startup, BootsThroughThePreloaderAndLeavesNothingBehind) {
    TestGame game("Preloader");
    for (int boot = 0; boot < 3; ++boot) {
        game.Restart();
        game.Frames(10);
        EXPECT_EQ(Scenes::CurrentName(), "Menu");
        EXPECT_EQ(game.log.Take("Removing default bundle provider"), 1);
        EXPECT_EQ(game.log.Take("Menu.bundle: streaming"), 1);
        EXPECT_EQ(game.log.Take("Scene Menu loaded in"), 1);
        // What the valley creates must also be gone at the stop below, and the following boot must
        // go as the first did.
        if (boot == 1) { // a valley brings much more to life
            QuorinSceneManager::OpenDefaultLevel();
            game.Frames(10);
        }
        game.Stop();
        EXPECT_EQ(Entity::LivingCount(), 0);
    }
}

TEST(Startup, LayersRunInTheirOrderWhateverFails) {
    TestGame game;
    std::string calls;
    // The letter is copied because the step runs after this call has returned; the string is
    // shared by all steps.
    const auto note = [&](InitLayer layer, char letter) {
        GameInitializer::Register(layer, [&, letter] { calls += letter; });
    };
    note(InitLayer::Input, '?'); // lost: there is no initialiser yet

    game.Spawn(R"({"components": {"GameInitializer": {}}})");
    note(InitLayer::LateInit, 'f');
    note(InitLayer::PlayerCar, 'd');
    GameInitializer::Register(InitLayer::UI, [] { throw std::runtime_error("burst"); });
    // A step may register others while it runs. 'e' waits for its later layer, but 'b' belongs to
    // the layer now running and is called at once, hence before 'c'.
    GameInitializer::Register(InitLayer::Input, [&] {
        note(InitLayer::GameProgress, 'e');
        note(InitLayer::Input, 'b');
        calls += 'c';
    });
    note(InitLayer::PlatformSetup, 'a');
    game.Spawn(R"({"components": {"GameInitializerLauncher": {}}})");
    // The launch is over, so this step runs immediately and comes last although its layer is an
    // earlier one.
    note(InitLayer::GameSetup, 'g');

    EXPECT_EQ(calls, "abcdefg");
    EXPECT_THAT(
        game.log.TakeErrors(),
        testing::ElementsAre("Error during initialization of layer UI, continuing with the remaining steps.", "burst"));
    // Physics stays scripted until a frame has passed after the launch.
    EXPECT_EQ(Physics::Mode(), PhysicsMode::Scripted);
    game.Frames();
    EXPECT_EQ(Physics::Mode(), PhysicsMode::FixedStep);
}

} // namespace test
