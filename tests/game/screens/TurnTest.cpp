// Whose turn it is, at every frame in which two could get in each other's way.
#include "engine/input/Input.h"
#include "game/screens/dialogue/UIDialogueController.h"
#include "game/session/CommonObjectReferences.h"
#include "tests/support/TestPoints.h"

namespace test {
namespace {

// The tests put a question, a notice and a screen close together and shift the distance frame by
// frame. Turn::Now tells who has the player's input, and `answers` tells whether the question was
// really answered.
class TurnTest : public testing::Test, protected TestPoints {
protected:
    // The callback counts whichever button is chosen. It holds on to the fixture, so a question
    // has to be answered before its test ends.
    void Ask() {
        PopupManager::ShowChoice("MENU_POPUP_ENDGAME",
                                 {{"MENU_POPUP_CONTINUE", PopupButtonSlot::Y}, {PopupLabels::Back, PopupButtonSlot::B}},
                                 [this](int) { ++answers; });
    }
    // The tests with a notice begin something at each of these frames, 0 to 31, to catch the
    // moment when the notice gives way to the question.
    static constexpr int k_NoticeFrames = 32; // with its way out

    // It keeps all that follows waiting.
    static void ShowNotice() { PopupManager::ShowAuto("EVENT_FORD", 0.3f); }
    static bool IsAsked() { return Turn::Now() == InputType::Popup; }
    static bool IsInTheGarage() { return Turn::Now() == InputType::Garage; }

