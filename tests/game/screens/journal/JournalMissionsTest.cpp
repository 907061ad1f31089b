// Offers, summaries and the list of missions, with their cargo.
#include "engine/animation/Animator.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/localisation/LocalText.h"
#include "game/localisation/TranslationManager.h"
#include "game/progression/contractors/ContractorsDatabase.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "tests/support/TestAudio.h"
#include "tests/support/TestDrive.h"
#include "tests/support/TestJournal.h"

namespace test {
namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;

// Each test runs on its own new instance, so answers starts empty every time. TestJournal is a
// base class as well, which lets the tests call Press, Seconds and TextOf as if they were their
// own.
class JournalMissions : public testing::Test, public TestJournal {
protected:
    // Reveals the mission first, then opens its offer with a callback that adds to answers. A test
    // that makes several offers therefore finds their answers in order: true for a job that was
    // taken, false for one that was put off.
    void Offer(const std::string& missionId) {
        Logic().ForceRevealMission(Mission(missionId));
        Panel().ShowCommission(Mission(missionId), [this](bool isTaken) { answers.push_back(isTaken); });
        AwaitOpen();
        Seconds(0.9f);
    }
    // The eggs arrive cracked, which costs the medal.
    void DeliverEggs() {
        // The order matters: the first stop loads the packages, the damage needs packages to act
        // on, and the last stop hands them over. Damage after that would come too late for the
        // summary.
        StoryWalker::Take("POI_Teresa");
        StoryWalker::DamageCargo(60);
        Frames(2);
        StoryWalker::Take("Contractor_Ada");
    }
    // What each slot of a page's sheet shows, such as "Health Fragile".
    static std::vector<std::string> Marks(const std::string& page) {
        // Gives one string for each slot that isn't marked empty, so the length of the result is
        // also the number of packages shown. A filled slot without marks still counts, as an empty
        // string.
        std::vector<std::string> slots;
        for (const Ref<Object> slot : World::FindObject(page + "/Sheet/Slots")->Children()) {
            std::vector<std::string> marks;
            // The marks come out in this order, whatever their order in the scene. An object's own
            // name is used and not its path: a slot with Health, Pale and Fate/Dropped active
            // reads "Health Pale Dropped". Every slot needs all five children, even an empty one,
            // as they are looked up before the slot is known to be filled.
            for (const char* mark : {"Health", "Pale", "Fate/Later", "Fate/Delivered", "Fate/Dropped"})
                if (const Ref<Object> object = slot->FindChild("Filled")->FindChild(mark); object->IsActive())
                    marks.push_back(object->Name());
            if (!slot->FindChild("Empty")->IsActive())
                slots.push_back(Join(marks, " "));
        }
        return slots;
    }
    // The fill of one slot's health bar, where 1 is a full bar.
    static float Health(const std::string& slot) {
        return World::FindObject(slot + "/Filled/Health/Fill")->Get<Image>()->fillAmount;
    }

