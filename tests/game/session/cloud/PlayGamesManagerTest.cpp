/*
 * Checks how the game behaves without Play Games, how it recovers from a failed sign-in, and which
 * of several cloud saves wins. CloudGame plays the service: its script decides whether a request
 * fails, and requests counts them by kind. Settle or Seconds has to run before the answers are
 * checked.
 */
#include "game/progression/achievements/AchievementManager.h"
#include "tests/game/session/cloud/CloudGame.h"

namespace test {

TEST(GameServices, WithoutAnyThereIsNoSignInAndNothingToWaitFor) {
    TestGame game("Menu");
    EXPECT_FALSE(PlayGamesManager::ShouldOfferManualSignIn());
    EXPECT_EQ(CloudSaveSync::GetStartupWaitSeconds(), 0);
}

TEST(GameServices, AFailedSignInCanBeRepeatedAndThenSendsWhatWasEarned) {
    CloudGame game;
    Request failing = Request::SignIn;
    // The script reads failing by reference, so changing that variable changes which request fails
    // from then on.
    game.script = [&](Request request) { return Fate{.fails = request == failing}; };
    game.Start();
    EXPECT_EQ(CloudSaveSync::GetStartupWaitSeconds(), 8);
    PlayGamesManager::TryManualSignIn();
    game.Settle();
    EXPECT_EQ(game.log.Take("[PlayGames] Sign-in failed: InternalError"), 1);
    AchievementManager::ActiveInstance()->ReportManual("game_completed");

    failing = Request::Unlock;
    PlayGamesManager::TryManualSignIn();
    game.Settle();
    EXPECT_FALSE(PlayGamesManager::ShouldOfferManualSignIn());
    failing = Request::SignIn;
    for (int sync = 0; sync < 2; ++sync)
        PlayGamesManager::Instance()->SyncUnlockedAchievements();
    // The sign-in and two syncs make only two requests: an unlock that went through isn't sent
    // again.
    EXPECT_EQ(game.requests[Request::Unlock], 2);
    EXPECT_TRUE(std::filesystem::exists(game.Services().AchievementFile("That's Rain")));
}

TEST(GameServices, RefuseAnOversizedSaveAndKeepTheLongerPlayedOfTwoRivals) {
    CloudGame game;
    game.Start();
    game.Settle();
    std::vector<bool> answers;
    const auto save = [&](std::string bytes, double played) {
        PlayGamesManager::Instance()->SaveToCloud("progress.sav", bytes, played,
                                                  [&](bool it) { answers.push_back(it); });
    };
    save(std::string(800'001, 'a'), 99);
    save("short", 1);
    save(std::string(800'000, 'b'), 3);
    save("middle", 2);
    game.Seconds(1);
    // One byte over 800'000 is refused even with the highest time played, 99. "middle" is answered
    // with true but loses to the save with 3 played.
    EXPECT_THAT(answers, testing::ElementsAre(false, true, true, true));
    EXPECT_EQ(game.CloudBytes().size(), 800'000u);
}

} // namespace test