    // Tests that ask repeatedly take the count and set it back to 0 in one go, so a press that was
    // lost (0) or heard twice (2) shows up in its own round.
    int answers = 0;
};

TEST_F(TurnTest, AQuestionIsHeardAndAnsweredHoweverAScreenComesOrGoes) {
    // `close` does two jobs: it starts the way out that the question falls into, and it clears the
    // screen away after the answer.
    const struct {
        const char* name;
        std::function<void()> open, close;
    } screens[] = {{"journal", [] { Panel().OnPausePerformed(); }, [] { Panel().BackToGame(); }},
                   {"offer", [] { Panel().ShowCommission(Mission("MISSION_01-002"), {}); },
                    [] { VirtualPlayer::Press("MenuInput/BackToGame"); }},
                   {"talk", [] { Console::Run("Dialog DIAL-E_TheBoy_002"); },
                    [] { VirtualPlayer::Press("AgreeInDialogHeld", 1); }},
                   {"packing", [] { Console::Run("TestPacking 1 PKG_Eggs"); },
                    [] { PackingViewManager::ActiveInstance()->CancelPackingView(); }},
                   {"garage", [] { Console::Run("Garage"); }, [] { VirtualPlayer::Press("GarageInput/BackToGame"); }}};
    for (const auto& screen : screens) {
        // Five screens, 46 frames and two directions make 460 cases, all in one game, so each has
        // to end on the road before the next begins.
        for (int frame = 0; frame < 46; ++frame) {
            for (const bool whileItCloses : {false, true}) {
                SCOPED_TRACE(Format("{}, frame {} of its way {}", screen.name, frame, whileItCloses ? "out" : "in"));
                screen.open();
                if (whileItCloses) {
                    // Lets the screen come in before it is closed; otherwise the frames below
                    // would be counted on its way in.
                    Seconds(0.9f);
                    screen.close();
                }
                Frames(frame);
                Ask();
                ASSERT_TRUE(RunUntil(IsAsked, 1.5f));
                Seconds(0.5f);
                Press("PopupInput/ChooseNorth", 0.3f);
                ASSERT_EQ(std::exchange(answers, 0), 1);
                // A screen may need more than one go, as a talk can have several lines to press
                // through. One that has already closed isn't closed again.
                for (int tries = 0; tries < 5 && !IsDriving(); ++tries) {
                    screen.close();
                    Seconds(1.2f);
                }
                ASSERT_TRUE(IsDriving());
            }
        }
    }
}

TEST_F(TurnTest, NothingElseBeginsWhileAQuestionWaitsBehindANotice) {
    StoryWalker::Take("POI_Teresa");
    // The truck has to stand at the point, so that the interaction button has something to begin
    // there.
    PutTruckAt("Windmill");
    const std::function<void()> others[] = {
        [] { VirtualPlayer::Press("DrivingInput/Pause"); }, [] { VirtualPlayer::Press("DrivingInput/OpenMap"); },
        [] { VirtualPlayer::Press("UIInteractions"); }, [] { OnScenePOI::Find("Windmill")->PerformPOIAction(); }};
    for (const auto& begin : others)
        for (int frame = 0; frame < k_NoticeFrames; ++frame) {
            // The notice goes first, so the question has to wait behind it. `begin` then tries to
            // slip in between the two, or just after the question has come.
            ShowNotice();
            Ask();
            Frames(frame);
            begin();
            ASSERT_TRUE(RunUntil(IsAsked, 1)) << frame;
            // The question coming up isn't enough: neither the journal nor the point's chain may
            // have started underneath it.
            EXPECT_FALSE(Panel().IsPaused() || Chain("Windmill").IsChainActive()) << frame;
            Seconds(0.5f);
            Press("PopupInput/ChooseNorth", 0.5f);
            ASSERT_TRUE(IsDriving()) << frame;
        }
}

TEST_F(TurnTest, TheJournalStaysOpenForItsQuestionAndOpensNothingOverIt) {
    Open(UIJournalViewType::System);
    // Neither the button that closes the journal nor the one that accepts may do anything while
    // the question waits. Afterwards the journal must still be open to actions, which the next
    // round also needs.
    for (const char* action : {"MenuInput/BackToGame", "MenuInput/Accept"})
        for (int frame = 0; frame < k_NoticeFrames; ++frame) {
            ShowNotice();
            Ask();
            Frames(frame);
            VirtualPlayer::Press(action);
            ASSERT_TRUE(RunUntil(IsAsked, 1)) << frame;
            Seconds(0.5f);
            Press("PopupInput/ChooseNorth", 0.5f);
            ASSERT_EQ(std::exchange(answers, 0), 1);
            ASSERT_TRUE(Panel().TakesActions()) << frame;
        }
}

TEST_F(TurnTest, AKillAndAPointsMenuHaveThePlayerWhileTheyWaitForANotice) {
    // The menu is asked for at the start, early on and late in the notice.
    for (const int frames : {0, 5, 20}) {
        ShowNotice();
        Frames(frames);
        Console::Run("FastTravel");
        for (int passed = 0; !IsAsked(); ++passed) {
            // Checked at each turn of the wait, not just at its end: the game must stay frozen
            // until the menu has the player. The wait may last 64 frames, twice the length of a
            // notice.
            ASSERT_TRUE(Core::TimeFreeze::IsFrozen() && passed < 2 * k_NoticeFrames) << "the truck drives on unseen";
            Frames();
        }
        Seconds(0.5f);
        Press("ChooseEast", 0.5f);
        AwaitDriving();
    }
    ShowNotice();
    CommonObjectReferences::ActiveInstance()->StartKillProcedure(KillReason::TooDeep);
    // Pressed while the notice may still be up. The journal must not open over a kill that has
    // already begun.
    Press("DrivingInput/Pause", 1);
    EXPECT_TRUE(PopupManager::IsKillscreenShown() && !Panel().IsPaused());
}

TEST_F(TurnTest, WhatFollowsATalkThroughBlackComesAfterIt) {
    const auto talk = Spawn(R"({"components": {"UIDialogueController":
        {"DialogTextId": "DIAL_0101A", "m_FadeToBlackOnEnd": true}}})")
                          ->Get<UIDialogueController>();
    // Subscribed once, outside the loop, because the same controller plays every talk. Inside it,
    // each round would add another call for the garage.
    talk->OnDialogEnd.Subscribe([] { Console::Run("Garage"); });
    for (int frame = 0; frame < 30; frame += 3) {
        talk->StartDialog();
        ASSERT_TRUE(RunUntil(IsTalking));
        // The end calls for the garage, and the question is asked 0, 3, 6 and up to 27 frames
        // later, during the fade. The question has to come first, and the garage must not be lost
        // but follow the answer.
        talk->EndDialogue();
        Frames(frame);
        Ask();
        ASSERT_TRUE(RunUntil(IsAsked)) << frame;
        Seconds(0.5f);
        Press("PopupInput/ChooseNorth", 0.5f);
        ASSERT_TRUE(RunUntil(IsInTheGarage)) << frame;
        Seconds(0.5f);
        Press("GarageInput/BackToGame");
        AwaitDriving();
    }
}

