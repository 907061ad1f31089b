/*
 * Feeds SDL events and a virtual pad into a windowed game and checks what the controls, the
 * pointer, the fingers and the console make of them. GameWithDevices queues events and runs
 * frames; Read then finds a control by its path and asks the current device of its kind. Both
 * checks change state that SDL keeps for the whole process, and their steps build on one another:
 * a key or axis stays as it was last set.
 */
#include "engine/console/ConsoleWindow.h"
#include "engine/input/Fingers.h"
#include "engine/input/Input.h"
#include "engine/platform/Screen.h"
#include "tests/support/OwnProcess.h"
#include "tests/support/WindowedGame.h"

namespace test {
namespace {

struct GameWithDevices : WindowedGame {
    GameWithDevices() { Frames(); }

    // Queues the whole list first, so no frame runs between events that are sent together.
    void Send(std::initializer_list<SDL_Event> events) {
        for (const SDL_Event& event : events)
            PushEvent(event);
        Frames(2);
    }
    void Send(const SDL_Event& event) { Send({event}); }
    void Key(Uint8 state, SDL_Scancode place, SDL_Keycode typed = 0) {
        Send({.key = {.type = state ? SDL_KEYDOWN : SDL_KEYUP, .state = state, .keysym = {place, typed}}});
    }
    void Tap(SDL_Scancode place) {
        Key(SDL_PRESSED, place);
        Key(SDL_RELEASED, place);
    }
};

Vec2 Read(std::string_view path) {
    const Control& control = ControlLayout::Get(path);
    return Input::Current(control.kind)->Read(control);
}

void UseKeysMouseAndPad() {
    GameWithDevices game;
    // This key sits where W is but types z, so the path by place and the path by letter must both
    // find it.
    game.Key(SDL_PRESSED, SDL_SCANCODE_W, SDLK_z);
    game.Key(SDL_PRESSED, SDL_SCANCODE_KP_0);
    // Only the keypad's Enter goes down, yet the path of the main one must read 1 too.
    game.Key(SDL_PRESSED, SDL_SCANCODE_KP_ENTER);
    for (const char* path :
         {"<Keyboard>/w", "<Keyboard>/#(Z)", "<Keyboard>/numpad0", "<Keyboard>/enter", "<Keyboard>/numpadEnter"})
        EXPECT_EQ(Read(path).x, 1) << path;

    // SDL counts y down from the top and the pointer counts up, so 9 becomes 350.
    game.Send({.button = {SDL_MOUSEBUTTONDOWN, 0, 0, 0, SDL_BUTTON_LEFT, SDL_PRESSED, 1, 0, 100, 9}});
    EXPECT_TRUE(Input::Pointer().isDown);
    EXPECT_EQ(Input::Pointer().position, Vec2(100, 350));

    // A pad plays for whatever other window was in front when the game started. Some releases of SDL give the focus at
    // once to a window that nobody sees.
    const bool hasFocus = SDL_GetKeyboardFocus();
    const int index = SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_GAMECONTROLLER, SDL_CONTROLLER_AXIS_MAX,
                                                SDL_CONTROLLER_BUTTON_MAX, 0);
    SDL_Joystick* pad = SDL_JoystickOpen(index);
    game.Frames(2);
    for (const Uint8 state : {SDL_PRESSED, SDL_RELEASED}) {
        SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_A, state);
        game.Frames(2);
        EXPECT_EQ(Read("<Gamepad>/buttonSouth").x, hasFocus && state == SDL_PRESSED);
    }

