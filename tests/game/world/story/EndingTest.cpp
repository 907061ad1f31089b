/*
 * Plays the last job to its summary and checks that the ending follows by each way out of it:
 * quitting, replaying, giving the replay up, or just going on. The fixture's constructor does the
 * whole job, so each test starts with the summary open. ExpectTheEndingAndSkipIt must come after
 * the summary has been left, and it ends in the main menu.
 */
#include "engine/animation/TimelinePlayer.h"
#include "game/localisation/TranslatedText.h"
#include "game/rendering/looks/WeatherController.h"
#include "game/session/GameProgressController.h"
#include "tests/support/TestPoints.h"

namespace test {
namespace {

// It begins with the summary of the last job open.
class Ending : public TestPoints, public testing::Test {
protected:
    Ending() {
        Reveal("MISSION_04-021");
        Logic().ForceRevealMission(Mission("MISSION_04-021"));
        Deliver();
    }

    // Also called again by the test that completes the replay. The scene changes halfway, since
    // the later points are taken after GoToTheDam, and it returns with the summary open.
    void Deliver() {
        for (const char* point : {"POI_Teresa", "Checkpoint_Village", "Checkpoint_Gate_Amber"})
            StoryWalker::Take(point);
        GoToTheDam();
        StoryWalker::Take("Checkpoint_Harbour");
        StoryWalker::Take("Old_dam");
        PutTruckAt("Old_dam"); // the last talk begins by itself
        SkipTalk();
        AwaitOpen();
    }
    // The save comes before the scene is opened, so Checkpoint_Dam is the current one when it
    // loads.
    void GoToTheDam() {
        GameProgressController::SaveGame("ColdWater", "Checkpoint_Dam");
        QuorinSceneManager::OpenScene("ColdWater");
        Frames(3);
        AwaitDriving();
    }
    // Quitting at the end shows that the replay, with the game not yet completed, outlasts a
    // restart. A failed ASSERT leaves only this helper, and the test itself goes on.
    void ReplayFromTheSummary() {
        AnswerJournal("MenuInput/SpecialAction");
        AnswerPopup("PopupInput/ChooseNorth");
        ASSERT_TRUE(RunUntil([] { return Scenes::CurrentName() == "AmberValley"; }));
        ASSERT_FALSE(GameProgressController::IsGameCompleted());
        QuitAndContinue();
    }
    void ExpectTheEndingAndSkipIt() {
        // The game counts as completed while the film still runs, before anything is skipped.
        ASSERT_TRUE(RunUntil(GameProgressController::IsGameCompleted, 28));
        Seconds(6);
        EXPECT_NEAR(TruckPosition().z - World::FindObject("Road/Dolly")->Position().z, 0, 6);
        // Held for 2.2 s, as a short press is not what this tests.
        VirtualPlayer::Press("AgreeInDialog", 2.2f);
        ASSERT_TRUE(RunUntil(QuorinSceneManager::IsCurrentSceneMainMenu, 4));
        EXPECT_TRUE(GameProgressController::IsExploreAvailable());
    }
};

TEST_F(Ending, PlaysAfterQuittingAtTheSummaryAndClearsAPhonesScreen) {
    options.profile = Profile::Phone;
    Restart();
    Seconds(5);
    // Asserted first, for without the touch layout the next check would pass for the wrong reason.
    ASSERT_TRUE(InputController::UseTouchLayout() && IsShown("Panels/Display"));
    EXPECT_FALSE(IsShown("Display/Touch") || IsShown("Display/TouchSpeed"));
    ExpectTheEndingAndSkipIt();
}

TEST_F(Ending, PlaysAfterAReplayFromTheSummary) {
    ReplayFromTheSummary();
    Deliver();
    AnswerJournal();
    ExpectTheEndingAndSkipIt();
}

TEST_F(Ending, PlaysWhenThatReplayIsGivenUp) {
    ReplayFromTheSummary();
    // The job is not delivered a second time here. Giving up must lead to the ending by itself.
    Logic().AbortActiveMissionAndReturn();
    ExpectTheEndingAndSkipIt();
}

TEST_F(Ending, TellsOnlyWhatTheSideJobsHaveMadeTrue) {
    AnswerJournal();
    ASSERT_TRUE(RunUntil(GameProgressController::IsGameCompleted, 28));
    const Ref<Object> film = World::FindObject("Ending/Film");
    const Ref<TranslatedText> caption = film->FindChild("Words/Caption/Line")->Get<TranslatedText>();
    // The film's parts are switched on by hand, so the test need not wait for the timeline to
    // reach them.
    film->FindChild("Duck")->SetActive(true);
    EXPECT_EQ(caption->TextForGamepad, "END_04_DRY");
    EXPECT_FALSE(IsShown("Ending/Road/Brook/Water"));
    // The caption and the water must follow at once, with Duck already showing and no frame run in
    // between.
    Logic().SetDialogComplete(Assets::Load<DialogConfig>("DIAL_Duck"));
    EXPECT_EQ(caption->TextForGamepad, "END_04");
    EXPECT_TRUE(IsShown("Ending/Road/Brook/Water"));

    film->FindChild("Lesson")->SetActive(true);
    EXPECT_EQ(caption->TextForGamepad, "END_05_NO_LESSON");
    Logic().StartMission(Mission("SIDE_01-003"));
    // Both steps are needed before the caption drops its NO_LESSON form.
    for (int step = 0; step < 2; ++step)
        Logic().SetMissionStepComplete(Mission("SIDE_01-003"), step);
    EXPECT_EQ(caption->TextForGamepad, "END_05");
}

TEST_F(Ending, LeavesExploreModeDryAndAloneButChanged) {
    AnswerJournal();
    ExpectTheEndingAndSkipIt();
    Seconds(2);
    Press("BrightnessSetupInput/Accept", 2);
    Console::Run("click Column/Explore");
    AnswerPopup("PopupInput/ChooseNorth");
    ASSERT_TRUE(RunUntil([] { return Scenes::CurrentName() == "AmberValley"; }));
    AwaitDriving();
    EXPECT_TRUE(IsShown("Kits_sign/Board"));
    GoToTheDam();
    Seconds(1);
    EXPECT_TRUE(IsShown("Dam_wall/Wet/Opened"));
    // No timeline and no weather override may be left over from the ending, though the opened dam
    // stays.
    EXPECT_FALSE(World::FindFirst<TimelinePlayer>());
    EXPECT_FALSE(World::FindFirst<WeatherController>()->OverrideActive);
}

} // namespace
} // namespace test
