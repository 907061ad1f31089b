/*
 * Feeds the input service with what SDL reports of keyboard, mouse, fingers and pads. Start
 * subscribes Handle to the window's events; Handle passes them to functions that look up a control
 * by name and queue its new value, so no control is moved from here directly. s_State keeps the
 * devices, the open pads and the focus, which decides whether keyboard and mouse are enabled and
 * whether movements of pads are passed on. Stop undoes this in an order that lets no event reach a
 * closed pad.
 */
#include "engine/input/SdlDevices.h"

#include "engine/core/Log.h"
#include "engine/input/Fingers.h"
#include "engine/input/Input.h"
#include "engine/input/KeyLetters.h"
#include "engine/input/PadWear.h"
#include "engine/input/X11Layouts.h"
#include "engine/platform/Screen.h"
#include "engine/platform/Window.h"

#include <SDL.h>

#include <map>

namespace engine {
namespace {

// Both Enter keys share one name and so move the same control.
constexpr std::pair<int, std::string_view> k_NamedKeys[] = {{SDL_SCANCODE_SPACE, "space"},
                                                            {SDL_SCANCODE_RETURN, "enter"},
                                                            {SDL_SCANCODE_KP_ENTER, "enter"},
                                                            {SDL_SCANCODE_ESCAPE, "escape"},
                                                            {SDL_SCANCODE_BACKSPACE, "backspace"},
                                                            {SDL_SCANCODE_TAB, "tab"},
                                                            {SDL_SCANCODE_DELETE, "delete"},
                                                            {SDL_SCANCODE_HOME, "home"},
                                                            {SDL_SCANCODE_END, "end"},
                                                            {SDL_SCANCODE_PAGEUP, "pageUp"},
                                                            {SDL_SCANCODE_PAGEDOWN, "pageDown"},
                                                            {SDL_SCANCODE_EQUALS, "equals"},
                                                            {SDL_SCANCODE_KP_PLUS, "numpadPlus"},
                                                            {SDL_SCANCODE_KP_MINUS, "numpadMinus"},
                                                            {SDL_SCANCODE_MINUS, "minus"},
                                                            {SDL_SCANCODE_UP, "upArrow"},
                                                            {SDL_SCANCODE_DOWN, "downArrow"},
                                                            {SDL_SCANCODE_LEFT, "leftArrow"},
                                                            {SDL_SCANCODE_RIGHT, "rightArrow"},
                                                            {SDL_SCANCODE_LSHIFT, "leftShift"},
                                                            {SDL_SCANCODE_RSHIFT, "rightShift"},
                                                            {SDL_SCANCODE_LCTRL, "leftCtrl"},
                                                            {SDL_SCANCODE_RCTRL, "rightCtrl"}};

constexpr std::pair<int, std::string_view> k_MouseButtons[] = {
    {SDL_BUTTON_LEFT, "leftButton"}, {SDL_BUTTON_RIGHT, "rightButton"}, {SDL_BUTTON_MIDDLE, "middleButton"}};

// The names go by place but the codes by letter, because of the label hint in Start: on a pad that
// has its A on the right, that A is still "buttonSouth".
constexpr std::pair<int, std::string_view> k_PadButtons[] = {{SDL_CONTROLLER_BUTTON_A, "buttonSouth"},
                                                             {SDL_CONTROLLER_BUTTON_B, "buttonEast"},
                                                             {SDL_CONTROLLER_BUTTON_X, "buttonWest"},
                                                             {SDL_CONTROLLER_BUTTON_Y, "buttonNorth"},
                                                             {SDL_CONTROLLER_BUTTON_START, "start"},
                                                             {SDL_CONTROLLER_BUTTON_BACK, "select"},
                                                             {SDL_CONTROLLER_BUTTON_LEFTSHOULDER, "leftShoulder"},
                                                             {SDL_CONTROLLER_BUTTON_RIGHTSHOULDER, "rightShoulder"},
                                                             {SDL_CONTROLLER_BUTTON_LEFTSTICK, "leftStickPress"},
                                                             {SDL_CONTROLLER_BUTTON_RIGHTSTICK, "rightStickPress"},
                                                             {SDL_CONTROLLER_BUTTON_DPAD_UP, "dpad/up"},
                                                             {SDL_CONTROLLER_BUTTON_DPAD_DOWN, "dpad/down"},
                                                             {SDL_CONTROLLER_BUTTON_DPAD_LEFT, "dpad/left"},
                                                             {SDL_CONTROLLER_BUTTON_DPAD_RIGHT, "dpad/right"}};

// Has no destructor: whoever drops an entry must close its controller first, as HandlePad and Stop
// do.
struct Pad {
    SDL_GameController* controller;
    Ref<InputDevice> device;
};

struct State {
    Ref<InputDevice> keyboard;
    Ref<InputDevice> mouse;
    // Null until the first finger touches.
    Ref<InputDevice> touchscreen;
    Fingers fingers;
    // By instance id, which a pad keeps while it is plugged in. The device index in SDL's "added"
    // events may come to mean another pad.
    std::map<SDL_JoystickID, Pad> pads;
    bool hasPadSupport = false;
    bool hasFocus = false;
    // While set, keyboard and mouse are disabled even with the focus.
    bool isLent = false;
};

State s_State;

// Gives an empty name for a code that isn't listed, such as a mouse's extra buttons.
std::string_view NameIn(std::span<const std::pair<int, std::string_view>> table, int code) {
    for (const auto& [listed, name] : table)
        if (listed == code)
            return name;
    return {};
}

// Controls that no layout has are passed over.
void Queue(Ref<InputDevice> device, std::string_view name, Vec2 value) {
    if (const Control* control = ControlLayout::Find(device->Kind(), name))
        Input::Queue({device, control}, value);
}

Vec2 ButtonValue(Uint8 state) {
    return {state == SDL_PRESSED ? 1.0f : 0.0f, 0.0f};
}

std::string KeyName(SDL_Scancode code) {
    // SDL numbers the digits 1 to 9, then 0.
    if (code >= SDL_SCANCODE_A && code <= SDL_SCANCODE_Z)
        return {static_cast<char>('a' + code - SDL_SCANCODE_A)};
    // The remainder makes the tenth key "0": the key of 9 gives 9 % 10, the one after it 10 % 10.
    if (code >= SDL_SCANCODE_1 && code <= SDL_SCANCODE_0)
        return std::to_string((code - SDL_SCANCODE_1 + 1) % 10);
    if (code >= SDL_SCANCODE_KP_1 && code <= SDL_SCANCODE_KP_0)
        return "numpad" + std::to_string((code - SDL_SCANCODE_KP_1 + 1) % 10);
    if (code >= SDL_SCANCODE_F1 && code <= SDL_SCANCODE_F12)
        return "f" + std::to_string(code - SDL_SCANCODE_F1 + 1);
    return std::string(NameIn(k_NamedKeys, code));
}

// Asks for what is typed at each place, the place being named by its American sign. It has to run
// again whenever the player changes the layout, which Handle sees to.
void ReadLayout() {
    KeyLetters::Layout layout;
    const auto read = [&](char key, int place) {
        const SDL_Keycode typed = SDL_GetKeyFromScancode(static_cast<SDL_Scancode>(place));
        // SDL sets this bit in codes that stand for no character. Such a key is stored as 0, which
        // KeyLetters takes for an accent.
        layout[key] = typed & SDLK_SCANCODE_MASK ? 0 : typed;
    };
    // SDL's scancodes for A to Z follow one another, so the letter's distance from 'A' finds its
    // place.
    for (char letter = 'A'; letter <= 'Z'; ++letter)
        read(letter, SDL_SCANCODE_A + letter - 'A');
    read('-', SDL_SCANCODE_MINUS);
    read('=', SDL_SCANCODE_EQUALS);
    KeyLetters::SetLayout(std::move(layout));
}

void HandleKey(const SDL_KeyboardEvent& key) {
    // A repeat brings no new state, for the key is down already.
    if (key.repeat)
        return;
    // A key is queued by its place and, if it types a letter from a to z, by that letter too. On a
    // French keyboard the key at the American Q moves "q" and "#(a)".
    Queue(s_State.keyboard, KeyName(key.keysym.scancode), ButtonValue(key.state));
    if (key.keysym.sym >= SDLK_a && key.keysym.sym <= SDLK_z)
        Queue(s_State.keyboard, std::string("#(") + static_cast<char>(key.keysym.sym) + ")", ButtonValue(key.state));
}

// SDL counts window units from the top; the game counts pixels from the bottom.
void MovePointer(Uint32 windowId, int x, int y) {
    // The id may belong to no window any more.
    SDL_Window* window = SDL_GetWindowFromID(windowId);
    if (!window)
        return;
    glm::ivec2 units, pixels;
    SDL_GetWindowSize(window, &units.x, &units.y);
    SDL_GetWindowSizeInPixels(window, &pixels.x, &pixels.y);
    // In a window of 800 by 600 units and 1600 by 1200 pixels, the point (100, 0) becomes (200,
    // 1198). The -1 puts the lowest row at 0.
    Queue(s_State.mouse, "position", Vec2(x, units.y - 1 - y) * Vec2(pixels) / Vec2(units));
}

PadFamily FamilyOf(SDL_GameController* controller) {
    switch (SDL_GameControllerGetType(controller)) {
    case SDL_CONTROLLER_TYPE_PS3:
    case SDL_CONTROLLER_TYPE_PS4:
    case SDL_CONTROLLER_TYPE_PS5:
        return PadFamily::DualShock;
    case SDL_CONTROLLER_TYPE_XBOX360:
    case SDL_CONTROLLER_TYPE_XBOXONE:
        return PadFamily::XInput;
    default:
        return PadFamily::Generic;
    }
}

// The devices made here all pass through this function, so none keeps the defaults of a virtual
// one, which would run on in the background.
Ref<InputDevice> AddDevice(DeviceDescription description) {
    description.interfaceName = "SDL";
    description.runsInBackground = false;
    return Input::AddDevice(std::move(description));
}

void OpenPad(int index) {
    // A pad can turn up twice: Start opens those it finds, and SDL also sends an "added" event for
    // them. Opening it again would make a second device for the same pad.
    if (s_State.pads.contains(SDL_JoystickGetDeviceInstanceID(index)))
        return;
    SDL_GameController* controller = SDL_GameControllerOpen(index);
    if (!controller) {
        Log::Warning("A pad could not be opened: {0}", SDL_GetError());
        return;
    }
    // May be null, from which no string may be made.
    const char* name = SDL_GameControllerName(controller);
    const std::string capabilities = "{\"vendorId\":" + std::to_string(SDL_GameControllerGetVendor(controller)) +
                                     ",\"productId\":" + std::to_string(SDL_GameControllerGetProduct(controller)) + "}";
    // The kind isn't given, since a gamepad is the default of the description.
    s_State.pads[SDL_JoystickGetDeviceInstanceID(index)] = {
        controller,
        AddDevice({.family = FamilyOf(controller), .product = name ? name : "", .capabilities = capabilities})};
}

void NamePadWithoutMapping(int index) {
    const char* name = SDL_JoystickNameForIndex(index);
    // Those that SDL has a mapping for are opened by OpenPad and need no warning.
    if (!name || SDL_IsGameController(index))
        return;
    // Room for the 32 hexadecimal digits of the 16 bytes and the closing zero.
    char id[33];
    SDL_JoystickGetGUIDString(SDL_JoystickGetDeviceGUID(index), id, sizeof id);
    Log::Warning("{0} can't be used, for SDL doesn't know which of its buttons is which (it has the id {1})", name, id);
}

void HandlePadAxis(const Pad& pad, int axis) {
    // SDL's range is -32768 to 32767, so the lower end comes out slightly beyond -1; the dead zone
    // cuts that to length 1.
    const auto read = [&](int which) {
        return SDL_GameControllerGetAxis(pad.controller, static_cast<SDL_GameControllerAxis>(which)) / 32767.0f;
    };
    if (axis == SDL_CONTROLLER_AXIS_TRIGGERLEFT || axis == SDL_CONTROLLER_AXIS_TRIGGERRIGHT) {
        Queue(pad.device, axis == SDL_CONTROLLER_AXIS_TRIGGERLEFT ? "leftTrigger" : "rightTrigger",
              {PadWear::TriggerPosition(read(axis)), 0.0f});
        return;
    }
    const bool isLeft = axis == SDL_CONTROLLER_AXIS_LEFTX || axis == SDL_CONTROLLER_AXIS_LEFTY;
    // Whichever axis moved, both are read, because the dead zone works on the length of the whole
    // vector. In SDL's enumeration the y axis follows the x axis of the same stick, hence x + 1,
    // and its y grows downwards, hence the minus.
    const int x = isLeft ? SDL_CONTROLLER_AXIS_LEFTX : SDL_CONTROLLER_AXIS_RIGHTX;
    const std::string_view stick = isLeft ? "leftStick" : "rightStick";
    Queue(pad.device, stick, PadWear::StickPosition(stick, {read(x), -read(x + 1)}));
}

void HandlePad(const SDL_Event& event, SDL_JoystickID id) {
    const auto found = s_State.pads.find(id);
    // Events may come for a pad that was never opened or has gone already.
    if (found == s_State.pads.end())
        return;
    const Pad& pad = found->second;
    // Stands before the test of the focus, so that a pad unplugged while another window is in
    // front is removed all the same.
    if (event.type == SDL_CONTROLLERDEVICEREMOVED) {
        Input::RemoveDevice(pad.device);
        SDL_GameControllerClose(pad.controller);
        // Has to come last, since `pad` refers into this entry.
        s_State.pads.erase(found);
    } else if (!s_State.hasFocus) {
        // What is dropped here, CatchUpWith makes up for when the focus returns.
        return;
    } else if (event.type == SDL_CONTROLLERAXISMOTION) {
        HandlePadAxis(pad, event.caxis.axis);
    } else {
        Queue(pad.device, NameIn(k_PadButtons, event.cbutton.button), ButtonValue(event.cbutton.state));
    }
}

// What moved while another window was in front. A button that went down there was pressed for somebody else.
void CatchUpWith(const Pad& pad) {
    // One axis for each stick is enough, as HandlePadAxis reads its other one too.
    for (const int axis : {SDL_CONTROLLER_AXIS_LEFTX, SDL_CONTROLLER_AXIS_RIGHTX, SDL_CONTROLLER_AXIS_TRIGGERLEFT,
                           SDL_CONTROLLER_AXIS_TRIGGERRIGHT})
        HandlePadAxis(pad, axis);
    // Only releases are queued. A button held since before stays down, and one that was pressed
    // meanwhile stays at rest until it is let go and pressed again.
    for (const auto& [button, name] : k_PadButtons)
        if (!SDL_GameControllerGetButton(pad.controller, static_cast<SDL_GameControllerButton>(button)))
            Queue(pad.device, name, Vec2(0.0f));
}

void HandleFinger(const SDL_TouchFingerEvent& finger) {
    if (SDL_GetTouchDeviceType(finger.touchId) != SDL_TOUCH_DEVICE_DIRECT) // a touch pad moves the mouse
        return;
    // Made by the first finger, so a machine that is never touched has no touchscreen among its
    // devices.
    if (!s_State.touchscreen)
        s_State.touchscreen = AddDevice({.kind = DeviceKind::Touchscreen, .product = "Touchscreen"});
    // SDL gives fractions of the window from the top: y = 0.25 on a height of 1000 becomes 750
    // from the bottom.
    s_State.fingers.Move(s_State.touchscreen, finger.fingerId,
                         Vec2(finger.x, 1 - finger.y) * Vec2(Screen::Width(), Screen::Height()));
    // Comes after Move, so that the finger is lifted at the last place it was seen.
    if (finger.type == SDL_FINGERUP)
        s_State.fingers.Lift(s_State.touchscreen, finger.fingerId);
}

void UpdateEnabledDevices() {
    // There are no devices before Start and after Stop, though LendKeyboardAndMouse may be called
    // then.
    if (!s_State.keyboard)
        return;
    Input::SetDeviceEnabled(s_State.keyboard, s_State.hasFocus && !s_State.isLent);
    Input::SetDeviceEnabled(s_State.mouse, s_State.hasFocus && !s_State.isLent);
}

// Pads stay as they were, as the game does: whatever is held all the while holds on, and doesn't act anew.
void SetFocused(bool hasFocus) {
    s_State.hasFocus = hasFocus;
    // Reads hasFocus, so it has to follow the assignment.
    UpdateEnabledDevices();
    // On losing the focus nothing is queued for the pads, so they keep their last state.
    if (!hasFocus)
        return;
    SDL_GameControllerUpdate(); // a pad that was only just plugged in would seem to have its triggers half way
    for (const auto& [id, pad] : s_State.pads)
        CatchUpWith(pad);
}

void Handle(const SDL_Event& event) {
    switch (event.type) {
    case SDL_KEYDOWN:
    case SDL_KEYUP:
        return HandleKey(event.key);
    case SDL_KEYMAPCHANGED:
        return ReadLayout();
    case SDL_SYSWMEVENT:
        return X11Layouts::Handle(event);
    case SDL_MOUSEMOTION:
        MovePointer(event.motion.windowID, event.motion.x, event.motion.y);
        // In window units and not in pixels, unlike the position; the minus makes upwards
        // positive.
        return Queue(s_State.mouse, "delta", Vec2(event.motion.xrel, -event.motion.yrel));
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        // Queued ahead of the button, so that a click counts where it happened even if no motion
        // was reported before it.
        MovePointer(event.button.windowID, event.button.x, event.button.y);
        return Queue(s_State.mouse, NameIn(k_MouseButtons, event.button.button), ButtonValue(event.button.state));
    case SDL_MOUSEWHEEL:
        // The precise values keep the fractions of a notch that smooth wheels and touch pads send.
        return Queue(s_State.mouse, "scroll", Vec2(event.wheel.preciseX, event.wheel.preciseY));
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
        return HandleFinger(event.tfinger);
    // SDL sends this for pads with a mapping as well, and a controller event besides. In both
    // "added" events `which` is a device index, whereas in the other pad events it is the instance
    // id.
    case SDL_JOYDEVICEADDED:
        return NamePadWithoutMapping(event.jdevice.which);
    case SDL_CONTROLLERDEVICEADDED:
        return OpenPad(event.cdevice.which);
    case SDL_CONTROLLERDEVICEREMOVED:
        return HandlePad(event, event.cdevice.which);
    case SDL_CONTROLLERAXISMOTION:
        return HandlePad(event, event.caxis.which);
    case SDL_CONTROLLERBUTTONDOWN:
    case SDL_CONTROLLERBUTTONUP:
        return HandlePad(event, event.cbutton.which);
    case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED || event.window.event == SDL_WINDOWEVENT_FOCUS_LOST)
            SetFocused(event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED);
    }
}

} // namespace