    // The game stands still in between.
    const SDL_Event lost{.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_FOCUS_LOST}};
    const SDL_Event gained{.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_FOCUS_GAINED}};
    // W has been held since the start and no release is sent, so the loss of focus must let go of
    // it.
    game.Send({lost, gained});
    EXPECT_EQ(Read("<Keyboard>/w").x, 0);

    SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_LEFTY, -32768);
    SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_RIGHTX, 11000);       // at rest, but worn
    // Over the whole way of a trigger, -26300 is about 0.1 and 26300 about 0.9; they must read
    // exactly 0 and 1.
    SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_TRIGGERLEFT, -26300); // of -32768 to 32767
    SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_TRIGGERRIGHT, 26300);
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_A, SDL_PRESSED);
    game.Frames(2);
    for (const char* path : {"<Gamepad>/leftStick/up", "<Gamepad>/rightTrigger", "<Gamepad>/buttonSouth"})
        EXPECT_EQ(Read(path).x, 1) << path;
    for (const char* path : {"<Gamepad>/rightStick", "<Gamepad>/leftTrigger"})
        EXPECT_EQ(Read(path), Vec2(0)) << path;

    // While another window is in front one pedal stays down and another goes down, and so do two buttons.
    int presses = 0;
    Input::AnyButtonPressed.Subscribe([&] { ++presses; });
    PushEvent(lost);
    // Polling without a frame tells the game of the lost focus before the pad changes.
    Window::PollEvents();
    SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_LEFTY, 0);
    SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_TRIGGERLEFT, 32767);
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_B, SDL_PRESSED);
    Window::PollEvents();
    game.Send(gained);
    // Axes count as they stand on return, so the stick is at rest and the new pedal is down. Of
    // the buttons, A was held before and still counts, while B went down in between and doesn't.
    for (const auto& [path, value] : {std::pair("<Gamepad>/leftStick/up", 0),
                                      {"<Gamepad>/rightTrigger", 1},
                                      {"<Gamepad>/leftTrigger", 1},
                                      {"<Gamepad>/buttonSouth", 1},
                                      {"<Gamepad>/buttonEast", 0}})
        EXPECT_EQ(Read(path).x, value) << path;
    EXPECT_EQ(presses, 1); // the pedal's
    // From fully down the pedal eases to about 0.64 of its way, then 0.68 and 0.65; such wavering
    // must not count as a new press.
    for (const int resting : {9000, 12000, 10000}) {
        SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_TRIGGERLEFT, Sint16(resting));
        game.Frames(2);
    }
    EXPECT_EQ(presses, 1) << "a finger never rests quite still";

    // The Ref does not keep the device alive, so it turns empty once the pad is gone.
    const Ref<InputDevice> device = Input::Current(DeviceKind::Gamepad);
    SDL_JoystickDetachVirtual(index);
    game.Frames(2);
    EXPECT_FALSE(device);

    SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_UNKNOWN, 2, 2, 0);
    game.Frames(2);
    EXPECT_EQ(game.log.Take("SDL doesn't know which of its buttons is which"), 1);

    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "1"); // then SDL has a touchscreen of its own
    for (const Uint32 type : {SDL_FINGERDOWN, SDL_FINGERUP}) {
        // y runs down in SDL and up in the game, so 0.25 becomes 0.75. The position must still be
        // there after the finger lifts.
        SDL_Event finger{.tfinger = {.type = type, .touchId = SDL_MOUSE_TOUCHID, .x = 0.5f, .y = 0.25f}};
        SDL_PushEvent(&finger);
        game.Frames(2);
        EXPECT_EQ(Fingers::Read(0).isPressed, type == SDL_FINGERDOWN);
        EXPECT_EQ(Fingers::Read(0).position, Vec2(0.5f, 0.75f) * Vec2(Screen::Width(), Screen::Height()));
    }
}

void TypeIntoTheConsole() {
    GameWithDevices game;
    EXPECT_FALSE(SDL_IsTextInputActive()); // or an input method would take the keys that drive
    game.Tap(SDL_SCANCODE_GRAVE);
    ASSERT_TRUE(ConsoleWindow::IsVisible());
    EXPECT_TRUE(SDL_IsTextInputActive());
    // While the console is open, a key that goes down must not reach the controls.
    game.Key(SDL_PRESSED, SDL_SCANCODE_W);
    EXPECT_EQ(Read("<Keyboard>/w").x, 0);
    game.Send({.text = {.type = SDL_TEXTINPUT, .text = "print prefs.x"}});
    game.Tap(SDL_SCANCODE_RETURN);
    EXPECT_EQ(game.log.Take("prefs.x = none"), 1);
    // Up brings back the last line, so Return runs it a second time.
    game.Tap(SDL_SCANCODE_UP);
    game.Tap(SDL_SCANCODE_RETURN);
    EXPECT_EQ(game.log.Take("prefs.x = none"), 1);
    game.Tap(SDL_SCANCODE_GRAVE);
    EXPECT_FALSE(ConsoleWindow::IsVisible() || SDL_IsTextInputActive());
}

TEST(SdlDevices, KeysMouseAndPadsReachTheirControls) {
    ExpectToPassAlone(UseKeysMouseAndPad);
}

TEST(ConsoleWindow, TakesTheKeyboardAndRunsWhatIsTyped) {
    ExpectToPassAlone(TypeIntoTheConsole);
}

} // namespace
} // namespace test
