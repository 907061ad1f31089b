/*
 * Checks what story objects keep and when they switch, mostly by driving the truck to a place,
 * pressing the interaction and then quitting and continuing. A collectible is saved by itself,
 * apart from the checkpoint save that holds the rest of the drive. The last test instead spawns an
 * object tied to a mission and takes that mission through start, abort and restart.
 */
#include "engine/platform/Prefs.h"
#include "game/foundation/GeneralMediator.h"
#include "game/foundation/startup/GameInitializer.h"
#include "game/screens/title/UIMainMenuPanelView.h"
#include "game/session/GameProgressController.h"
#include "game/world/story/CollectibleSpawner.h"
#include "tests/support/TestPoints.h"

namespace test {
namespace {

TEST(Collectible, IsKeptAtOnceButNothingElseOfTheDrive) {
    TestPoints game;
    game.PutTruckAt("Checkpoint_Village");
    // Discovered after the checkpoint's save, so it must be gone after continuing, while the page
    // found later is kept.
    game.Logic().DiscoverFastTravel("Fast_travel_Mill");
    game.PutTruckAt(*World::FindObject("Places/Collectible_1/Road"));
    game.Press("UIInteractions");
    // Checked before the popup is answered, so the save can't depend on the player closing it.
    EXPECT_TRUE(Prefs::IsSaved()) << "while the message that promises it is still open";
    game.AnswerPopup();

    game.QuitAndContinue();
    EXPECT_EQ(game.Logic().GetFoundCollectibleIds(), std::vector<std::string>{"PAGE_1"});
    EXPECT_EQ(World::FindAll<CollectibleSpawner>().size(), 1u);
    EXPECT_FALSE(game.Logic().IsFastTravelDiscovered("Fast_travel_Mill"));
    EXPECT_EQ(GameProgressController::CurrentSaveJson(), "AmberValley#Checkpoint_Village");
}

TEST(Collectible, IsKeptAlsoBeforeTheFirstSave) {
    TestPoints game;
    // No checkpoint has been passed, so the page alone must enable the continue button. The story
    // must still open with its first talk afterwards.
    game.PutTruckAt(*World::FindObject("Places/Collectible_1/Road"));
    game.Press("UIInteractions");
    game.AnswerPopup();
    EXPECT_TRUE(UIMainMenuPanelView::IsContinueButtonEnabled());
    game.QuitAndContinue();
    EXPECT_EQ(game.Logic().GetFoundCollectibleIds(), std::vector<std::string>{"PAGE_1"});
    game.Take("POI_Teresa");
    EXPECT_TRUE(game.Panel().IsOpen()) << "the story begins as ever";
}

TEST(Collectible, ThePageUnderTheSnowNeedsTheFinder) {
    TestPoints game;
    QuorinSceneManager::OpenScene("ColdWater");
    game.Frames(3);
    game.AwaitDriving();
    game.PutTruckAt(*World::FindObject("Places/Collectible_3_detector"));
    EXPECT_FALSE(UIManager::IsAnyPopupReadyForInteraction());
    // Done before the part is fitted, because the last check accepts any popup and a tutorial's
    // would satisfy it too.
    TutorialManager::MarkTutorialShown("TUT_11_SKILL");
    PlayerCar::ActiveSetup()->GainScrap(3);
    Console::Run("Fit SKL_Finder 2");
    // The truck has not moved, so only the fitted part can have made the difference.
    game.Seconds(1);
    EXPECT_TRUE(UIManager::IsAnyPopupReadyForInteraction());
}

TEST(ProgressionSwitch, SwitchesObjectsAtOnceButCanHoldItsEventsForTheSummary) {
    TestPoints game;
    // The SkipLoad lists run only when the condition turns, not for the state found on loading.
    // Every event switches its target off, so one that has run stays visible in all later checks.
    const Ref<Object> root = game.Spawn(R"({"components": {"ProgressionBasedObject": {
        "Condition": {"Condition": "MISSION_01-001", "IntValue01": "MissionStarted"}, "m_ShowIfTrue": "Shown",
        "m_DeferEventsUntilMissionSummaryAccepted": true,
        "m_IfFalse": [{"target": "False", "call": "SetActive", "with": false}],
        "m_IfFalseSkipLoad": [{"target": "TurnedFalse", "call": "SetActive", "with": false}],
        "m_IfTrueSkipLoad": [{"target": "TurnedTrue", "call": "SetActive", "with": false}]}},
        "children": [{"name": "Shown"}, {"name": "False"}, {"name": "TurnedFalse"}, {"name": "TurnedTrue"}]})");
    const auto switchedOff = [&] {
        std::vector<std::string> names;
        // Only the child's own flag is read, so the state of the root can't blur the result.
        for (const Ref<Object> child : root->Children())
            if (!child->IsActiveSelf())
                names.push_back(child->Name());
        return Join(names, " ");
    };
    // On loading the condition is false: Shown is hidden and m_IfFalse runs, but TurnedFalse is
    // left alone.
    EXPECT_EQ(switchedOff(), "Shown False");
    StoryWalker::Take("POI_Teresa");
    // The condition goes true, false and true again while events are held. Shown follows at once,
    // but on acceptance only the last state's event runs, so TurnedFalse stays on.
    game.Logic().AbortMission(game.Mission("MISSION_01-001"));
    StoryWalker::Take("POI_Teresa");
    EXPECT_EQ(switchedOff(), "False");
    GeneralMediator::UpdateMissionSummaryAccepted();
    EXPECT_EQ(switchedOff(), "False TurnedTrue");
}

} // namespace
} // namespace test
