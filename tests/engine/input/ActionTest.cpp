/*
 * Feeds control values to virtual devices and checks which events an action raises, and in which
 * frame. The fixture's actions write one letter for each event into a shared string: s for
 * started, p for performed, c for canceled. Queue only puts a value in line, and nothing is heard
 * before a frame runs, so Move queues, runs one frame and hands over that frame's letters. Tests
 * that read the string directly get all that has gathered since it was last taken.
 */
#include "engine/input/ActionSet.h"
#include "engine/input/Fingers.h"
#include "engine/input/Input.h"
#include "engine/platform/Screen.h"
#include "tests/support/AllocationCount.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

struct ActionTest : testing::Test, TestGame {
    InputAction& Add(ActionType type, std::vector<Binding> bindings, const char* processors = "",
                     const char* interactions = "") {
        InputAction& action = map.Add("Action", type, "", processors, interactions);
        action.Bindings() = std::move(bindings);
        // Subscribed before a test adds handlers of its own, and the action is enabled last, when
        // bindings and listeners are in place.
        action.started.Subscribe([this](InputAction&) { heard += 's'; });
        action.performed.Subscribe([this](InputAction&) { heard += 'p'; });
        action.canceled.Subscribe([this](InputAction&) { heard += 'c'; });
        action.Enable();
        return action;
    }
    void Queue(std::string_view path, float x, float y = 0) {
        const Control& control = ControlLayout::Get(path);
        // Aims at the current device of the control's kind, so a device of that kind must have
        // been added before.
        Input::Queue({Input::Current(control.kind), &control}, {x, y});
    }
    // The events of the frame in which it moves.
    std::string Move(std::string_view path, float x, float y = 0) {
        Queue(path, x, y);
        return NextEvents();
    }
    std::string NextEvents() {
        Frames();
        return std::exchange(heard, "");
    }

    Ref<InputDevice> pad = Input::AddDevice({.kind = DeviceKind::Gamepad});
    Ref<InputDevice> keyboard = Input::AddDevice({.kind = DeviceKind::Keyboard});
    Ref<InputDevice> mouse = Input::AddDevice({.kind = DeviceKind::Mouse});
    ActionSet set;
    // Refers into set, which therefore has to be declared first. Several tests also hold
    // references to actions while they add more to this map.
    ActionMap& map = set.AddMap("Map");
    std::string heard;
};

Binding To(std::string_view path) {
    return Binding::ToControl(path);
}

Binding Composite(std::string_view kind, std::vector<std::pair<const char*, const char*>> parts) {
    Binding binding = Binding::Composite(kind);
    for (const auto& [role, path] : parts)
        binding.AddPart(role, path);
    return binding;
}

TEST_F(ActionTest, AButtonPerformsOnceForEachPressAlsoWhenItTremblesOrIsOverWithinAFrame) {
    InputAction& action = Add(ActionType::Button, {To("<Gamepad>/leftStick/down"), To("<Gamepad>/{Submit}")});
    // The press counts from somewhere above 0.3 up to 0.5 and lasts until below 0.45, so trembling
    // around the press point gives no second one. At 0.2 it is released but not yet canceled,
    // which is why -1 performs again without a new start.
    const std::pair<float, const char*> steps[] = {{-0.3f, "s"}, {-0.5f, "p"}, {-0.45f, ""}, {-0.6f, ""},
                                                   {-0.2f, ""},  {-1, "p"},    {1, "c"},     {0, ""}};
    for (const auto& [y, events] : steps)
        EXPECT_EQ(Move("<Gamepad>/leftStick", 0, y), events) << y;

    // The press and its release are both queued before the frame, and neither may be lost.
    Queue("<Gamepad>/buttonSouth", 1);
    EXPECT_EQ(Move("<Gamepad>/buttonSouth", 0), "spc");
    EXPECT_TRUE(action.WasPressedThisFrame() && action.WasPerformedThisFrame() && !action.IsPressed());
    Frames();
    EXPECT_FALSE(action.WasPressedThisFrame() || action.WasPerformedThisFrame());
}

