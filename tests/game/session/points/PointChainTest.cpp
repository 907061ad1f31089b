/*
 * Plays visits to stops through input and screens. A stop's chain leads through offer, talk,
 * packing and summary as the stop requires, and must free itself whichever way it ends.
 * TestPoints::Take triggers a stop and leaves its screens to be answered, while StoryWalker::Take
 * gets a stop done in one call to prepare a state. Screens change over frames, so the tests wait
 * with AwaitDriving or RunUntil before they look at mission, load, money and save. The last two
 * tests go over the stops of both valleys and check their ground and reach.
 */
#include "engine/animation/Animator.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsQuery.h"
#include "engine/platform/Prefs.h"
#include "game/cargo/dropped/DroppedPackagesController.h"
#include "game/devtools/drivers/ErrandDriver.h"
#include "game/foundation/GeneralMediator.h"
#include "game/screens/dialogue/DialogueCamera.h"
#include "game/screens/garage/GarageManager.h"
#include "game/screens/garage/UIGaragePanelView.h"
#include "game/screens/hud/UIGameplayPanelView.h"
#include "game/session/CommonObjectReferences.h"
#include "game/session/GameProgressController.h"
#include "game/session/StoryMode.h"
#include "game/session/points/ScrapMachineController.h"
#include "tests/support/FullDisk.h"
#include "tests/support/TestPoints.h"

