/*
 * Checks the order in which tutorial bubbles appear and what sends them away, such as a press, an
 * opened screen or the loss of their element or manager. Tests request bubbles by id, let time
 * pass and compare the current id, where an empty one means that no bubble is up. A plain bubble
 * goes with a fresh press once it could be read, while a gated one stays until the journal or the
 * map is reached. Nearly as important is what happens afterwards, so many checks end with whether
 * the truck can be driven.
 */
#include "engine/canvas/Rectangle.h"
#include "engine/platform/Screen.h"
#include "game/foundation/saving/SaveSlot.h"
#include "game/screens/journal/UIJournalPanelView.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/tutorials/TutorialController.h"
#include "game/ui/tutorials/TutorialManager.h"
#include "tests/support/TestInterface.h"

namespace test {
namespace {

class TutorialTest : public testing::Test, protected TestInterface {
protected:
    void Show(const std::string& id, TutorialGate gate = TutorialGate::None, Ref<Rectangle> part = {}) {
        TutorialManager::ActiveInstance()->ShowTutorial(id, {}, part, gate);
    }
    // Asking lets 0.6 seconds pass, so it also makes a bubble old enough to take a press. Call it
    // before a press that is meant to dismiss one.
    std::string Shown() {
        Seconds(0.6f); // read
        return TutorialManager::CurrentTextId();
    }
    static Rect Bubble() { return At("Tutorials").FindInChildren<TutorialController>()->ContentRect()->CanvasRect(); }
};

TEST_F(TutorialTest, BubblesComeInTheOrderOfTheirIdsOnePerPressAndOncePerSave) {
    for (const char* id : {"TUT_FASTTRAVEL_02", "TUT_FASTTRAVEL_01", "TUT_FASTTRAVEL_03", "TUT_FASTTRAVEL_01"})
        Show(id);
    EXPECT_EQ(Shown(), "TUT_FASTTRAVEL_01");
    // South stays down from here on: it dismisses 01, but 02 needs a press of its own.
    Move(k_South, 1);
    Seconds(0.5f);
    EXPECT_TRUE(Shown() == "TUT_FASTTRAVEL_02" && !CanDrive());
    Tap(k_East);
    EXPECT_EQ(Shown(), "TUT_FASTTRAVEL_03");
    Do("tap 900 300");
    EXPECT_TRUE(Shown().empty() && CanDrive());

    Restart();
    Reload();
    Show("TUT_FASTTRAVEL_02");
    EXPECT_EQ(Shown(), "");
    // With the record cleared, an empty answer can no longer mean that the bubble was seen before;
    // it shows that the Explore slot gets none.
    TutorialManager::ResetShownTutorials();
    SaveSlot::SetActive(SaveSlotType::Explore);
    Show("TUT_FASTTRAVEL_02");
    EXPECT_EQ(Shown(), "");
}

TEST_F(TutorialTest, AControlThatTheTextNamesDismissesItUnlessItWasDownAlready) {
    // The trigger is down before the bubble exists, so it cannot dismiss it until it has been let
    // go and pulled again.
    Move("<Gamepad>/rightTrigger", 1);
    TutorialManager::UnlockTutorial("TUTORIAL_NEW_GAME");
    Seconds(0.1f);
    Move("<Keyboard>/w", 1); // before anybody can have seen it
    Do("tap 900 300", 0.2f);
    EXPECT_EQ(Shown(), "TUT_01_DRIVE");
    // Wavering around half of its travel is not a release, so the trigger still counts as the old
    // press.
    for (const float wavering : {0.48f, 0.55f, 0.9f})
        Move("<Gamepad>/rightTrigger", wavering);
    Tap(k_North);
    Tap("<Keyboard>/q");
    EXPECT_EQ(Shown(), "TUT_01_DRIVE");
    Move("<Keyboard>/w", 0);
    Move("<Keyboard>/w", 1);
    // Without the trigger, the W press that dismissed the bubble is what has to move the truck.
    Move("<Gamepad>/rightTrigger", 0);
    Seconds(2);
    EXPECT_GT(PlayerCar::ActiveInstance()->VehicleSpeedms, 1); // the same press drives off
}

TEST_F(TutorialTest, ABubbleTakesNoPressBeforeItHasBeenOnTheScreenForAWhile) {
    Screen::SetTargetFrameRate(10); // where frames are slow, it comes late
    Show("TUT_02_STOP");
    // Six frames at 10 a second make 0.6 seconds, which would be enough if the wait ran from the
    // request. The tap is still refused, since the wait runs from the bubble's appearance.
    Frames(6);
    Tap(k_South);
    EXPECT_EQ(Shown(), "TUT_02_STOP");
    Tap(k_South);
    EXPECT_EQ(Shown(), "");
}

TEST_F(TutorialTest, TheFingerThatBroughtABubbleUpDoesNotTapItAway) {
    Do("touch 1 900 300", 0.05f);
    Show("TUT_02_STOP");
    Shown();
    // This finger went down before the bubble came, so lifting it completes no tap on the bubble.
    Do("lift 1");
    EXPECT_EQ(Shown(), "TUT_02_STOP");
    Do("tap 900 300");
    EXPECT_EQ(Shown(), "");
}

TEST_F(TutorialTest, APopupUnderABubbleDoesNotTakeItsPress) {
    bool isClosed = false;
    Show("TUT_02_STOP");
    Shown();
    PopupManager::ShowConfirm("Under", [&] { isClosed = true; });
    Seconds(0.5f);
    Do("press pad PopupInput/Accept", 0.5f);
    // The first Accept belongs to the bubble alone. The popup stays open beneath it and keeps the
    // truck from driving until the second.
    EXPECT_TRUE(Shown().empty() && !isClosed && !CanDrive());
    Do("press pad PopupInput/Accept", 0.5f);
    EXPECT_TRUE(isClosed && CanDrive());
}

TEST_F(TutorialTest, ABubbleGoesWithItsElementOrItsManager) {
    const Ref<Object> element = Spawn(R"({"components": {"TutorialElement": {"m_TutorialTextId": "TUT_02_STOP"}}})");
    EXPECT_EQ(Shown(), "TUT_02_STOP");
    element->SetActive(false);
    // No time passes after the element is switched off, so the controls must come back within that
    // very call.
    EXPECT_TRUE(CanDrive());
    Show("TUT_05_PAGE");
    EXPECT_EQ(Shown(), "TUT_05_PAGE");
    At("Tutorials").Destroy();
    Frames();
    EXPECT_TRUE(CanDrive());
}

TEST_F(TutorialTest, ABubbleKeepsClearOfWhatItPointsAt) {
    const Ref<Rectangle> part =
        Spawn(R"({"components": {"Rectangle": {"anchorMin": [0.4, 0.6], "anchorMax": [0.6, 0.8]}}})", &At("Panels"))
            ->Get<Rectangle>();
    Show("TUT_02_STOP", TutorialGate::None, part);
    Shown();
    EXPECT_LT(Bubble().max.y, part->CanvasRect().min.y);
    // The part is moved while its bubble is up, and one frame later the target mark must have
    // followed.
    part->anchoredPosition.x = 100;
    Frames();
    EXPECT_LT(Distance(At("Tutorials/Shown/Target").Get<Rectangle>()->CanvasPosition(), part->CanvasPosition()), 0.1f);
}

TEST_F(TutorialTest, ABubbleThatCoversNothingStaysWhereItIsWhenTheWindowChangesItsShape) {
    const Ref<Rectangle> part =
        Spawn(R"({"components": {"Rectangle": {"anchorMin": [0.4, 0.55], "anchorMax": [0.6, 0.6]}}})", &At("Panels"))
            ->Get<Rectangle>();
    // The window goes from 3.56 times as wide as high to 1.78 times, and the bubble's lower corner
    // must stay put on the canvas.
    Screen::SetSize(3840, 1080);
    Show("TUT_02_STOP", TutorialGate::None, part);
    Shown();
    const Rect before = Bubble();
    Screen::SetSize(1280, 720);
    Frames();
    EXPECT_TRUE(Near(Bubble().min, before.min));
}

TEST_F(TutorialTest, AGateLetsAFingerThroughToWhatItPointsAt) {
    Show("TUT_07_JOURNAL", TutorialGate::WaitForJournal);
    // The bubble's rectangle is looked up through a live controller, so the test has to stop here
    // if none is up.
    ASSERT_EQ(Shown(), "TUT_07_JOURNAL");
    const Vec2 bubble = Bubble().Center();
    Do(Format("tap {} {}", int(bubble.x), int(bubble.y)));
    EXPECT_EQ(Shown(), "TUT_07_JOURNAL");
    Do("tap JournalIcon", 1.5f);
    EXPECT_EQ(Shown(), "");
    EXPECT_TRUE(UIJournalPanelView::Find()->IsOpen());
}

TEST_F(TutorialTest, GatedBubblesLeadIntoTheJournalAndOnToTheMap) {
    Show("TUT_08_MAP", TutorialGate::WaitForMap);
    Show("TUT_07_JOURNAL", TutorialGate::WaitForJournal);
    // The bubble without a gate comes first although 10 sorts behind 07 and 08; the gated two then
    // follow by id, not in the order requested.
    Show("TUT_10_MEDAL");
    EXPECT_EQ(Shown(), "TUT_10_MEDAL");
    Tap(k_South);
    // The first tap dismisses the medal bubble, while the second meets the gate and changes
    // nothing.
    Tap(k_South);
    EXPECT_TRUE(Shown() == "TUT_07_JOURNAL" && TutorialManager::IsGateActive());
    EXPECT_FALSE(TutorialManager::WasTutorialShown("TUT_07_JOURNAL"));
    Do("press pad DrivingInput/Pause", 1.5f);
    EXPECT_EQ(Shown(), "TUT_08_MAP");
    // Asking for the id in the condition also waits 0.6 seconds on each page, and five pages are
    // the limit if the map never comes.
    for (int page = 0; page < 5 && !Shown().empty(); ++page)
        Do("press pad MenuInput/NextCategory", 0.8f);
    EXPECT_EQ(UIJournalPanelView::Find()->CurrentViewType(), UIJournalViewType::Map);
    EXPECT_TRUE(TutorialManager::WasTutorialShown("TUT_08_MAP"));
    Do("press pad MenuInput/BackToGame", 1.5f);
    EXPECT_TRUE(CanDrive());
}

TEST_F(TutorialTest, AGatedBubbleGivesWayToAPopupOrAClosedJournalAndComesBack) {
    Show("TUT_07_JOURNAL", TutorialGate::WaitForJournal);
    Show("TUT_08_MAP", TutorialGate::WaitForMap);
    ASSERT_EQ(Shown(), "TUT_07_JOURNAL");
    bool isClosed = false;
    PopupManager::ShowConfirm("Over", [&] { isClosed = true; });
    EXPECT_EQ(Shown(), "");
    Do("press pad PopupInput/Accept", 0.5f);
    EXPECT_TRUE(isClosed && Shown() == "TUT_07_JOURNAL");

    Do("press pad DrivingInput/Pause", 1.5f);
    ASSERT_EQ(Shown(), "TUT_08_MAP");
    UIJournalPanelView::Find()->BackToGame(nullptr); // as a click on one of its rows may
    Seconds(1.5f);
    // The journal was closed before the map gate was met, so the bubble goes without being used up
    // and returns when the journal is opened again.
    EXPECT_TRUE(Shown().empty() && CanDrive());
    Do("press pad DrivingInput/Pause", 1.5f);
    EXPECT_EQ(Shown(), "TUT_08_MAP");
}

} // namespace
} // namespace test