TEST_F(ActionTest, DisablingCancelsAndOnlyAValueSamplesItsControlWhenEnabled) {
    InputAction& button = Add(ActionType::Button, {To("<Keyboard>/space"), To("<Keyboard>/enter")});
    InputAction& value = Add(ActionType::Value, {To("<Gamepad>/rightTrigger")});
    Move("<Keyboard>/space", 1);
    Move("<Keyboard>/enter", 1);
    Move("<Gamepad>/rightTrigger", 0.7f);
    map.Disable();
    EXPECT_EQ(NextEvents(), "cc");
    EXPECT_EQ(value.Value(), 0);

    map.Enable();
    EXPECT_EQ(value.Value(), 0.7f);
    // Both letters come from the value, which reads its trigger as soon as it is enabled. The
    // button's keys are still down from before, and it stays silent until a new press.
    EXPECT_EQ(NextEvents(), "sp");
    EXPECT_EQ(Move("<Keyboard>/enter", 0), "");
    EXPECT_FALSE(button.IsPressed());
}

TEST_F(ActionTest, AnActionEnabledByAHandlerDoesNotHearThatPressAndAFailingHandlerHarmsNobody) {
    InputAction& first = Add(ActionType::Button, {To("<Keyboard>/space")});
    InputAction& second = Add(ActionType::Button, {To("<Keyboard>/space")});
    InputAction& third = Add(ActionType::Button, {To("<Keyboard>/space")});
    second.Disable();
    // Runs in the middle of the same press: second is enabled too late to hear it, and the
    // exception must not keep third from its turn.
    first.performed.Subscribe([&](InputAction&) {
        second.Enable();
        throw std::runtime_error("oops");
    });
    Move("<Keyboard>/space", 1);
    EXPECT_FALSE(second.IsPressed());
    EXPECT_TRUE(third.WasPerformedThisFrame());
    // The exception ends up in the log, from where the test takes it.
    EXPECT_EQ(log.Take("oops"), 1);
}

// Here two presses of one key follow each other quickly, and an action enabled between them must
// not take the second one for itself.
TEST_F(ActionTest, TheSecondPressOfADoubleOneCountsOnlyForWhatTheFirstOneMet) {
    const auto press = [this](std::string_view path, float seconds) {
        for (const float value : {1, 0}) {
            Queue(path, value);
            if (path == "<Keyboard>/e")
                Queue("<Keyboard>/#(E)", value); // a letter's key tells both
            Frames();
        }
        Seconds(seconds);
    };
    InputAction& met = Add(ActionType::Button, {To("<Keyboard>/e")});
    InputAction& come = Add(ActionType::Button, {To("<Keyboard>/e"), To("<Keyboard>/space")});
    std::string performed;
    met.performed.Subscribe([&](InputAction&) { performed += 'm'; });
    come.performed.Subscribe([&](InputAction&) { performed += 'c'; });
    come.Disable();
    // Only met is enabled, so only it may hear the next press of the same key, even though come is
    // enabled by then.
    press("<Keyboard>/e", 0.1f);
    come.Enable();
    press("<Keyboard>/e", 0);
    EXPECT_EQ(performed, "mm");
    press("<Keyboard>/space", 0); // another button is pressed as it is meant
    press("<Keyboard>/e", 0.5f);
    EXPECT_EQ(performed, "mmcmc");

    met.Disable();
    come.Disable();
    // A first press that met no action leaves nothing to protect, so the second one goes to come.
    press("<Keyboard>/e", 0.1f); // which meets nothing
    come.Enable();
    press("<Keyboard>/e", 0);
    EXPECT_EQ(performed, "mmcmcc");
}

TEST_F(ActionTest, CompositesCombineTheirPartsAndTheStrongestBindingWins) {
    const std::vector<std::pair<const char*, const char*>> keys = {
        {"up", "<Keyboard>/w"}, {"up", "<Keyboard>/upArrow"}, {"down", "<Keyboard>/s"}, {"right", "<Keyboard>/d"}};
    InputAction& round =
        Add(ActionType::Value, {To("<Gamepad>/leftStick"), Composite("2DVector", keys)}, "StickDeadzone(min=0.3)");
    InputAction& square = Add(ActionType::Value, {Composite("2DVector(mode=1)", keys)});
    EXPECT_EQ(Move("<Gamepad>/leftStick", -0.3f), "");
    Move("<Gamepad>/leftStick", -0.65f);
    // The deadzone maps the range from 0.3 to 1 onto 0 to 1: 0.35 of 0.7 is 0.5.
    EXPECT_NEAR(round.Value(), -0.5f, 1e-6f);

    for (const char* key : {"<Keyboard>/w", "<Keyboard>/upArrow", "<Keyboard>/d"})
        Move(key, 1);
    // Two keys for the same side count once, and up with right is brought to length 1, so each
    // part is the root of a half. That is stronger than the stick's 0.5, so the keyboard drives
    // the action.
    EXPECT_NEAR(round.Vector().y, std::sqrt(0.5f), 1e-6f);
    EXPECT_EQ(round.ActiveControl().device, keyboard);
    // Without that shortening both parts stay 1. The opposite key then cancels up and leaves right
    // alone.
    EXPECT_EQ(square.Vector(), Vec2(1, 1));
    Move("<Keyboard>/s", 1);
    EXPECT_EQ(square.Vector(), Vec2(1, 0));
}

