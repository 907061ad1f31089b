/*
 * Checks which action maps are live at a given moment and which device the player is using. A
 * context such as Gameplay or Popup enables its maps and goes on a stack, over which come holds,
 * mutes and the console window. The tests set contexts through the static hub, feed input through
 * a virtual player or raw device events, and then read the enabled maps from the engine itself.
 * Device detection is settled per frame, so those tests queue their events first and run a frame
 * before they look.
 */
#include "game/input/InputController.h"

#include "engine/console/Console.h"
#include "engine/console/ConsoleWindow.h"
#include "engine/input/Input.h"
#include "engine/input/VirtualPlayer.h"
#include "game/input/InputHold.h"
#include "game/input/InputMuting.h"
#include "game/vehicle/input/InputSystemVehicleInputProvider.h"
#include "tests/support/TestHub.h"

namespace test {
namespace {

using enum InputType;
using Hub = InputController;
using Device = Hub::InputDeviceType;
using testing::ElementsAre;

// Listens from the start, so the lists hold each change of context and mute in the order it came.
struct InputHubTest : testing::Test, TestHub {
    InputHubTest() {
        Hub::ActiveInputChanged.Subscribe([this](InputType type) { contexts.push_back(type); });
        Hub::InputMutedChanged.Subscribe([this](bool muted) { mutes.push_back(muted); });
    }

    ~InputHubTest() override { Stop(); } // while the lists below can still be written

    // Asks the engine's action sets instead of the hub, so a map left on by mistake shows up.
    // Sorting makes the result independent of the order of sets and maps.
    static std::string EnabledMaps() {
        std::vector<std::string> names;
        for (const Ref<ActionSet>& set : Input::ActionSets())
            for (const auto& map : set->Maps())
                if (map->IsEnabled())
                    names.push_back(map->Name());
        std::ranges::sort(names);
        return Join(names, ", ");
    }