// The parameter is a console command that is repeated to hurry on, so keys, mouse and touch go
// through the same test.
struct HurriedTurnTest : TurnTest, testing::WithParamInterface<const char*> {
    // Presses on until what comes has been up for as long as it takes to notice it.
    void HurryUntil(const std::function<bool()>& isUp) {
        // Presses every 0.3 s and adds up the time for which `isUp` holds, until that makes 0.45
        // s. At least one more press therefore falls on what has come up. Time spent down isn't
        // taken off again. The clock is the unscaled one, since the screens freeze the game.
        float next = 0;
        const float latest = Clock::UnscaledTime() + 20;
        for (float seen = 0; seen < 0.45f; seen += isUp() ? Clock::UnscaledFrameTime() : 0) {
            ASSERT_LT(Clock::UnscaledTime(), latest);
            if (Clock::UnscaledTime() >= next) {
                Console::Run(GetParam());
                next = Clock::UnscaledTime() + 0.3f;
            }
            Frames();
        }
    }
};

TEST_P(HurriedTurnTest, WhoeverHurriesThroughATalkAnswersNothingAfterIt) {
    Reveal("MISSION_01-002");
    Logic().DiscoverFastTravel("Fast_travel_Harbour");
    // Being visible isn't enough: the menu must also have the player's turn, or the presses would
    // still go to the talk.
    const auto isKitAsking = [] { return IsShown("Popups/FastTravelMenu/Content") && IsAsked(); };
    Take("Fast_travel_Mill");
    HurryUntil(isKitAsking);
    // Asked again after the presses: if one of them had answered, the menu would be gone by now.
    EXPECT_TRUE(isKitAsking());
    Seconds(0.3f);
    Press("PopupInput/ChooseEast");
    AwaitDriving();
}

// The clicks land where Kit's buttons come up.
INSTANTIATE_TEST_SUITE_P(ByAnyDevice, HurriedTurnTest,
                         testing::Values("press AgreeInDialog", "click 700 160", "tap 1300 120"));

TEST_F(TurnTest, TapsThatHurryATalkDecideNothingAfterItUntilTheyPauseOrThreeSecondsHavePassed) {
    using enum UIJournalViewType;
    const Ref<MissionConfig> job = Mission("MISSION_01-001");
    // `pace` is the time between taps and `deafSeconds` how long a page must ignore them once it
    // stands. Taps up to 0.95 s apart count as one hurry and are ignored for 3 s; from 1.05 s on,
    // 0.5 s is enough.
    const struct {
        const char* tap;
        float pace, deafSeconds;
    } hurries[] = {{"press keyboard AgreeInDialog", 0.15f, 3},
                   {"press pad AgreeInDialog", 0.4f, 3},
                   {"click 1582 92", 0.65f, 3},
                   {"tap 1582 92", 0.95f, 3},
                   {"tap 1582 92", 1.05f, 0.5f},
                   {"press keyboard AgreeInDialog", 1.5f, 0.5f}};
    for (const auto& [tap, pace, deafSeconds] : hurries) {
        SCOPED_TRACE(Format("{} every {} s", tap, pace));
        // Kept outside the lambda, so that a page coming up doesn't break the rhythm: the taps go
        // on at the same pace from the talk into the page.
        float next = 0;
        const auto tapUntil = [&](const std::function<bool()>& isDone) {
            // The frame runs after the tap and before `isDone` is asked again, so a tap that
            // closes the page is noticed at once.
            for (const float latest = Clock::UnscaledTime() + 30; !isDone(); Frames()) {
                ASSERT_LT(Clock::UnscaledTime(), latest);
                if (Clock::UnscaledTime() >= next) {
                    Console::Run(tap);
                    next = Clock::UnscaledTime() + pace;
                }
            }
        };
        OnScenePOI::Find("Church")->ShowDialog("DIAL_0101B", {}, [job] { Panel().ShowMissionDetails(job, {}, {}); });
        for (const UIJournalViewType page : {MissionSummary, Commission}) {
            ASSERT_NO_FATAL_FAILURE(tapUntil([=] { return Panel().IsOpen() && Panel().CurrentViewType() == page; }));
            // The moment at which the page has finished coming in. The deaf time is counted from
            // here, not from when the page was called.
            const float stands = Clock::UnscaledTime() + UIJournalAnimations::AnimationTime;
            ASSERT_NO_FATAL_FAILURE(tapUntil([] { return !Panel().IsPaused(); }));
            EXPECT_GE(Clock::UnscaledTime() - stands, deafSeconds);
            // The first tap after the deaf time has to work. At a pace of 0.95 s, the page closes
            // between 3 and 4.05 s after it stands.
            EXPECT_LE(Clock::UnscaledTime() - stands, deafSeconds + pace + 0.1f);
            AwaitDriving();
            Seconds(1); // in which the taps can reach the next job's prompt
            if (page == MissionSummary)
                Panel().ShowCommission(job, {});
        }
    }
}