TEST_F(ActionTest, AStickPushedAskewPressesOneSideAndStillSteersInFull) {
    InputAction& steering = Add(ActionType::Value, {Composite("1DAxis", {{"negative", "<Gamepad>/leftStick/left"},
                                                                         {"positive", "<Gamepad>/leftStick/right"}})});
    InputAction& press = Add(ActionType::Button, {To("<Gamepad>/leftStick/right")});
    // The stick leans more up or down than sideways each time, so its right side isn't pressed,
    // even at 0.6, while the axis still gets the full sideways value.
    for (const Vec2& askew : {Vec2(0.4f, 0.6f), {0.6f, 0.9f}, {-0.3f, -0.6f}}) {
        Move("<Gamepad>/leftStick", askew.x, askew.y);
        EXPECT_EQ(steering.Value(), askew.x);
        EXPECT_FALSE(press.IsPressed());
    }
}

TEST_F(ActionTest, MouseMotionAddsUpForOneFrameAndCountsOnlyWithItsModifier) {
    Binding drag = Composite("OneModifier", {{"Modifier", "<Mouse>/rightButton"}});
    drag.AddPart("Binding", "<Mouse>/delta", "Scale(factor=0.5),InvertVector2");
    InputAction& action = Add(ActionType::Value, {drag});
    // Moved without the button held, so it is dropped and must not turn up in the later sum.
    EXPECT_EQ(Move("<Mouse>/delta", 8, 8), "");
    Queue("<Mouse>/rightButton", 1);
    Queue("<Mouse>/delta", 4, 0);
    Move("<Mouse>/delta", 6, -2);
    // The two motions add up to 10, -2, are halved to 5, -1 and then inverted.
    EXPECT_EQ(action.Vector(), Vec2(-5, 1));
    // Motion belongs to its own frame, so the action falls back to nothing in the next one.
    EXPECT_EQ(NextEvents(), "c");
}

TEST_F(ActionTest, AHoldPerformsAfterItsTimeAlsoWhileTimeIsFrozen) {
    InputAction& action = Add(ActionType::Button, {To("<Keyboard>/space")}, "", "Hold");
    Clock::SetTimeScale(0);
    EXPECT_EQ(Move("<Keyboard>/space", 1), "s");
    Seconds(0.4f);
    // Half of the hold is over after 0.4 seconds, so the whole takes 0.8.
    EXPECT_NEAR(action.HoldFraction(), 0.5f, 0.01f);
    EXPECT_EQ(Move("<Keyboard>/space", 0), "c");
    Move("<Keyboard>/space", 1);
    Seconds(1);
    // The start was already taken with the result of Move, so only the performing is left.
    EXPECT_EQ(heard, "p");
}

TEST_F(ActionTest, EachFingerThatLandsIsAPressOfItsOwnWhileOthersRest) {
    const Ref<InputDevice> screen = Input::AddDevice({.kind = DeviceKind::Touchscreen});
    Add(ActionType::Button, {To("<Touchscreen>/primaryTouch/press"), To("<Touchscreen>/primaryTouch/tap")});
    Fingers fingers;
    fingers.Move(screen, 7, {5, 5});
    EXPECT_EQ(NextEvents(), "sp");
    fingers.Move(screen, 8, {300, 300});
    // The first finger never left, so its press has to be canceled before the second can start its
    // own.
    EXPECT_EQ(NextEvents(), "csp");
    fingers.Move(screen, 7, {6, 6});
    EXPECT_EQ(NextEvents(), "");
    EXPECT_EQ(Input::Pointer().position, Vec2(300, 300));
    fingers.Lift(screen, 8);
    // The release cancels, and the tap bound beside the press then gives a short press of its own.
    // The finger still resting brings no new one.
    EXPECT_EQ(NextEvents(), "cspc");
    EXPECT_TRUE(fingers.IsDown(7));
}