    std::vector<InputType> contexts;
    std::vector<bool> mutes;
};

TEST_F(InputHubTest, TheShippedMapsAreComplete) {
    std::vector<size_t> counts;
    for (const auto& map : Hub::InputActions()->Maps())
        counts.push_back(map->Actions().size());
    // The counts are in the order of the maps, so an action added to or removed from the shipped
    // maps needs a change here.
    EXPECT_THAT(counts, ElementsAre(17, 8, 18, 3, 7, 11, 4));
    EXPECT_EQ(Hub::VehicleInput()->VehicleControls.Get().Actions().size(), 11u);
}

TEST_F(InputHubTest, ContextsStackAndOnlyTheLiveOneHasItsMaps) {
    // The second Popup raises nothing and adds nothing to the stack. None is raised but not kept
    // either, so going back from Menu leads straight to Popup.
    for (const InputType type : {Gameplay, Popup, Popup, None, Menu})
        Hub::SetCurrentInput(type);
    EXPECT_EQ(EnabledMaps(), "MenuInput");
    ConsoleWindow::Show();
    EXPECT_EQ(EnabledMaps(), "");
    ConsoleWindow::Hide();
    Hub::BackToPreviousInput();
    Hub::BackToPreviousInput();
    // The second None and Menu come from showing and hiding the console, the last two from going
    // back.
    EXPECT_THAT(contexts, ElementsAre(Gameplay, Popup, None, Menu, None, Menu, Popup, Gameplay));

    // Gameplay is the bottom of the stack: going back from it is logged and leaves its maps on.
    Hub::BackToPreviousInput();
    EXPECT_EQ(log.Take("No input found on stack! Critical issue."), 1);
    EXPECT_EQ(EnabledMaps(), "DrivingInput, Vehicle Controls");
}

TEST_F(InputHubTest, AButtonHeldIntoAContextActsOnlyWhenPressedAnewButAStickAtOnce) {
    int accepts = 0;
    Hub::PopupInput().Accept.performed.Subscribe([&](InputAction&) { ++accepts; });
    // The popup opens in the middle of the press, so the button is still down when the popup's
    // maps come on.
    Hub::DrivingInput().UIInteractions.performed.Subscribe([](InputAction&) { Hub::SetCurrentInput(Popup); });
    Hub::SetCurrentInput(Gameplay);
    VirtualPlayer::SetAxis("Steering", {-0.6f, 0});
    VirtualPlayer::Press("UIInteractions", 0.5f);
    // Longer than the press of half a second, so the release is covered too and must not count as
    // an accept.
    Seconds(0.7f);
    EXPECT_EQ(accepts, 0);

    VirtualPlayer::Press("PopupInput/Accept");
    Frames();
    EXPECT_EQ(accepts, 1);
    Hub::BackToPreviousInput();
    // The stick has not moved since before the popup, yet its value is there as soon as driving is
    // live again.
    EXPECT_NEAR(Hub::VehicleInput()->VehicleControls.Steering.Value(), -0.6f, 0.01f);
}

TEST_F(InputHubTest, TheLastUnmuteEnablesTheContextThatIsLiveThenAndWhatWasOnWithoutOne) {
    Hub::SetCurrentInput(Gameplay);
    // Enabled by hand and not through a context, so it must come back after a mute on its own
    // account.
    Hub::DialogueInput().Enable();
    Hub::MuteCurrent();
    Hub::MuteCurrent();
    EXPECT_FALSE(Hub::IsDrivingInputActive());
    // A context set while muted becomes the active one but gets no maps until the last unmute.
    Hub::SetCurrentInput(Menu);
    Hub::UnmuteCurrent();
    EXPECT_EQ(Hub::ActiveInput(), Menu);
    EXPECT_EQ(EnabledMaps(), "");
    Hub::UnmuteCurrent();
    // One unmute more than there were mutes changes nothing and raises nothing.
    Hub::UnmuteCurrent();
    EXPECT_EQ(EnabledMaps(), "DialogueInput, MenuInput");
    EXPECT_THAT(mutes, ElementsAre(true, false));

    Hub::MuteCurrent();
    // The context may also go back while muted. The unmute then enables driving and not the menu
    // that was live when the mute began.
    Hub::BackToPreviousInput();
    Hub::UnmuteCurrent();
    EXPECT_EQ(EnabledMaps(), "DialogueInput, DrivingInput, Vehicle Controls");
}

TEST_F(InputHubTest, TheLastWhoHoldsTheControlsHasThemWhoeverEndsFirst) {
    Hub::SetCurrentInput(Gameplay);
    auto first = std::make_unique<InputHold>(), second = std::make_unique<InputHold>();
    InputHold journey;
    // The holds are taken in the order first, journey, second, and the newest decides. Ending the
    // first, which is the oldest, leaves the popup in charge.
    first->Take(Menu);
    journey.Take(None); // keeps the driver still, and nobody else
    second->Take(Popup);
    // Taking the same context again does not need a second release.
    second->Take(Popup);
    first.reset();
    EXPECT_EQ(EnabledMaps(), "PopupInput");
    // A context set beneath a hold does not end it: when the second hold goes, the journey's None
    // still keeps the maps off.
    Hub::SetCurrentInput(Gameplay);
    second.reset();
    EXPECT_EQ(EnabledMaps(), "");
    journey.GiveBack();
    EXPECT_EQ(EnabledMaps(), "DrivingInput, Vehicle Controls");
}

TEST_F(InputHubTest, AMuteEndsWithItsOwner) {
    Hub::SetCurrentInput(Gameplay);
    // The temporary dies at the end of this statement, so the mute is taken back before the next
    // line.
    std::make_unique<InputMute>()->Set(true);
    EXPECT_THAT(mutes, ElementsAre(true, false));
    EXPECT_EQ(EnabledMaps(), "DrivingInput, Vehicle Controls");
}

TEST_F(InputHubTest, TransitionsNest) {
    int finishes = 0;
    Hub::OnInputTransitionsFinished.Subscribe([&] { ++finishes; });
    Hub::BeginInputTransition();
    Hub::BeginInputTransition();
    Hub::EndInputTransition();
    EXPECT_TRUE(Hub::IsInputTransitionInProgress());
    Hub::EndInputTransition();
    // This end has no begin. It is logged, and the finish is not raised a second time.
    Hub::EndInputTransition();
    EXPECT_EQ(finishes, 1);
    EXPECT_EQ(log.Take("without a matching BeginInputTransition"), 1);
}

TEST_F(InputHubTest, InputMutingSwitchesNamedVehicleActionsOffWhileEnabled) {
    Hub::SetCurrentInput(Gameplay);
    // The empty name and "Wings" match no action and are passed over; the horn is still found
    // after them.
    const auto muting = Spawn(R"({"components": {"InputMuting": {"ActionsToMute": ["", "Wings", "Horn"]}}})");
    const auto& controls = Hub::VehicleInput()->VehicleControls;
    EXPECT_TRUE(!controls.Horn.IsEnabled() && controls.Throttle.IsEnabled());
    muting->SetActive(false);
    EXPECT_TRUE(controls.Horn.IsEnabled());
}

TEST_F(InputHubTest, ACallbackReceiverHearsEachEventOnceUntilItIsReplaced) {
    struct Receiver : InputActionsWrapper::IDialogueInputActions {
        void OnAgreeInDialog(InputAction&) override { ++calls; }
        void OnAgreeInDialogHeld(InputAction&) override {}
        void OnAnyOtherInput(InputAction&) override {}
        int calls = 0;
    } first, second;
    Hub::SetCurrentInput(Dialogue);
    Hub::DialogueInput().AddCallbacks(&first);
    // Setting replaces the first receiver, and adding the second again must not register it twice.
    // A press brings it three calls; a double registration would make six.
    Hub::DialogueInput().SetCallbacks(&second);
    Hub::DialogueInput().AddCallbacks(&second);
    Seconds(0.5f);
    VirtualPlayer::Press("AgreeInDialog");
    Seconds(0.2f);
    EXPECT_EQ(first.calls, 0);
    EXPECT_EQ(second.calls, 3);
}

TEST(DeviceDetection, FollowsTheDeviceThatActsByPriorityAndIgnoresNudges) {
    TestHub game(Profile::Phone);
    Hub::InputActions()->Enable();
    // The device stays until another one really acts. A stick at 0.2 and a moved mouse do not
    // count, but 0.21 does. When several act in one frame, the gamepad goes before touch, touch
    // before the mouse and the mouse before the keyboard. A button pressed and released within one
    // frame still counts.
    const struct {
        std::vector<std::pair<const char*, float>> moves;
        Device expected;
    } frames[] = {
        {{{"<Keyboard>/w", 1}}, Device::Keyboard},
        {{{"<Gamepad>/leftStick", 0.2f}, {"<Mouse>/position", 90}}, Device::Keyboard},
        {{{"<Gamepad>/leftStick", 0.21f}}, Device::Gamepad},
        {{{"<Mouse>/leftButton", 1}, {"<Mouse>/leftButton", 0}, {"<Keyboard>/g", 1}}, Device::Mouse},
        {{{"<Touchscreen>/primaryTouch/press", 1}, {"<Mouse>/middleButton", 1}}, Device::Touch},
        {{{"<Touchscreen>/primaryTouch/press", 0}, {"<Touchscreen>/primaryTouch/press", 1}, {"<Gamepad>/start", 1}},
         Device::Gamepad},
    };
    for (const auto& [moves, expected] : frames) {
        for (const auto& [path, value] : moves)
            TestHub::Move(path, value);
        game.Frames();
        EXPECT_EQ(Hub::LastDetectedDevice(), expected) << moves[0].first;
    }
}

TEST(DeviceDetection, ADesktopStartsWithTheKeyboardAndNeverTurnsToTouch) {
    TestHub game;
    Hub::SetCurrentInput(Dialogue);
    // The same touch that would win on a phone is ignored here.
    TestHub::Move("<Touchscreen>/primaryTouch/press", 1);
    game.Frames();
    EXPECT_EQ(Hub::LastDetectedDevice(), Device::Keyboard);
    EXPECT_FALSE(Hub::IsTouchSupported());
}

TEST(DeviceDetection, KnowsAPadsFamilyAndAnOverrideHidesIt) {
    TestHub game;
    Hub::SetCurrentInput(Menu);
    game.Seconds(0.5f);
    int changes = 0;
    Hub::DetectedDeviceChanged.Subscribe([&](Device) { ++changes; });
    // Connects a new pad and lets its start button act for one frame, which makes it the detected
    // device.
    const auto pickUp = [&](DeviceDescription description) {
        const DeviceControl start{Input::AddDevice(description), &ControlLayout::Get("<Gamepad>/start")};
        Input::Queue(start, {1, 0});
        Input::Queue(start, {0, 0});
        game.Frames();
        return Hub::IsPlayStationGamepad();
    };
    EXPECT_TRUE(pickUp({.capabilities = R"({"vendorId" : 1356})"}));
    // 13560 begins with the digits of the id above, so the whole number has to be compared.
    EXPECT_FALSE(pickUp({.family = PadFamily::XInput, .capabilities = R"({"vendorId":13560})"}));
    Console::Run("Input.PadGlyphs PS");
    EXPECT_EQ(game.log.Take("[Input] Gamepad glyphs: PlayStation (ps)"), 1);
    // The changes are the first pad, the pad of another family, and the override. After that a new
    // pad alters nothing, as the glyphs are fixed to PlayStation.
    EXPECT_EQ(changes, 3);
    EXPECT_TRUE(pickUp({.family = PadFamily::DualShock}));
    EXPECT_EQ(changes, 3);
    EXPECT_EQ(game.log.Take("[Input] Added frame="), 3);
}

} // namespace
} // namespace test