TEST_F(TurnTest, AnOfferIsNotAcceptedByTheSecondOfTwoTapsAtItsPrompt) {
    // The first press takes the prompt and brings the offer. The two behind it come too soon, so
    // the offer must be neither accepted nor closed. After another pause the same button has to
    // work, and the talk begins.
    PutTruckAt("POI_Teresa");
    for (const char* action : {"UIInteractions", "MenuInput/Accept", "MenuInput/BackToGame"})
        Press(action, 0.3f);
    EXPECT_TRUE(Panel().IsOpen());
    Seconds(0.3f);
    Press("MenuInput/Accept");
    EXPECT_TRUE(RunUntil(IsTalking));
}

TEST_F(TurnTest, ADoubleTapIsOnePressAlsoWhereItsFirstHalfBringsAMessage) {
    PutTruckAt(*World::FindObject("Places/Collectible_1/Road"));
    const Control& button = ControlLayout::Get("<Gamepad>/buttonSouth");
    // All four changes are queued at once with times of their own: down at 0, up at 0.08, down at
    // 0.17 and up at 0.25 s. The spacing is thus that of a hand and doesn't depend on frames.
    for (const auto& [seconds, value] : {std::pair(0.0f, 1.0f), {0.08f, 0}, {0.17f, 1}, {0.25f, 0}})
        Input::Queue({VirtualPlayer::Device(DeviceKind::Gamepad), &button}, {value, 0}, Input::Time() + seconds);
    Seconds(1);
    // The first half of the tap brings the message, and the second must not dismiss it. A separate
    // press afterwards does.
    EXPECT_TRUE(PopupManager::IsShowing());
    Press("PopupInput/Accept", 0.5f);
    AwaitDriving();
}

TEST_F(TurnTest, AQuestionOfTheFirstFramesKeepsItsKeys) {
    // A restart for each of the first four frames, since the question has to be asked at a known
    // distance from the start. The bubbles are read first so that none stands in its way.
    for (int frames = 0; frames < 4; ++frames) {
        Restart();
        ReadAllBubbles();
        Frames(frames);
        Ask();
        ASSERT_TRUE(RunUntil(IsAsked)) << frames;
        Press("PopupInput/ChooseNorth", 0.5f);
        EXPECT_EQ(std::exchange(answers, 0), 1);
        AwaitDriving();
    }
}

TEST_F(TurnTest, AScreenOfTheFirstFramesComesAfterTheFirstPanel) {
    for (int frames = 0; frames < 4; ++frames) {
        Restart();
        ReadAllBubbles();
        Frames(frames);
        Panel().ShowMissionDetails(Mission("MISSION_01-001"), {}, {});
        AwaitOpen();
        // It isn't enough that the journal is open: the panel that a new game starts with must not
        // have taken the place of the summary asked for.
        EXPECT_EQ(Panel().CurrentViewType(), UIJournalViewType::MissionSummary) << frames;
        AnswerJournal();
        AwaitDriving();
    }
}

} // namespace
} // namespace test
