// Whatever is opened over whatever else, the player gets back to a game that runs, answers and is sharp.
#include "game/cargo/packing/PackingViewManager.h"
#include "game/screens/garage/UIGaragePanelView.h"
#include "game/session/points/OnScenePOI.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/ui/UIManager.h"
#include "game/ui/layers/UIBlurController.h"
#include "tests/support/TestHub.h"
#include "tests/support/TestJournal.h"

#include <ctime>
#include <random>

namespace test {
namespace {

// A plain function, so that it can stand in the table below, be called from another opening and be
// timed at the end.
void OpenGarage() {
    UIManager::GetMenuView<UIGaragePanelView>(UIViewType::GarageView)->OpenGarage();
}

// Also handed over as a callback: the opening with a summary passes it for both of its callbacks,
// so the offer follows whichever of the two is called.
void Offer() {
    UIJournalPanelView::Find()->ShowCommission(TestJournal::Mission("MISSION_01-001"), {});
}

// Starts the point's action directly, so the truck needn't be driven there.
void TakePoint(const std::string& id) {
    OnScenePOI::Find(id)->PerformPOIAction();
}

// The gate also picks the text. What has been shown is forgotten first, because an opening is run
// several times in one game and its bubble has to come again.
void ShowBubble(TutorialGate gate) {
    TutorialManager::ResetShownTutorials();
    TutorialManager::ActiveInstance()->ShowTutorial(gate == TutorialGate::None ? "TUT_10_MEDAL" : "TUT_07_JOURNAL", {},
                                                    {}, gate);
}

// `open` is a bare function pointer, so its lambdas can't capture anything and have to find the
// screens themselves. `name` becomes part of the test's name, which GoogleTest allows only
// letters, digits and underscores in, and no two alike.
struct Opening {
    const char* name;
    void (*open)();
};

// Openings that call two screens do so with no frame in between, so the second comes while the
// first has hardly begun to open.
const Opening k_Openings[] = {
    {"Journal", [] { UIJournalPanelView::Find()->OnPausePerformed(); }},
    {"JournalInABubble",
     [] {
         // The second bubble is asked for while the first still waits for the journal.
         ShowBubble(TutorialGate::WaitForJournal);
         TutorialManager::ActiveInstance()->ShowTutorial("TUT_08_MAP", {}, {}, TutorialGate::WaitForMap);
     }},
    {"BubbleOverTheOpeningJournal",
     [] {
         UIJournalPanelView::Find()->OnPausePerformed();
         ShowBubble(TutorialGate::None);
     }},
    {"PopupOverAnOffer",
     [] {
         Offer();
         PopupManager::ShowConfirm("EVENT_FORD");
     }},
    {"OfferAfterASummary",
     [] { UIJournalPanelView::Find()->ShowMissionDetails(TestJournal::Mission("MISSION_01-001"), Offer, Offer); }},
    {"OfferOverTheOpeningGarage",
     [] {
         OpenGarage();
         Offer();
     }},
    {"Garage", OpenGarage},
    {"OfferTalkAndPackingInAChain", [] { TakePoint("POI_Teresa"); }},
    {"GarageAndSummaryInAChain",
     [] {
         // Takes the story through four points, which is needed just once: in later rounds of the
         // same game a mission is complete and the garage point is taken straight away.
         if (TestJournal::Logic().CountCompletedMissions() == 0)
             for (const char* point : {"POI_Teresa", "Contractor_Ada", "Contractor_Moss", "Ford"})
                 StoryWalker::Take(point);
         TakePoint("Garage_Amber");
     }},
    {"Packing",
     [] {
         // The packages have to be registered before the view that shows them.
         PackingViewManager::ActiveInstance()->RegisterPackagesToPackingView({"PKG_Eggs"}, "TOOL", true);
         PackingViewManager::ActiveInstance()->ShowPackingView(false);
     }},
};

// Both tests go the same way: open a pair of screens, disturb them, let GetOut find the road
// again, then check with ExpectSharpAndDriving that nothing was left on.
class ScreensTogether : public testing::TestWithParam<Opening>, public TestJournal {
protected:
    // A scene that is being left doesn't count, so the button mashing stops there and GetOut waits
    // another turn instead of taking the old scene for the way out.
    static bool IsInTheValley() {
        return !QuorinSceneManager::IsLeavingScene && !QuorinSceneManager::IsCurrentSceneMainMenu();
    }