    std::vector<bool> answers;
};

TEST_F(JournalMissions, AnOfferIsAnsweredOnceAndOnlyAfterTheJournalHasClosed) {
    Offer("MISSION_01-002");
    EXPECT_THAT(TextOf("Take/Face/Label"), EndsWith("Take it and pack"));
    // Neither paging nor the key that closes the map leads out of an offer.
    Press("MenuInput/NextCategory");
    Press("MenuInput/CloseMap");
    EXPECT_EQ(Panel().CurrentViewType(), UIJournalViewType::Commission);
    // So little time passes that the journal is still closing when Accept comes. That press must
    // not turn the refusal into a yes, and no answer may have been given yet.
    Press("MenuInput/BackToGame", 0.12f);
    Press("MenuInput/Accept", 0.05f);
    EXPECT_TRUE(answers.empty());
    AwaitDriving();

    Offer("MISSION_01-002");
    Press("MenuInput/Accept");
    AwaitDriving();
    // The first offer gave one false, from going back, and the second one true. Had the late
    // Accept counted, there would be a third entry or a true in front.
    EXPECT_THAT(answers, ElementsAre(false, true));
}

TEST_F(JournalMissions, AnOfferListsNoOtherJob) {
    // A second job is revealed so that there is something the offer could wrongly list.
    Logic().ForceRevealMission(Mission("SIDE_01-001"));
    Offer("MISSION_01-002");
    Console::Run("expect UIJournal_CommissionView.RowCount == 1"); // or its error fails the test
}

TEST_F(JournalMissions, AnOfferTellsOnceThatTheRunningJobWouldBeGivenUp) {
    // A bubble that was shown before would not come again, so the record is cleared first.
    TutorialManager::ResetShownTutorials();
    // Makes an offer, notes the bubble on it and puts the offer off. Accept is pressed only when
    // there is a bubble to dismiss; without one it would go to the offer itself.
    const auto bubbleOnOffer = [&] {
        Offer("MISSION_02-002");
        const std::string bubble = TutorialManager::CurrentTextId();
        if (!bubble.empty())
            Press("MenuInput/Accept");
        Press("MenuInput/BackToGame");
        AwaitDriving();
        return bubble;
    };
    EXPECT_EQ(bubbleOnOffer(), "");
    // From here a job is running, which is what calls for the bubble. The third offer meets the
    // same running job but stays without one, because the bubble has been shown.
    Logic().StartMission(Mission("MISSION_02-001"));
    EXPECT_EQ(bubbleOnOffer(), "TUT_20_SECOND_JOB");
    EXPECT_EQ(bubbleOnOffer(), "");
    // Three refusals also prove that the Accept which dismissed the bubble did not take the job.
    EXPECT_THAT(answers, ElementsAre(false, false, false));
}

TEST_F(JournalMissions, AnOfferThatBindsCannotBePutOff) {
    Offer("MISSION_01-001");
    // With no button for later, going back is no way out either, and the journal stays open.
    EXPECT_FALSE(IsShown("Buttons/Later"));
    Press("MenuInput/BackToGame");
    EXPECT_TRUE(Panel().IsOpen());
}

TEST_F(JournalMissions, AnOfferAsksBeforeItIsTakenWithoutTheRecommendedSkill) {
    Offer("MISSION_02-001");
    Press("MenuInput/Accept");
    // The presses below are meant for this popup, so the test stops here if it is missing.
    ASSERT_TRUE(PopupManager::IsShowing());
    // East refuses and leads back to the offer without an answer; North, further down, confirms.
    // That is why answers holds a single true at the end.
    Press("PopupInput/ChooseEast");
    EXPECT_TRUE(Panel().IsOpen());
    Press("MenuInput/Accept");
    Press("PopupInput/ChooseNorth");
    AwaitDriving();
    EXPECT_THAT(answers, ElementsAre(true));
}

TEST_F(JournalMissions, TheAdviceFollowsTheLanguageWithTheSkillThatItNames) {
    Offer("MISSION_02-001");
    Press("MenuInput/Accept");
    EXPECT_EQ(TextOf("Default/Content/Plate/Message"), "Recommended for this job - Sticky Bed.");
    // The language changes while the popup is open, so its text has to be renewed in place,
    // including the skill's name that was put into it.
    TranslationManager::Instance()->SetLanguage(Language::Arabic);
    Seconds(0.1f);
    // The expected name is looked up after the change, so it is the Arabic one.
    EXPECT_THAT(TextOf("Default/Content/Plate/Message"), testing::HasSubstr(LocalText::Of("PART_SKL_STICKY").text));
}

TEST_F(JournalMissions, ASummaryPaysAtOnceCountsUpStampsAndMayLeadIntoTheNextOffer) {
    DeliverEggs();
    // Read before the summary opens, because the pay is booked within that call and not when the
    // coins have been counted.
    const int coins = PlayerCar::ActiveSetup()->MoneyValue();
    // The first callback runs when the summary is left, here to open the next offer. The second,
    // empty here, belongs to the special action that sends the truck back.
    Panel().ShowMissionDetails(
        Mission("MISSION_01-001"),
        [this] { Panel().ShowCommission(Mission("MISSION_01-002"), [this](bool it) { answers.push_back(it); }); }, {});
    EXPECT_EQ(PlayerCar::ActiveSetup()->MoneyValue(), coins + 120);
    AwaitOpen();
    // The wallet still shows the old sum although the money is already there. It catches up over
    // the next two seconds.
    EXPECT_EQ(TextOf("Journal/Frame/Wallet/Coins/Amount"), std::to_string(coins));
    Seconds(2);
    EXPECT_EQ(TextOf("Journal/Frame/Wallet/Coins/Amount"), std::to_string(coins + 120));
    EXPECT_EQ(World::FindObject("SummaryPage/Sheet/Basic/Stamp")->Get<Animator>()->CurrentState(), "Succes");
    EXPECT_FALSE(IsShown("SummaryPage/Sheet/Medal/Stamp/StampStatus-Mask"));
    EXPECT_THAT(Marks("SummaryPage"), ElementsAre("Health Delivered", "Health Delivered"));
    EXPECT_EQ(TextOf("SummaryPage/Sheet/Figures/Damage"), "Damage 20/50%");

    // With another mission selected, Accept does not leave the summary. Going back does, and only
    // then is the callback called.
    Press("MenuInput/SelectSouth");
    Press("MenuInput/Accept");
    EXPECT_EQ(Panel().CurrentViewType(), UIJournalViewType::MissionSummary) << "another mission is selected";
    Press("MenuInput/BackToGame", 2);
    // Time stays frozen on the way from the summary to the offer, so the player isn't left driving
    // in between.
    EXPECT_TRUE(Panel().IsOpen() && Core::TimeFreeze::IsFrozen());
    EXPECT_EQ(TextOf("OfferPage/Sheet/Title"), "Roadworthy");
    Press("MenuInput/BackToGame");
    AwaitDriving();
    EXPECT_THAT(answers, ElementsAre(false));
}

TEST_F(JournalMissions, AStampJoltsTheSheetAndThePayFliesIntoTheWallet) {
    DeliverEggs();
    Panel().ShowMissionDetails(Mission("MISSION_01-001"), {}, {});
    AwaitOpen();
    const auto place = [](const char* path) {
        return World::FindObject(path)->Get<Rectangle>()->CanvasRect().Center();
    };
    // Taken once the journal is open and before the stamp falls, as the jolt is measured from
    // here.
    const float rest = place("SummaryPage/Sheet").y;
    float lowest = rest;
    std::vector<Vec2> flight;
    // Goes frame by frame, since the lowest point of the jolt and the ends of the flight could be
    // missed in longer steps.
    for (int frame = 0; frame < 120; ++frame) {
        Frames(1);
        lowest = std::min(lowest, place("SummaryPage/Sheet").y);
        if (IsShown("FlyingCoins/Coin7"))
            flight.push_back(place("FlyingCoins/Coin7"));
    }
    // The sheet dips by about 4 and then returns to exactly where it was.
    EXPECT_NEAR(lowest, rest - 4, 1);
    EXPECT_EQ(place("SummaryPage/Sheet").y, rest);
    // The coin must have been seen and be hidden again. The test stops if not, as front and back
    // need at least one entry.
    ASSERT_FALSE(flight.empty() || IsShown("FlyingCoins/Coin7"));
    EXPECT_LT(Distance(flight.front(), place("SummaryPage/Sheet/Reward/Coin")), 10);
    EXPECT_LT(Distance(flight.back(), place("Frame/Wallet/Coins/Icon")), 22) << "on the icon, which swells";
}

TEST_F(JournalMissions, OnlyAFreshMissIsHeard) {
    DeliverEggs();
    Panel().ShowMissionDetails(Mission("MISSION_01-001"), {}, {});
    // Returns as soon as the clip plays, or false when two seconds pass without it.
    const auto hearsMiss = [this] {
        const auto isHeard = [] { return std::ranges::count(TestAudio::PlayingClips(), "Sound/UIMissionStamp") > 0; };
        return RunUntil(isHeard, 2);
    };
    EXPECT_TRUE(hearsMiss());
    // Gives the first stamp's sound time to end; if it were still playing, the check below would
    // take it for a new one.
    Seconds(1.5f);
    Press("MenuInput/SelectSouth", 0);
    EXPECT_FALSE(hearsMiss()) << "of a job that was never driven";
}

TEST_F(JournalMissions, AFingerCanLeaveASummaryFromAnotherJobsSheet) {
    DeliverEggs();
    Panel().ShowMissionDetails(Mission("MISSION_01-001"), [this] { answers.push_back(true); }, {});
    AwaitOpen();
    Seconds(1);
    // The button is hidden on the sheet of the job just finished and appears once another job is
    // selected.
    EXPECT_FALSE(IsShown("SummaryPage/Leave"));
    Press("MenuInput/SelectSouth");
    Console::Run("tap SummaryPage/Leave");
    AwaitDriving();
    EXPECT_THAT(answers, ElementsAre(true));
}

TEST_F(JournalMissions, ASummaryCanSendTheTruckBackToTheStart) {
    DeliverEggs();
    // The callback is passed as the last argument and the one for leaving stays empty, so the
    // answer can only come from the special action.
    Panel().ShowMissionDetails(Mission("MISSION_01-001"), {}, [this] { answers.push_back(true); });
    AwaitOpen();
    Seconds(1);
    Press("MenuInput/SpecialAction", 0.1f);
    EXPECT_TRUE(RunUntil([]() -> bool { return QuorinSceneManager::IsLeavingScene; }));
    EXPECT_THAT(answers, ElementsAre(true));
}

TEST_F(JournalMissions, TheRunningMissionShowsWhereEachPackageIs) {
    StoryWalker::Take("POI_Teresa");
    // Of the packages on the truck the last is dropped, and the other stays loaded.
    GeneralCargoController::DropPackage(*GeneralCargoController::GetPackagesOnTruck().back(), Vec3(0), Quat());
    Open(UIJournalViewType::Missions);
    // The order is left open because the test doesn't fix which slot the dropped package has.
    EXPECT_THAT(Marks("MissionsPage"), testing::UnorderedElementsAre("Health", "Health Pale Dropped"));
    EXPECT_FALSE(IsShown("MissionsPage/Replay"));

    Press("MenuInput/SelectNorth");
    const auto& slots = World::FindObject("MissionsPage/Load/Slots")->Children();
    EXPECT_EQ(std::ranges::count_if(slots, &Object::IsActive), 11);
}

TEST_F(JournalMissions, AMissionThatWasGivenUpIsOfferedWithNewPackages) {
    StoryWalker::Take("POI_Teresa");
    StoryWalker::DamageCargo(60);
    // Writes the damage into the mission's log before the job is given up. Without it there might
    // be no old damage for the new offer to forget.
    Logic().ActiveMission()->Log().UpdatePackagesQuality(*Mission("MISSION_01-001"));
    Logic().AbortActiveMissionAndReturn();
    Offer("MISSION_01-001");
    // Two full bars of 1 each; a package that kept its damage would bring the sum below 2.
    EXPECT_EQ(Health("OfferPage/Sheet/Slots/Slot1") + Health("OfferPage/Sheet/Slots/Slot2"), 2);
}

TEST_F(JournalMissions, AnOfferMarksThePackagesThatComeLater) {
    Offer("MISSION_03-001");
    // A package that comes later has no health mark, only the pale look and its fate.
    EXPECT_THAT(Marks("OfferPage"), ElementsAre("Pale Later"));
    EXPECT_THAT(TextOf("Take/Face/Label"), EndsWith("Take the job"));
}

TEST_F(JournalMissions, EveryMissionFitsItsSheetAndHasFaces) {
    // No page is opened in this test, so the slots are reached through the panel's own object.
    const Ref<Object> slots = Panel().GetObject().FindChild("Frame/Extended/OfferPage/Sheet/Slots");
    for (const Ref<MissionConfig> mission : ContentManager::GetAllMissions()) {
        SCOPED_TRACE(mission->MissionId);
        // The sheet has a fixed number of slots, and a mission with more packages would have no
        // place for the rest.
        EXPECT_LE(mission->GetAllPackagesIdFromThisMission().size(), slots->Children().size());
        EXPECT_TRUE(ContractorsDatabase::GetContractorPortrait(mission->ContractorFrom));
        for (const MissionStep& step : mission->Steps)
            EXPECT_TRUE(ContractorsDatabase::GetContractorIcon(step.GetContractorTo(mission->ContractorTo)));
    }
    EXPECT_FALSE(ContractorsDatabase::GetContractorIcon(ContractorKey::Baron));
    // The missing icon logs an error, which is expected here and taken out of the log. The count
    // of 1 shows that it was reported once.
    EXPECT_EQ(log.Take("No Icon for Contractor: Baron"), 1);
}

TEST_F(JournalMissions, ALongListKeepsTheSelectedRowInItsWindow) {
    Logic().ForceCompleteRevealChain(Mission("MISSION_04-021"));
    Open(UIJournalViewType::Missions);
    const Rect window = World::FindObject("Main/Missions/List")->Get<Rectangle>()->CanvasRect();
    // Nine steps one way and nine back, so that the list has to follow the selection in both
    // directions.
    for (const char* move : {"MenuInput/SelectNorth", "MenuInput/SelectSouth"})
        for (int step = 0; step < 9; ++step) {
            Press(move, 0.3f);
            int selected = 0;
            World::FindObject("Main/Missions/List")->VisitTree([&](Object& object) {
                // Passes over this object only; the visit goes on with the rest of the tree.
                if (object.Name() != "Selected" || !object.IsActive())
                    return;
                const Rect row = object.Parent()->Get<Rectangle>()->CanvasRect();
                EXPECT_TRUE(row.min.y >= window.min.y && row.max.y <= window.max.y + 0.1f) << object.Parent()->Name();
                ++selected;
            });
            // Without this count the test would also pass if no row were selected, as nothing
            // would be compared with the window.
            EXPECT_EQ(selected, 1);
        }
}

TEST_F(JournalMissions, AReplayAsksBeforeItGivesUpTheRunningMission) {
    DeliverEggs();
    StoryWalker::Take("Contractor_Moss");
    Open(UIJournalViewType::Missions);
    Press("MenuInput/SelectNorth");
    Press("MenuInput/SelectNorth");
    EXPECT_THAT(TextOf("MissionsPage/Sheet/Title"), HasSubstr("Eggs"));
    Press("MenuInput/SpecialAction");
    // The question alone changes nothing: the running mission is kept until North confirms.
    EXPECT_EQ(Logic().ActiveMission()->Config(), Mission("MISSION_01-002"));
    Press("PopupInput/ChooseNorth", 2);
    EXPECT_TRUE(Logic().GetMission("MISSION_01-001")->IsReplayed());
}

TEST(JournalSheets, FitInEveryLanguage) {
    // The bubbles are marked as shown before the journal opens, so that none of them gets in the
    // way of the presses and the pictures.
    std::string lines = R"(
        0    wait InputController.IsDrivingInputActive == true WITHIN 3
        +0   call TutorialManager.MarkTutorialShown TUT_07_JOURNAL
        +0   call TutorialManager.MarkTutorialShown TUT_08_MAP
        +0   call TutorialManager.MarkTutorialShown TUT_10_MEDAL
        +0   call ContentManager.ProgressionLogic.ForceCompleteRevealChain MISSION_04-021
        +1   press pad DrivingInput/Pause
        +1   press pad MenuInput/NextCategory
        +1   expect UIJournal_MissionsView.RowCount >= 20
    )";
    // Each of the 24 rounds inspects before it moves, so the first row is covered too. Every step
    // ends in a line break, which also puts the final quit on a line of its own.
    for (int row = 0; row <= 23; ++row)
        lines += "+0 inspect sheet.png\n+0 press pad MenuInput/SelectSouth\n";
    TestDrive drive;
    drive.options.firstScene = "AmberValley";
    EXPECT_EQ(drive.Play(lines + "+0 quit"), 0) << drive.errors;
}

} // namespace
} // namespace test
