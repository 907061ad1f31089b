/*
 * Follows popup requests from the queue to their answer: which input picks which choice, how long
 * a window must stand before it takes a press, and whether the truck may be driven meanwhile. Ask
 * queues a question with three choices and lets time pass, and its callback appends each index to
 * a shared list, so a missing answer shows as well as a doubled one. Requests are served one after
 * another in the order they were made, and a failing one must not hold up the rest.
 */
#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"
#include "game/ui/Turn.h"
#include "game/ui/popups/PopupManager.h"
#include "tests/support/TestInterface.h"

namespace test {
namespace {

using enum PopupButtonSlot;

class PopupTest : public testing::Test, protected TestInterface {
protected:
    void Ask(float seconds = 0.6f) {
        PopupManager::ShowChoice("Well?", options, Answer());
        Seconds(seconds);
    }
    Delegate<void(int)> Answer() {
        return [this](int index) { answers.push_back(index); };
    }
    static std::string Label(std::string_view button) {
        return TextAt(Format("Popups/Default/Content/{}/Face/Label", button));
    }

    // The callback gets the position in this list, not the one on the screen: b stands on First, y
    // on Second and a on Third, so a click on First answers 1.
    const std::vector<PopupChoice> options{{"a", A}, {"b", B}, {"y", Y}};
    std::vector<int> answers;
};

TEST_F(PopupTest, AChoiceAnswersOnceWithTheCallersIndexByPadKeysMouseAndFinger) {
    const std::pair<const char*, int> cases[] = {
        {"press pad PopupInput/Accept", 0},          {"press pad PopupInput/ChooseEast", 1},
        {"press keyboard PopupInput/ChooseEast", 1}, {"press keyboard PopupInput/ChooseNorth", 2},
        {"click Popups/Default/Content/First", 1},   {"click Popups/Default/Content/Second", 2},
        {"tap Popups/Default/Content/Third", 0}};
    for (const auto& [command, index] : cases) {
        Ask();
        EXPECT_FALSE(CanDrive());
        Do(command, 0.5f);
        // The exchange empties the list for the next round, and comparing with a vector of one
        // element also catches a second answer.
        EXPECT_EQ(std::exchange(answers, {}), std::vector{index}) << command;
        EXPECT_TRUE(CanDrive() && !PopupManager::IsShowing() && !At("Popups/Default/Dim").IsActive()) << command;
    }
}

TEST_F(PopupTest, GlyphsFollowTheDeviceAndButtonsStandAroundTheMiddle) {
    Ask();
    // No option uses West, so this press makes the pad the current device and leaves the question
    // open.
    Tap(k_West);
    EXPECT_EQ(Label("First"), "<sprite=Glyphs/pad_b>\u00A0b");
    Tap("<Keyboard>/x");
    EXPECT_EQ(Label("Second"), "<sprite=Glyphs/key_tab>\u00A0y");
    EXPECT_EQ(At("Popups/Default/Content/Third").Get<Rectangle>()->anchoredPosition.x, 400);
    Do("press PopupInput/Accept");
    Do("Popup.Choice2");
    // Positions count from the middle: with three buttons Third is at 400, with two First is at
    // -200, which fits a spacing of 400 either way.
    EXPECT_EQ(At("Popups/Default/Content/First").Get<Rectangle>()->anchoredPosition.x, -200);
    EXPECT_FALSE(At("Popups/Default/Content/Third").IsActive());
}

TEST_F(PopupTest, OnlyTheButtonThatEnterPressesIsOrange) {
    // Enter stands for slot A, so with B and Y alone on offer no button may be orange and the
    // collected name stays empty.
    const std::pair<std::vector<PopupChoice>, std::string> cases[] = {{options, "Third"}, {{{"b", B}, {"y", Y}}, ""}};
    for (const auto& [choices, expected] : cases) {
        PopupManager::ShowChoice("Well?", choices, Answer());
        Seconds(0.6f);
        std::string orange;
        for (const char* name : {"First", "Second", "Third"})
            if (const Object& button = At(Format("Popups/Default/Content/{}", name));
                button.IsActive() && button.FindChild("Face")->Get<Image>()->color == Color::FromRgb(0xf0623e))
                orange += name;
        EXPECT_EQ(orange, expected);
        // B is on offer in both rounds, so ChooseEast can close either window; Accept has no
        // choice to pick in the second.
        Do("press PopupInput/ChooseEast", 0.5f);
    }
}

TEST_F(PopupTest, RequestsTakeTurnsAndAHeldButtonAnswersOnlyTheFirst) {
    PopupManager::ShowConfirm("One", [this] { answers.push_back(10); });
    PopupManager::RunAfterPopups([this] { answers.push_back(11); });
    Ask();
    // South stays down through the confirm and the routine queued after it, so the question behind
    // them gets no fresh press and 0 is missing until the button has been released and tapped.
    Move(k_South, 1);
    EXPECT_TRUE(answers.empty()); // not before the window has gone
    Seconds(1);
    Move(k_South, 0);
    EXPECT_EQ(answers, (std::vector{10, 11}));
    Seconds(0.3f);
    Tap(k_South);
    EXPECT_EQ(answers, (std::vector{10, 11, 0}));
}

TEST_F(PopupTest, AMessageLetsTheRoadGoOnAndTheQuestionBehindItWait) {
    PopupManager::ShowAuto("A message", 1);
    Ask(0.9f);
    // After 0.9 of its 1 second the message is still up: the truck can be driven, yet the road
    // does not count as free until the question has been answered too.
    EXPECT_TRUE(CanDrive() && !Turn::IsRoadFree());
    Seconds(1);
    EXPECT_FALSE(CanDrive());
    Do("press PopupInput/Accept", 0.5f);
    EXPECT_EQ(answers, std::vector{0});
    EXPECT_TRUE(Turn::IsRoadFree());
}

TEST_F(PopupTest, OneThatAPressCallsUpAnswersAtOnceAndAnyOtherOnceItCanHaveBeenRead) {
    // From here on a UIInteractions press opens the question itself, which is the case where the
    // player expects it and may answer after 0.25 seconds.
    InputController::DrivingInput().UIInteractions.performed.Subscribe(
        [this](InputAction&) { PopupManager::ShowChoice("Well?", options, Answer()); });
    for (const char* command : {"press pad PopupInput/ChooseEast", "press keyboard PopupInput/ChooseEast",
                                "click Popups/Default/Content/First"}) {
        Do("press UIInteractions", 0.25f);
        Do(command, 0.5f);
        EXPECT_EQ(std::exchange(answers, {}), std::vector{1}) << command;

        // Called up by code instead, the question ignores a press after 0.2 seconds, and takes the
        // same press once another 0.4 seconds have gone by.
        Ask(0.2f);
        Do(command, 0.4f);
        EXPECT_TRUE(answers.empty()) << command;
        Do(command, 0.5f);
        EXPECT_EQ(std::exchange(answers, {}), std::vector{1}) << command;
    }
}

TEST_F(PopupTest, ATimedOneLeavesTheGameAloneAndEndsInRealTime) {
    PopupManager::ShowAuto("Soon gone", 1);
    EXPECT_TRUE(PopupManager::IsShowing() && CanDrive());
    // The freeze holds game time, so a timer that ran on it would keep the window up beyond the
    // 1.3 seconds.
    Core::TimeFreeze::Hold(this);
    Seconds(1.3f);
    EXPECT_FALSE(PopupManager::IsShowing());
}

TEST_F(PopupTest, ATimedOneKeepsItsPictureAndItsTextOnThePlate) {
    Do("Popup.AutoImage", 0.6f);
    const Rect plate = At("Popups/Default/Content/Plate").Get<Rectangle>()->CanvasRect();
    for (const char* part : {"Sand", "Picture", "Message"}) {
        const Rect area = At(Format("Popups/Default/Content/Plate/{}", part)).Get<Rectangle>()->CanvasRect();
        EXPECT_TRUE(plate.min.x < area.min.x && area.max.x < plate.max.x) << part;
    }
}

TEST_F(PopupTest, TheQueueWaitsForAChangeOfScreenAndLeavesAScreenInItsOwnContextLive) {
    // The screen is in the Popup context before the question comes, so closing the question has to
    // hand back Popup and not a driving context.
    InputController::SetCurrentInput(InputType::Popup);
    Move(k_South, 1);
    InputController::BeginInputTransition();
    Ask();
    EXPECT_FALSE(PopupManager::IsShowing());
    InputController::EndInputTransition();
    // South went down before the window came up, so neither holding it nor letting it go may
    // answer.
    Move(k_South, 0);
    EXPECT_TRUE(answers.empty());
    Seconds(0.5f);
    Tap(k_South);
    EXPECT_EQ(std::tuple(answers, InputController::ActiveInput()), std::tuple(std::vector{0}, InputType::Popup));
}

TEST_F(PopupTest, NoFailureStallsTheQueue) {
    PopupManager::ShowChoice("Alone", {{"a", A}}, nullptr);
    PopupManager::ShowList(PopupLayout::Default, "No list here", {{"Row"}}, "Back",
                           [this](int row) { answers.push_back(row); });
    PopupManager::ShowChoice("Throws", {{"a", A}, {"b", B}}, [](int) { throw std::runtime_error("no"); });
    Ask();
    // Two presses clear four requests: the list request reports -1 by itself, the exception from
    // the third callback is caught on the way, and the last question still answers 0.
    Do("press PopupInput/Accept", 0.8f);
    Do("press PopupInput/Accept", 0.5f);
    EXPECT_EQ(answers, (std::vector{-1, 0}));
    EXPECT_TRUE(CanDrive());
    EXPECT_EQ(log.TakeErrors().size(), 3u);
}

TEST_F(PopupTest, APadPulledOutWithAButtonDownLeavesTheKeysWorking) {
    Move(k_South, 1);
    Ask();
    // With the pad gone no release of South can come from it, so a popup that went on waiting for
    // one would shut out the keyboard as well.
    Input::RemoveDevice(VirtualPlayer::Device(DeviceKind::Gamepad));
    Frames(2);
    EXPECT_TRUE(answers.empty());
    Tap("<Keyboard>/enter");
    EXPECT_TRUE(answers == std::vector{0} && CanDrive());
}

TEST_F(PopupTest, WindowsThatLackTheirPartsSaySoWhenTheServiceIsMade) {
    // Both views are spawned without their parts, and the gaps must be logged once each, with the
    // object's name and layout, before anyone asks for a popup.
    Spawn(R"({"components": {"PopupManager": {"m_FastTravelListView": "./List", "m_ExchangeView": "./Trade"}},
              "children": [{"name": "List", "components": {"UIPopupListView": {}}},
                           {"name": "Trade", "components": {"UIPopupExchangeView": {}}}]})");
    for (const char* part : {"m_ContentRect", "m_Text", "m_ListRows (at least one row", "m_ListBackButton (mouse"})
        EXPECT_EQ(log.Take(Format("[Popup] List (layout FastTravelList) is missing {}", part)), 1) << part;
    for (const char* part : {"m_ContentRect", "m_Text", "m_ChoiceButtons (3 buttons", "m_Exchange (CoinAmount"})
        EXPECT_EQ(log.Take(Format("[Popup] Trade (layout Exchange) is missing {}", part)), 1) << part;
}

} // namespace
} // namespace test