    // The release is sent last and no frames are run after it here, so the caller has to run on
    // before the next tap.
    void Tap(std::string_view padButton) {
        const std::string path = Format("<Gamepad>/{}", padButton);
        TestHub::Move(path, 1);
        Frames(2);
        TestHub::Move(path, 0);
    }

    // As a player would who only wants to drive on.
    void GetOut() {
        // Walks round these five by the number of the attempt, so a screen that doesn't answer to
        // one button gets another next time. East comes twice in a row.
        constexpr const char* k_WaysOut[] = {"buttonEast", "buttonEast", "buttonSouth", "select", "buttonNorth"};
        // Sixty attempts of 1.5 s are 90 s of game time. Running out isn't reported here; the
        // check that follows fails because the player isn't driving.
        for (int attempt = 0; attempt < 60; ++attempt) {
            // The mashing may have ended in the main menu, where these ways out don't lead back to
            // the road.
            if (QuorinSceneManager::IsCurrentSceneMainMenu())
                QuorinSceneManager::OpenScene("AmberValley");
            Seconds(1.5f);
            if (IsInTheValley() && IsDriving() && !PopupManager::IsShowing())
                return;
            // A bubble with a gate waits for one particular action, so the usual ways out are left
            // aside: start while the journal is closed, the shoulder button once the game is
            // paused.
            if (TutorialManager::IsGateActive())
                Tap(Panel().IsPaused() ? "rightShoulder" : "start");
            else
                Tap(k_WaysOut[attempt % std::size(k_WaysOut)]);
        }
    }