TEST_F(ActionTest, AThumbThatCarriesTheDevicePressesButHoldsNothing) {
    const Ref<InputDevice> screen = Input::AddDevice({.kind = DeviceKind::Touchscreen});
    const Binding touch = To("<Touchscreen>/primaryTouch/press");
    Add(ActionType::Button, {touch});
    const InputAction& hold = Add(ActionType::Button, {touch}, "", "Hold");
    Fingers fingers;
    const float width = float(Screen::Width());
    // Near either edge of the screen a touch is taken for a thumb that holds the device. It still
    // presses, but the action with the hold doesn't start, hence "sp" and not "spsp".
    for (const auto& [x, holds] : {std::pair(20.0f, false), {width / 2, true}, {width - 20, false}}) {
        fingers.Move(screen, 1, {x, 300});
        Seconds(1);
        EXPECT_EQ(heard, holds ? "spsp" : "sp") << x;
        EXPECT_EQ(hold.HoldFraction(), holds) << x;
        fingers.Lift(screen, 1);
        NextEvents();
    }

    fingers.Move(screen, 1, {width / 2, 300});
    Seconds(0.4f);
    fingers.Move(screen, 2, {20, 300}); // grips it anew
    Seconds(0.3f);
    // The thumb that lands meanwhile doesn't restart the hold: 0.7 of 0.8 seconds is about 0.88.
    EXPECT_GT(hold.HoldFraction(), 0.7f);
    fingers.Lift(screen, 1);
    Seconds(0.3f);
    // With the first finger gone only the thumb is left, and a thumb can't carry a hold on.
    EXPECT_EQ(hold.HoldFraction(), 0);
}

TEST_F(ActionTest, OverridesRestrictionsAndLostDevicesCutAnActionOff) {
    InputAction& action = Add(ActionType::PassThrough, {To("<Gamepad>/rightTrigger")});
    // An empty path silences the binding, and taking the override away brings its own path back.
    action.Bindings()[0].Override(0, "");
    EXPECT_EQ(Move("<Gamepad>/rightTrigger", 0.1f), "");
    action.Bindings()[0].Override(0, std::nullopt);
    set.RestrictTo({{keyboard}});
    EXPECT_EQ(Move("<Gamepad>/rightTrigger", 0.2f), "");
    set.RestrictTo(std::nullopt);
    EXPECT_EQ(Move("<Gamepad>/rightTrigger", 0.3f), "p");

    // The value is still waiting when the device goes, and must not reach the action in the frame
    // that follows.
    Queue("<Gamepad>/rightTrigger", 1);
    Input::RemoveDevice(pad);
    Frames();
    EXPECT_EQ(action.Value(), 0);
}

TEST_F(ActionTest, SteadyInputAllocatesNothing) {
    // Made without the fixture's listeners, so that their strings don't enter the count.
    InputAction& action = map.Add("Steer", ActionType::Value);
    action.Bindings() = {To("<Gamepad>/leftStick")};
    action.Enable();
    Frames(2); // the start's own work
    // Lets the first movement do what is done only once, before the counting begins.
    Move("<Gamepad>/leftStick", 0.1f);
    const AllocationCount allocations;
    Move("<Gamepad>/leftStick", 0.2f);
    EXPECT_EQ(allocations.Get(), 0u);
}

TEST(Binding, RefusesWhatDoesNotExist) {
    // A faulty binding is refused when it is made, not when it is first used, so these tests need
    // neither a game nor a device.
    EXPECT_THROW(To("<Gamepad>/nose"), std::invalid_argument);
    EXPECT_THROW(Binding::Composite("3DVector"), std::invalid_argument);
    for (const char* processors : {"Blur", "Scale(factor=", "Scale(factor=x)", "Scale(2)"})
        EXPECT_THROW(Binding::ToControl("<Mouse>/delta", processors), std::invalid_argument) << processors;
}

} // namespace
} // namespace test