// The window has to exist by now, as its handle is used here.
void SdlDevices::Start() {
    Window::EventReceived.Subscribe(&Handle);
    s_State.hasFocus = SDL_GetKeyboardFocus(); // the game may start while another window is in front
    s_State.keyboard = AddDevice({.kind = DeviceKind::Keyboard, .product = "Keyboard"});
    s_State.mouse = AddDevice({.kind = DeviceKind::Mouse, .product = "Mouse"});
    X11Layouts::Watch(Window::Handle());
    // The event for a changed layout tells only of later changes, so the present one is read here.
    ReadLayout();
    SDL_StopTextInput(); // SDL starts with it on, and then an input method takes the keys that drive
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"); // else a finger would press twice

    // A button does what its letter stands for in the game's pictures, also on pads that have B where others have A.
    SDL_SetHint(SDL_HINT_GAMECONTROLLER_USE_BUTTON_LABELS, "1");
    SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1"); // else SDL misses what it is asked for afterwards
    // Started after the hints, so that they hold from the first pad on. The result is kept because
    // Stop may only quit what was started; without pads the game runs on.
    s_State.hasPadSupport = SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER) == 0;
    if (!s_State.hasPadSupport)
        Log::Warning("Pads cannot be used: {0}", SDL_GetError());
    // Pads without a mapping are passed over here; NamePadWithoutMapping reports them when their
    // event arrives. On an error the count is negative and the loop doesn't run.
    for (int index = 0; index < SDL_NumJoysticks(); ++index)
        if (SDL_IsGameController(index))
            OpenPad(index);
}

void SdlDevices::Stop() {
    // Comes first, so that no event meets a pad that is closed below.
    Window::EventReceived.Unsubscribe(&Handle);
    // The controllers must be closed while SDL's pad support is still running.
    for (const auto& [id, pad] : s_State.pads)
        SDL_GameControllerClose(pad.controller);
    if (s_State.hasPadSupport)
        SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
    s_State = {};
    // Pictures of keys show the American signs again.
    KeyLetters::SetLayout({});
}

// Takes keyboard and mouse from the game's actions for as long as something else reads them, such
// as a text field, and gives them back with false.
void SdlDevices::LendKeyboardAndMouse(bool lent) {
    s_State.isLent = lent;
    UpdateEnabledDevices();
    // SDL sends typed text only while text input is on. It is turned off again on return, for the
    // reason given in Start.
    if (s_State.keyboard)
        lent ? SDL_StartTextInput() : SDL_StopTextInput();
}

} // namespace engine