    void ExpectSharpAndDriving() {
        // If this fails, the rest is skipped, but only in this function. That is why the callers
        // wrap it in ASSERT_NO_FATAL_FAILURE: without it they would go on to the next round.
        ASSERT_TRUE(IsDriving()) << "input " << ToText(InputController::ActiveInput()) << ", frozen "
                                 << Core::TimeFreeze::IsFrozen() << ", bubble " << TutorialManager::CurrentTextId();
        EXPECT_TRUE(InputController::DrivingInput().Pause.IsEnabled());
        EXPECT_TRUE(CameraZoom::IsCameraVisible());
        EXPECT_FALSE(UIManager::IsBlurHeld());
        // The controller may be switched off once the blur is gone, so inactive objects are
        // searched too.
        EXPECT_EQ(World::FindFirst<UIBlurController>(Search::IncludeInactive)->CurrentStrength(), 0);
    }
};

TEST_P(ScreensTogether, SurviveAPlayerWhoHitsEveryButton) {
    constexpr const char* k_Buttons[] = {"start",      "select",        "buttonSouth", "buttonSouth", "buttonEast",
                                         "buttonEast", "buttonNorth",   "buttonWest",  "dpad/up",     "dpad/down",
                                         "dpad/right", "rightShoulder", "leftShoulder"};
    const char* rounds = std::getenv("MASH_ROUNDS"); // for a longer sweep
    // Without the variable, seeds 0 and 1 are run; with 100, seeds 0 to 99. The same seed draws
    // the same buttons, touches and pauses, and the trace names the one that failed.
    for (int seed = 0; seed < (rounds ? std::atoi(rounds) : 2); ++seed) {
        SCOPED_TRACE(seed);
        std::mt19937 random(seed);
        GetParam().open();
        // Only the first round has to show that something opens and freezes the game. Later rounds
        // go on in the same game, where the story may have moved past what the opening starts.
        ASSERT_TRUE(seed > 0 || RunUntil(Core::TimeFreeze::IsFrozen, 2)) << "nothing has opened";
        for (int hit = 0; hit < 50 && IsInTheValley(); ++hit) {
            // One hit in four is a touch anywhere on the screen. Of the thirteen entries for the
            // others, south and east stand twice and so come up twice as often.
            if (random() % 4 == 0) {
                VirtualPlayer::Touch(0, Vec2{random() % options.screenWidth, random() % options.screenHeight});
                Frames(2);
                VirtualPlayer::Lift(0);
            } else {
                Tap(k_Buttons[random() % std::size(k_Buttons)]);
            }
            // Pauses of 1 to 20 frames put hits both inside the animations and after them.
            Frames(1 + int(random() % 20));
        }
        GetOut();
        ASSERT_NO_FATAL_FAILURE(ExpectSharpAndDriving());
    }
}

TEST_P(ScreensTogether, LeaveNothingBehindWhenTheSceneOrTheGameEndsInTheirMiddle) {
    // After 0.1 s the screen is still on its way in, after 1.5 s it has had time to arrive. The
    // last round restarts the whole game instead of the scene.
    for (const auto& [seconds, quits] : {std::pair(0.1f, false), {1.5f, false}, {1.5f, true}}) {
        SCOPED_TRACE(Format("after {} s, quits: {}", seconds, quits));
        GetParam().open();
        Seconds(seconds);
        quits ? Restart() : QuorinSceneManager::RestartScene();
        GetOut();
        ASSERT_NO_FATAL_FAILURE(ExpectSharpAndDriving());
    }
}

INSTANTIATE_TEST_SUITE_P(Openings, ScreensTogether, testing::ValuesIn(k_Openings),
                         [](const auto& it) { return it.param.name; });

// The time that this thread has worked, which a busy machine doesn't add to.
double WorkedMilliseconds() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    // Whole seconds and the rest, both in milliseconds: 2 s and 500,000,000 ns make 2500. Sleep
    // and the work of other threads don't count either.
    return double(now.tv_sec) * 1e3 + double(now.tv_nsec) / 1e6;
}

TEST(ScreensOpening, CostsNoLongFrame) {
    // One game for all the measurements, and their order matters: the views are switched in the
    // journal that the first one opened, and the garage comes after it has been closed.
    TestJournal game;
    game.Logic().ForceCompleteRevealChain(game.Mission("MISSION_04-021")); // for the longest list
    const auto measure = [&](const char* what, const std::function<void()>& begin) {
        double longest = 0;
        for (int frame = 0; frame < 90; ++frame) {
            // The clock starts before `begin`, so the work of opening counts towards the first
            // frame. The other frames catch work that a screen puts off until it is on its way in.
            const double start = WorkedMilliseconds();
            if (frame == 0)
                begin();
            game.Frames();
            longest = std::max(longest, WorkedMilliseconds() - start);
        }
        // Goes into the test report whether or not the limit below is checked.
        testing::Test::RecordProperty(what, Format("{0:F1} ms", longest));
#if !__has_feature(address_sanitizer)
        // The address sanitizer slows the code down, so the limit holds only in builds without it.
        EXPECT_LT(longest, 50) << what;
#endif
    };
    measure("journal", [&] { game.Panel().OnPausePerformed(); });
    measure("missions", [&] { game.Panel().ShowView(int(UIJournalViewType::Missions)); });
    measure("map", [&] { game.Panel().ShowView(int(UIJournalViewType::Map)); });
    measure("finds", [&] { game.Panel().ShowView(int(UIJournalViewType::Collectibles)); });
    measure("closing", [&] { game.Panel().BackToGame(); });
    measure("garage", OpenGarage);
}

} // namespace
} // namespace test