namespace test {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Takes the first package off the truck and leaves it in the Windmill's drop zone. It needs a
// package on the truck and a scene that has the Windmill; a second call takes the one that has
// moved up to first place.
void LoseFirstPackage() {
    DroppedPackagesController::SpawnAbandonedPackagesAtCar({GeneralCargoController::GetPackagesOnTruck().at(0)},
                                                           OnScenePOI::Find("Windmill")->DroppedCargoZone());
}

TEST(PointChain, DecliningOrCancellingLeavesTheRunningJobAsItWas) {
    TestPoints game;
    game.Reveal("MISSION_01-003");
    StoryWalker::Take("Windmill");
    StoryWalker::Take("Church");

    game.Take("Contractor_Ada");
    game.AnswerJournal("MenuInput/BackToGame");
    game.AwaitDriving();
    // Declining marks the stop so that it doesn't open again by itself while the truck is still
    // there.
    EXPECT_TRUE(game.Chain("Contractor_Ada").AutoActivationSuppressed);

    game.Take("Contractor_Ada");
    game.AnswerJournal();
    // Accepting sets the running job's two pots aside before anything is packed. Giving up the
    // packing must bring them back, as the check further down shows; only a finished packing
    // replaces them with the crate.
    EXPECT_THAT(game.Load(), IsEmpty());
    EXPECT_FALSE(game.Chain("Contractor_Ada").OnPlayerTriesToExecute(true, false, false)) << "its chain is running";
    game.SkipTalk();
    game.CancelPacking();
    game.AwaitDriving();
    EXPECT_EQ(game.ActiveMissionId(), "SIDE_01-001");
    EXPECT_THAT(game.Load(), ElementsAre("PKG_Pot", "PKG_Pot"));
    EXPECT_FALSE(game.Chain("Contractor_Ada").IsChainActive() || UIManager::IsBlurHeld());

    game.TakeJob("Contractor_Ada");
    EXPECT_EQ(game.ActiveMissionId(), "MISSION_01-003");
    EXPECT_THAT(game.Load(), ElementsAre("PKG_Crate"));
    EXPECT_EQ(GameProgressController::CurrentSaveJson(), "AmberValley#Contractor_Ada");
}

TEST(PointChain, BetweenATalkAndWhatFollowsNeitherTheDisplayNorTheSpeakerIsSeen) {
    TestPoints game;
    // The parameter is a plain function pointer, so it takes static functions and lambdas without
    // captures. The loop checks each frame from the end of the talk until the next screen is up,
    // so that even a single frame with the display or the speaker in view fails.
    const auto skipTalk = [&](bool (*follows)()) {
        ASSERT_TRUE(game.RunUntil(game.IsTalking));
        game.Seconds(0.5f);
        VirtualPlayer::Press("AgreeInDialogHeld", 1);
        ASSERT_TRUE(game.RunUntil([] { return !TestPoints::IsTalking(); }));
        for (; !follows(); game.Frames()) {
            EXPECT_FALSE(UIManager::GetMenuView<UIPanelViewBase>(UIViewType::Gameplay)->IsVisible());
            EXPECT_THAT(game.Talk().DialogueCamera->Actors(), IsEmpty());
        }
    };
    game.Take("POI_Teresa");
    game.AnswerJournal();
    skipTalk(game.IsPacking);
    game.Pack();
    game.Take("Contractor_Ada");
    skipTalk([] { return TestPoints::Panel().IsOpen(); });
}

// Each interruption comes one screen later than the last, and then the point is taken from its start.
TEST(PointChain, QuittingOrDyingOnAnyScreenLosesAndDoublesNothing) {
    const std::function<void(TestPoints&)> interruptions[] = {
        &TestPoints::QuitAndContinue, [](TestPoints& game) {
            CommonObjectReferences::ActiveInstance()->StartKillProcedure(KillReason::Fall);
            game.AnswerPopup();
            EXPECT_TRUE(game.RunUntil([] { return !CommonObjectReferences::IsKillPending(); }));
            game.AwaitDriving();
        }};
    for (const auto& interrupt : interruptions) {
        TestPoints game;
        // Screen 1 is the offer, 2 comes after accepting it and 3 is the packing. The same game
        // goes on through all three, so anything an earlier interruption left behind shows up in
        // the next round.
        for (int screens = 1; screens <= 3; ++screens) {
            SCOPED_TRACE(screens);
            game.Take("POI_Teresa");
            game.AwaitOpen();
            if (screens > 1)
                game.AnswerJournal();
            if (screens > 2) {
                game.SkipTalk();
                EXPECT_TRUE(game.RunUntil(game.IsPacking));
            }
            interrupt(game);
            EXPECT_EQ(game.ActiveMissionId(), "");
            EXPECT_THAT(game.Load(), IsEmpty());
        }
        // From here the job is under way, so an interruption during the delivery talk must keep
        // both packages.
        StoryWalker::Take("POI_Teresa");
        game.Take("Contractor_Ada");
        EXPECT_TRUE(game.RunUntil(game.IsTalking));
        interrupt(game);
        EXPECT_THAT(game.Load(), ElementsAre("PKG_Crate", "PKG_Eggs"));

        game.Take("Contractor_Ada");
        game.SkipTalk();
        EXPECT_TRUE(game.RunUntil([&] { return game.Panel().IsPaused(); }));
        interrupt(game);
        EXPECT_THAT(game.Load(), IsEmpty());
        // By the summary the delivery already counts: the mission stays complete and its 120 are
        // paid once, not again after the interruption.
        EXPECT_TRUE(game.Logic().GetMission("MISSION_01-001")->IsProgressionComplete());
        EXPECT_EQ(PlayerCar::ActiveSetup()->MoneyValue(), 120);
    }
}

TEST(PointChain, MissingCargoIsToldOnceAVisitAndWheneverOneAsksUnlessItIsOptional) {
    TestPoints game;
    StoryWalker::Take("POI_Teresa");
    LoseFirstPackage();
    for (int visit = 0; visit < 2; ++visit) {
        game.PutTruckAt("Contractor_Ada");
        // The first activation asks and the second stays silent, as it belongs to the same visit.
        // Pressing the key asks regardless, and going to the Church ends the visit, so the second
        // round starts with a question again.
        for (const bool isAsked : {true, false}) {
            OnScenePOI::Find("Contractor_Ada")->PerformPOIAction(); // as one that activates itself does
            EXPECT_EQ(PopupManager::IsShowing(), isAsked);
            if (isAsked)
                game.AnswerPopup();
            game.AwaitDriving();
        }
        game.Press("UIInteractions", 0.2f);
        game.AnswerPopup();
        game.PutTruckAt("Church");
    }
    // This lets the delivery go ahead with a package missing. The basic goal is then met, but not
    // the one for the medal.
    Console::Run("AllowNoCargo");
    game.Take("Contractor_Ada");
    game.SkipTalk();
    game.AwaitOpen();
    EXPECT_THAT(game.Load(), IsEmpty()) << "the lost one is handed over too";
    const MissionKeeper& mission = *game.Logic().GetMission("MISSION_01-001");
    EXPECT_EQ(mission.Log().PackagesQuality(), "50AA");
    EXPECT_TRUE(mission.BasicGoalIsMet());
    EXPECT_FALSE(mission.MedalGoalIsMet() || mission.Log().PerfectPacking()) << "it never came along";
}

TEST(PointChain, WhoeverOnlyLooksAtTheLoadSaysThatItIsMissing) {
    TestPoints game;
    game.Reveal("MISSION_01-003");
    StoryWalker::Take("Contractor_Ada");
    LoseFirstPackage();
    game.Take("Lore_charcoal_burner");
    game.AnswerPopup();
    game.AwaitDriving();
    EXPECT_FALSE(game.Logic().ActiveMission()->IsStepComplete(1));
}

TEST(PointChain, WhatIsLeftBehindLiesOutOfTheTrucksReach) {
    TestPoints game;
    game.PutTruckAt("Windmill");
    Console::Run("TestLoad 2 PKG_Plank");
    game.Seconds(0.5f);
    DroppedPackagesController::SpawnAbandonedPackagesAtCar(GeneralCargoController::GetPackagesOnTruck(),
                                                           OnScenePOI::Find("Windmill")->DroppedCargoZone());
    game.Seconds(0.2f);
    const auto& left = DroppedPackagesController::GetCargo();
    ASSERT_EQ(left.size(), 2);
    EXPECT_FALSE(left[0]->IsPickable() || left[1]->IsPickable()) << "its prompt would hide the stop's";
}

TEST(PointChain, ARestartClearsWhatWasLostAndGoesStraightToTheTalk) {
    TestPoints game;
    StoryWalker::Take("POI_Teresa");
    LoseFirstPackage();
    // Both packages are gone now, so the full load at the end can only come from the restart.
    LoseFirstPackage();
    game.Logic().RestartActiveMission();
    game.Seconds(2);
    // No stop is taken and no journal answered: the restart itself leads to the talk.
    game.SkipTalk();
    game.Pack();
    game.AwaitDriving();
    EXPECT_THAT(game.Load(), ElementsAre("PKG_Crate", "PKG_Eggs"));
}

TEST(PointChain, ARestartsTalkWaitsForAJournalThatWasQuicker) {
    TestPoints game;
    game.TakeJob("POI_Teresa");
    const Ref<PlayerCar> oldTruck = PlayerCar::ActiveInstance();
    game.Logic().RestartActiveMission();
    // oldTruck tests false once its object is gone, which shows that the restart has replaced the
    // truck. The journal is then opened in the short time before the talk begins.
    ASSERT_TRUE(game.RunUntil([&] { return !oldTruck && InputController::IsDrivingInputActive(); }));
    game.Panel().OnPausePerformed();
    game.AwaitOpen();
    game.Seconds(0.5f);
    EXPECT_FALSE(game.IsTalking());

    game.Press("MenuInput/BackToGame");
    game.SkipTalk();
    game.Pack();
    game.AwaitDriving();
}

TEST(PointChain, AReplayPaysAgainAndReturnsToWhereItWasAskedFor) {
    TestPoints game;
    StoryWalker::Take("POI_Teresa");
    game.Take("Contractor_Ada");
    game.SkipTalk();
    game.AnswerJournal();
    game.AwaitDriving();
    game.PutTruckAt("Checkpoint_Village");

    // The replay is asked for at Checkpoint_Village, and the truck must be back there, near z 243,
    // after the summary. Its pay comes on top of the first: 120 and 120 make 240.
    game.Logic().ReplayCompletedMission(game.Mission("MISSION_01-001"));
    game.Seconds(2);
    game.SkipTalk();
    game.Pack();
    game.AwaitDriving();
    game.Take("Contractor_Ada");
    game.SkipTalk();
    game.AnswerJournal();
    game.Seconds(2);
    game.AwaitDriving();
    EXPECT_NEAR(game.TruckPosition().z, 243, 1);
    EXPECT_EQ(PlayerCar::ActiveSetup()->MoneyValue(), 240);
}

TEST(PointChain, AReplayFromTheSummaryWaitsForTheNews) {
    TestPoints game;
    game.Reveal("MISSION_01-002");
    StoryWalker::Take("Contractor_Moss");
    StoryWalker::Take("Ford");
    game.Take("Garage_Amber");
    game.SkipTalk();
    game.AnswerJournal("MenuInput/SpecialAction");
    EXPECT_TRUE(game.RunUntil(PopupManager::IsShowing));
    // The news must stay up although a replay has already been asked for; without this wait, a
    // replay that replaces it a little later would go unnoticed.
    game.Seconds(3);
    EXPECT_EQ(game.TextOf("Default/Content/Plate/Message"), "Now in the garage - Soft Springs!");
    game.AnswerPopup();
    game.SkipTalk();
    game.Pack();
    game.AwaitDriving();
    EXPECT_EQ(game.ActiveMissionId(), "MISSION_01-002");
    EXPECT_NEAR(game.TruckPosition().z, OnScenePOI::Find("Contractor_Moss")->GetObject().Position().z, 5);
}

TEST(PointChain, AReplayNeitherStartsNorEndsWhenPackingIsGivenUp) {
    TestPoints game;
    StoryWalker::Take("POI_Teresa");
    StoryWalker::Take("Contractor_Ada");
    game.PutTruckAt("Checkpoint_Village");
    game.Logic().ReplayCompletedMission(game.Mission("MISSION_01-001"));
    game.Seconds(2);
    game.SkipTalk();
    game.CancelPacking();
    game.AwaitDriving();
    EXPECT_EQ(game.ActiveMissionId(), "MISSION_01-001");
    // The replay is active but still at step 0, so POI_Teresa goes on offering its start, and the
    // clock stays at 0 while the truck can be driven.
    EXPECT_THAT(StoryWalker::Offers(), testing::HasSubstr("POI_Teresa: MISSION_01-001/0"));
    game.Seconds(1);
    EXPECT_EQ(game.Logic().ActiveMission()->Log().ElapsedMissionTime(), 0);

    game.Open(UIJournalViewType::Missions);
    EXPECT_EQ(game.TextOf("MissionsPage/Sheet/Figures/Volume"), "Volume 3");
    EXPECT_FALSE(game.IsShown("MissionsPage/Sheet/Slots/Slot1/Filled/Fate/Delivered"));
    game.Press("MenuInput/BackToGame");
    game.AwaitDriving();
    game.Take("POI_Teresa");
    game.AwaitOpen();
    EXPECT_EQ(game.TextOf("OfferPage/Sheet/Figures/Volume"), "Volume 3");
    game.AnswerJournal();
    game.SkipTalk();
    game.CancelPacking();
    game.AwaitDriving();
    // Aborting returns the truck to where the replay was asked for, even after its packing was
    // given up twice.
    game.Logic().AbortActiveMissionAndReturn();
    game.Seconds(2);
    EXPECT_NEAR(game.TruckPosition().z, 243, 1);
}

TEST(PointChain, AJobThatIsRepeatedAtItsStopIsAReplay) {
    TestPoints game;
    game.Mission("SIDE_01-001")->AlwaysRepeatable = true; // as none is that ships
    game.Reveal("MISSION_01-003");
    for (const char* point : {"Windmill", "Church", "Windmill"})
        StoryWalker::Take(point);
    game.PutTruckAt("Checkpoint_Village");

    game.Take("Windmill");
    game.AnswerJournal();
    game.SkipTalk();
    game.AwaitDriving();
    EXPECT_EQ(game.ActiveMissionId(), "SIDE_01-001");
    // The mask belongs to the replay: it is up once the job is taken again at its stop and must be
    // gone after the summary.
    EXPECT_TRUE(game.Logic().IsProgressionMaskActive());
    game.Seconds(0.1f);
    EXPECT_EQ(GameProgressController::CurrentSaveJson(), "AmberValley#Checkpoint_Mill") << "its flag saves anew";
    StoryWalker::Take("Church");
    game.Take("Windmill");
    game.SkipTalk();
    game.AnswerJournal();
    game.Seconds(2);
    game.AwaitDriving();
    EXPECT_NEAR(game.TruckPosition().z, 103, 2) << "at the flag beside the stop";
    EXPECT_FALSE(game.Logic().IsProgressionMaskActive());
}

TEST(PointChain, TheLastJobAsksTwiceAndNeitherNoStartsIt) {
    TestPoints game;
    game.Reveal("MISSION_04-021");
    for (const int yeses : {0, 1, 2}) {
        game.Take("POI_Teresa");
        game.AnswerJournal();
        // With 0 yeses the first question gets the no, with 1 the second does, and with 2 no
        // question is left and the talk begins. After a no the chain must be free, or the next
        // round would find it still running.
        for (int question = 0; question < yeses; ++question)
            game.AnswerPopup("PopupInput/ChooseNorth");
        if (yeses == 2)
            break;
        game.AnswerPopup("PopupInput/ChooseEast");
        game.AwaitDriving();
        EXPECT_FALSE(game.Chain("POI_Teresa").IsChainActive());
    }
    EXPECT_TRUE(game.RunUntil(game.IsTalking));
}

TEST(PointChain, TheFordPassesItselfAndThePayComesBeforeTheNews) {
    TestPoints game;
    game.Reveal("MISSION_01-002");
    StoryWalker::Take("Contractor_Moss");
    game.PutTruckAt("Ford");
    game.AwaitDriving();
    // Nothing was pressed here: standing in the ford is enough to complete step 1.
    EXPECT_TRUE(game.Logic().ActiveMission()->IsStepComplete(1) && PopupManager::IsShowing());

    std::vector<std::string> announced;
    // The event outlives the test and the subscriber refers to a local vector, hence the Clear at
    // the end.
    GeneralMediator::CarPartUnlocked.Subscribe([&](const std::string& part) { announced.push_back(part); });
    game.Take("Garage_Amber");
    game.SkipTalk();
    game.Seconds(1);
    EXPECT_THAT(announced, IsEmpty());
    game.AnswerJournal();
    game.AnswerPopup();
    EXPECT_THAT(announced, ElementsAre("SUS_Soft"));
    game.AwaitDriving();
    EXPECT_EQ(PlayerCar::ActiveSetup()->MoneyValue(), 120);
    EXPECT_FALSE(game.Chain("Garage_Amber").IsChainActive());
    GeneralMediator::CarPartUnlocked.Clear();
}

TEST(PointChain, ALostGarageFreesThePointAndDropsItsSnapshot) {
    TestPoints game;
    game.Reveal("MISSION_02-002");
    StoryWalker::Take("Windmill");
    StoryWalker::Take("Church");
    POIStateHandler& chain = game.Chain("Contractor_Moss");
    EXPECT_TRUE(chain.OnPlayerTriesToExecute(true, false, false));
    game.SkipTalk();
    EXPECT_TRUE(game.RunUntil([] { return InputController::ActiveInput() == InputType::Garage; }));
    game.Seconds(1);
    // Without its subscribers the closing garage can no longer wake the chain that waits for it,
    // so the loss has to be noticed and recovered from in another way.
    GarageManager::Instance()->GarageClosed.Clear();
    game.Press("GarageInput/BackToGame");
    game.AwaitDriving();
    EXPECT_EQ(game.log.Take("Garage session lost without GarageClosed, recovering POI Contractor_Moss"), 1);

    chain.OnPlayerTriesToExecute(false, false, false);
    game.AnswerJournal("MenuInput/BackToGame");
    game.AwaitDriving();
    EXPECT_FALSE(chain.IsChainActive());
    // Cancelling a packing puts back the load that was set aside before it, so a snapshot left by
    // the lost chain would show up here.
    Console::Run("TestPacking 1 PKG_Eggs");
    game.CancelPacking();
    game.AwaitDriving();
    EXPECT_THAT(game.Load(), IsEmpty()) << "the pots of the lost chain don't come back";
}

TEST(PointChain, AStepMayWaitForAWhileWithoutAWindow) {
    // Static, so that the coroutine can use it without capturing anything it might outlive.
    static bool s_HasWaited;
    const auto wait = []() -> Routine {
        co_await UnscaledSeconds{2};
        s_HasWaited = true;
    };
    TestPoints game;
    game.AwaitDriving();
    game.Chain("Contractor_Ada").StartChain(wait());
    game.Seconds(1);
    // One of the two seconds has passed: the chain must hold the controls although no window is
    // open.
    EXPECT_FALSE(game.IsDriving() || s_HasWaited);
    game.AwaitDriving();
    EXPECT_TRUE(s_HasWaited);
}

TEST(PointChain, AJobThatCantBePostponedShutsOthersAndAChaseIsWanted) {
    TestPoints game;
    const auto duck = std::make_shared<MissionStepPOI>(game.Mission("SIDE_01-001"), 0, 0, 0);
    StoryWalker::Take("POI_Teresa");
    // The same side job is asked about twice: it is blocked while the job from POI_Teresa runs and
    // allowed while the one from Contractor_Ada does.
    EXPECT_TRUE(MissionContext(duck).ActiveMissionBlocksStartingAnother());
    game.Reveal("MISSION_01-004");
    StoryWalker::Take("Contractor_Ada");
    EXPECT_FALSE(MissionContext(duck).ActiveMissionBlocksStartingAnother());
    EXPECT_FALSE(game.IsShown("Places/Ada/Figure")) << "she is on the truck";
    game.Take("Watchtower");
    EXPECT_TRUE(PopupManager::IsShowing());
    EXPECT_FALSE(game.Chain("Watchtower").IsChainActive());
}

TEST(PointChain, QuillStopsWhoeverCrossesTheFordButLoreIsOnlyHeard) {
    TestPoints game;
    game.Reveal("MISSION_01-003");
    StoryWalker::Take("Contractor_Ada");
    EXPECT_TRUE(game.IsShown("Places/Ford/Road/Quill"));
    game.PutTruckAt("Ford");
    game.SkipTalk();
    game.AwaitDriving();
    EXPECT_FALSE(game.IsShown("Places/Ford/Road/Quill"));
    // Stopping at the ford moves the save point there. The lore talk further down is marked as
    // shown but must leave this save point alone.
    EXPECT_EQ(GameProgressController::CurrentSaveJson(), "AmberValley#Ford");

    game.Reveal("MISSION_02-003");
    game.Take("Contractor_Moss");
    game.SkipTalk();
    game.AwaitDriving();
    EXPECT_TRUE(game.Logic().GetLoreDialog("LORE_Moss")->WasShown());
    EXPECT_EQ(GameProgressController::CurrentSaveJson(), "AmberValley#Ford");
}

TEST(PointChain, QuillsPageIsHandedOverAndAnExchangeOfNothingSavesNothing) {
    TestPoints game;
    game.Reveal("MISSION_02-004");
    for (const char* point : {"Watchtower", "Checkpoint_Gate_Amber"})
        StoryWalker::Take(point);
    // The save is written directly and the next start is told to open the scene it names, so the
    // story goes on in ColdWater without a trip there.
    GameProgressController::SaveGame("ColdWater", "Lighthouse");
    game.options.firstScene = "ColdWater";
    game.QuitAndContinue();
    for (const char* point : {"Lore_lake_keeper", "Contractor_Bo"})
        StoryWalker::Take(point);

    game.Take("Jetty");
    game.SkipTalk();
    game.AnswerPopup();
    game.AwaitDriving();
    EXPECT_TRUE(game.Logic().GetCollectible("PAGE_5")->IsFound());
    game.Take("Exchange");
    game.AnswerPopup("PopupInput/ChooseEast");
    game.AwaitDriving();
    EXPECT_FALSE(game.Chain("Exchange").IsChainActive());
    EXPECT_EQ(GameProgressController::CurrentSaveJson(), "ColdWater#Jetty");
}

TEST(PointChain, ACheckpointSavesOnceAtAnySpeedAndHoistsItsFlagOnlyForThat) {
    TestPoints game;
    // Saving fails as long as this object exists. The first round runs with it and its reset ends
    // it; the second reset finds the optional empty and does nothing.
    std::optional<FullDisk> full(std::in_place);
    for (const bool isDiskFull : {true, false}) {
        Console::Run("Place Road 200");
        Console::Run("follow Road 70");
        EXPECT_TRUE(game.RunUntil([&] { return game.TruckPosition().z > 265; }));
        // Take counts matching lines, so the bool stands for exactly 1 or 0 of them. In the first
        // round the save message must be missing, the failure logged once and the flag not raised.
        EXPECT_EQ(game.log.Take("Save Point updated. [Scene_Name#POI = AmberValley#Checkpoint_Village]"), !isDiskFull);
        EXPECT_EQ(game.log.Take("is not saved"), isDiskFull);
        EXPECT_EQ(World::FindObject("Places/Checkpoint_Village")->Get<Animator>()->CurrentState() == "High",
                  !isDiskFull);
        full.reset();
    }
}

TEST(PointChain, ARunsTimeCountsWheneverThePlayerIsAtTheWheel) {
    TestPoints game;
    StoryWalker::Take("POI_Teresa");
    const MissionLog& log = game.Logic().ActiveMission()->Log();
    game.Seconds(2);
    EXPECT_NEAR(log.ElapsedMissionTime(), 2, 0.1f);
    game.Take("Contractor_Ada");
    ASSERT_TRUE(game.RunUntil(game.IsTalking));
    const float arrived = log.ElapsedMissionTime();
    game.Seconds(2);
    EXPECT_EQ(log.ElapsedMissionTime(), arrived);
}

TEST(PointChain, TheScrapMachineRefusesAnEmptyBedAndChewsByWhatItGets) {
    TestPoints game;
    game.Reveal("SIDE_01-003");
    Animator& machine = *World::FindFirst<ScrapMachineController>()->Get<Animator>();
    game.PutTruckAt("Scrapyard_Amber");
    // The refusal gives way to Idle within a second, so the machine is ready when a load appears
    // on the truck without a new arrival.
    EXPECT_EQ(machine.CurrentState(), "Refusing");
    game.Seconds(1);
    EXPECT_EQ(machine.CurrentState(), "Idle");

    Console::Run("TestLoad 2 Scrap_1x1x1 1 PKG_Coal");
    // The pieces from the console are marked as scrap before another frame runs. The machine then
    // takes both, worth 6 together, and leaves the coal.
    for (const auto& package : GeneralCargoController::GetPackagesOnTruck())
        if (package->PackageId == "Scrap_1x1x1")
            package->PackageSource = PackageData::ScrapSource;
    game.Seconds(0.2f);
    EXPECT_EQ(PlayerCar::ActiveSetup()->ScrapValue(), 6);
    EXPECT_THAT(game.Load(), ElementsAre("PKG_Coal"));
    EXPECT_EQ(machine.CurrentState(), "ChewingTwice");
}

TEST(Points, EachHasItsDropZoneOnDryGroundAndQuillHisSpot) {
    for (const char* valley : {"AmberValley", "ColdWater"}) {
        TestGame game(valley);
        game.Frames(2);
        for (const POI& config : Assets::Load<SceneConfig>(valley)->POIs) {
            const Ref<OnScenePOI> point = OnScenePOI::Find(config.Id);
            ASSERT_TRUE(point) << config.Id;
            const Vec3 zone = point->DroppedCargoZone()->Position();
            // The ray starts k_Up above the zone, so that a zone slightly below the surface still
            // finds its ground, and it looks at the Ground layer alone.
            const auto ground = PhysicsQuery::Ray(zone + k_Up, -k_Up, 2.5f, {LayerMask::Of(Layer::Ground)});
            ASSERT_TRUE(ground) << config.Id << " " << ToText(zone);
            EXPECT_GT(ground->point.y, 0.3f) << config.Id;
        }
        // Find gives nothing for a stop that isn't in this valley, and such steps are skipped; the
        // outer loop reaches those of the other valley in its own round.
        for (const Ref<MissionConfig> mission : ContentManager::GetAllMissions())
            for (const MissionStep& step : mission->Steps)
                if (const Ref<OnScenePOI> point = OnScenePOI::Find(step.POI); point && step.ZiderIsWaiting)
                    EXPECT_TRUE(point->GetObject().FindChild("Quill")) << step.POI;
    }
}

// The starting truck, from a standstill 20 m before each.
TEST(Points, EveryStopIsReachedFromBothSidesAndHoldsTheTruck) {
    for (const char* valley : {"AmberValley", "ColdWater"}) {
        TestGame game(valley);
        game.Frames(2);
        for (const Ref<OnScenePOI> point : World::FindAll<OnScenePOI>()) {
            if (!point->GetObject().FindChild("Bay"))
                continue;
            const Vec3 bay = point->GetObject().Position();
            // The truck comes from both directions: for a bay at z 100 it is placed at 80 and,
            // with "back", at 120.
            for (const int from : {-20, 20}) {
                Console::Run(Format("Place Road {} {}", bay.z + from, from > 0 ? "back" : ""));
                Console::Run("stopat " + point->ID() + " 40");
                EXPECT_TRUE(game.RunUntil([]() -> bool { return ErrandDriver::HasArrived; }, 30))
                    << point->ID() << from;
                // Arrival only means that the driver is done; the truck gets time to come to rest
                // before its distance is measured.
                game.Seconds(1.5f);
                EXPECT_LT(Distance(TestPoints::TruckPosition(), bay), 3) << point->ID() << from;
                EXPECT_TRUE(point->IsTruckInside()) << point->ID() << from;
            }
        }
    }
}

} // namespace
} // namespace test
