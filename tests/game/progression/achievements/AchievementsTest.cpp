/*
 * Drives the achievement manager through its reports and compares the ids that it lists as
 * unlocked. The first test uses a small table of its own to check limits, repeats and what
 * survives a restart. The second completes the missions before the manager exists, so the rows
 * must be earned from the stored story. The third sends the reports one after another and counts
 * the rows they unlock.
 */
#include "engine/platform/Prefs.h"
#include "game/progression/achievements/AchievementManager.h"
#include "game/truck/parts/CarPartsDatabase.h"
#include "tests/support/TestPoints.h"
#include "tests/support/TestStory.h"

namespace test {
namespace {

using testing::ElementsAre;

// Looked up anew at each call, since a restart or a spawn can change which instance is active. One
// must have been spawned before.
AchievementManager& Achievements() {
    return *AchievementManager::ActiveInstance();
}

std::vector<std::string> Unlocked() {
    std::vector<std::string> ids;
    for (const AchievementDefinition& row : AchievementManager::GetUnlockedAchievements())
        ids.push_back(row.Id);
    return ids;
}

TEST(Achievements, CountUnlockOnceAndOutliveTheGame) {
    constexpr const char* k_Table = R"({"components": {"AchievementManager": {"m_Achievements": [
        {"Id": "rich", "Stat": "CoinsEarned", "Threshold": 100}, {"Id": "both", "Stat": "MultiPart", "BitCount": 2}]}}})";
    TestGame game;
    game.Spawn(k_Table);
    int unlocks = 0;
    AchievementManager::OnAchievementUnlocked.Subscribe([&](const AchievementDefinition&) { ++unlocks; });
    // The last report would carry the sum beyond the range of int; it has to stop at the largest
    // value.
    for (const int coins : {99, -50, 0, 1, std::numeric_limits<int>::max()})
        Achievements().ReportCoinsEarned(coins);
    EXPECT_EQ(Achievements().Stat(StatId::CoinsEarned), std::numeric_limits<int>::max());
    // Bit 31 is valid and counts once however often it is reported, while 32 and -1 are only
    // logged. That leaves one of the two bits, so the single unlock so far is rich.
    for (const int bit : {31, 31, 32, -1})
        Achievements().ReportMultiPartBit("both", bit);
    EXPECT_EQ(game.log.Take("out of range for achievement both"), 2);
    EXPECT_EQ(unlocks, 1);

    game.Restart();
    const Ref<Object> first = game.Spawn(k_Table);
    game.Spawn(k_Table);
    EXPECT_EQ(&Achievements().GetObject(), first.Get());
    // Bit 31 was reported before the restart, so bit 0 completes the pair only if the saved bits
    // were read back.
    Achievements().ReportMultiPartBit("both", 0);
    EXPECT_THAT(Unlocked(), ElementsAre("rich", "both"));

    // The text holds a stat but no ids and no bits. Once the cached state is dropped, rich follows
    // from the stat alone and both is gone.
    Prefs::SetString("ACHIEVEMENTS_KEY", "|15;100");
    AchievementManager::InvalidateCachedState();
    EXPECT_THAT(Unlocked(), ElementsAre("rich"));
}

TEST(Achievements, TheWholeStoryDrivenWellEarnsItsRowsAlsoAfterTheFact) {
    TestStory story;
    for (const Ref<MissionConfig> mission : ContentManager::GetAllMissions()) {
        MissionKeeper& keeper = story.Keeper(mission->MissionId);
        // The third field has one bit for each step, so a mission of 3 steps gets 7. The assertion
        // below confirms that the keeper reads the text as a completed mission that took time.
        keeper.DeserializeFromString(Format("3;0;{};5;1;0;100", (1 << mission->StepCount()) - 1));
        ASSERT_TRUE(keeper.IsProgressionComplete() && keeper.Log().ElapsedMissionTime() > 0);
    }
    story.Logic().RestartCompletedMission(story.Mission("MISSION_02-001")); // a job for unscratched cargo
    // Spawned only now, so no report from the missions above can have reached it.
    story.Spawn(R"({"template": "Achievements"})");
    story.Frames();
    EXPECT_THAT(Unlocked(), testing::IsSupersetOf({"eggs_and_that", "a_regular_round", "other_things_that_are_late",
                                                   "nothing_borrowed", "not_a_scratch", "never_late"}));
    EXPECT_THAT(Unlocked(), testing::Not(testing::Contains("never_a_chip")));
}

TEST(Achievements, TheTableHasARowForEveryDeed) {
    TestPoints game;
    AchievementManager& achievements = Achievements();
    for (const auto report :
         {&AchievementManager::ReportSubmergedBelowEngineLine, &AchievementManager::ReportSubmergedInMud,
          &AchievementManager::ReportCheckpointRestart, &AchievementManager::ReportSkillInstalledManually,
          &AchievementManager::ReportMineDetonated, &AchievementManager::ReportWinchUsedEffectively,
          &AchievementManager::ReportBoarScared, &AchievementManager::ReportGameCompleted})
        (achievements.*report)();
    achievements.ReportBossSpawned(false);
    achievements.ReportBossSpawned(true);
    // Eight reports without arguments and the two kinds of boss make ten, so each must unlock a
    // row of its own.
    EXPECT_EQ(Unlocked().size(), 10u);

    // Driving forward at 16.5 unlocks nothing, rolling backwards at 0.9 gives the eleventh row and
    // 16.8 the twelfth.
    for (const auto [speed, count] : {std::pair{16.5f, 10u}, {-0.9f, 11u}, {16.8f, 12u}}) {
        RigidBody& body = *PlayerCar::ActiveInstance()->CarRigidbody;
        body.SetVelocity(speed * body.GetObject().Forward());
        achievements.ReportSceneGateEntered();
        achievements.ReportWaterEntered();
        EXPECT_EQ(Unlocked().size(), count) << speed;
    }

    Console::Run("AddCash 9000");
    PlayerCar::ActiveSetup()->GainScrap(90);
    for (const CarPartType category : k_SinglePartCategories) {
        // Asked before each category is fitted, so that only the last one can complete the row.
        EXPECT_FALSE(achievements.IsUnlocked("all_car_parts"));
        for (const CarPart* part : CarPartsDatabase::GetAllPartsInCategory(category))
            Console::Run("Fit " + part->Name());
    }
    game.Logic().ReportCargoVolumeWarningAccepted(game.Mission("MISSION_01-001"));
    StoryWalker::Take("POI_Teresa");
    StoryWalker::Take("Contractor_Ada");
    EXPECT_THAT(Unlocked(),
                testing::IsSupersetOf({"all_body_colors", "all_car_parts", "cargo_space_too_small", "eggs_and_that"}));
    EXPECT_EQ(game.log.Take("No manual achievement"), 0);
}

} // namespace
} // namespace test
