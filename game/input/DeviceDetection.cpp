/*
 * Turns input action events into one current kind of device. OnActionChange marks what acted in a
 * per-frame record; ResolveDetectedDevice takes and empties that record and hands a single winner
 * to UpdateLastDetectedDevice, which stores it and raises the event if the kind or the PlayStation
 * glyphs changed. HookNotifications has to run first, or no action reaches the record. A forced
 * device replaces the detected one on resolving, while forced glyphs override the pad's when they
 * are read.
 */
#include "game/input/DeviceDetection.h"

#include "engine/console/Console.h"
#include "engine/input/Input.h"
#include "engine/platform/Platform.h"
#include "game/input/InputDiagnostics.h"
#include "game/input/StoreClientManager.h"

#include <map>
#include <regex>

namespace game {
namespace {

using InputDeviceType = DeviceDetection::InputDeviceType;

// The magnitude has to exceed this, so a stick resting slightly off centre, say at 0.1, doesn't
// switch the prompts to the gamepad.
constexpr float k_GamepadDetectionThreshold = 0.2f;
constexpr int k_SonyVendorId = 1356;

// The kinds of device that acted since the last frame.
struct FrameDevices {
    bool gamepad = false;
    bool keyboard = false;
    bool mouse = false;
    bool touch = false;
    bool playStation = false; // of the pad that acted last
};

struct State {
    InputDeviceType device = InputDeviceType::Gamepad;
    InputDeviceType forcedDevice = InputDeviceType::None;
    FrameDevices frame;
    bool playStation = false;
    std::optional<bool> forcedPlayStation;
    bool forcedSwitchGlyphs = false;
    std::map<int, bool> playStationDevices; // by device id
    bool touchLayoutDisabled = false;
    bool isHooked = false;
    bool initialDeviceDetected = false;
};

PerRun<State> s_State;

// The family is the cheap test and comes first. Other pads are judged by the vendor id in their
// capabilities text, and the answer is kept by device id, so the search runs once for each pad
// rather than on each action.
bool IsPlayStationDevice(const InputDevice& device) {
    // The closing word boundary keeps a longer number such as 13561 from matching 1356.
    static const std::regex s_SonyVendorPattern(Format(R"("vendorId"\s*:\s*{0}\b)", k_SonyVendorId));
    if (device.Description().family == PadFamily::DualShock)
        return true;
    const auto [known, isNew] = s_State.playStationDevices.try_emplace(device.Id());
    if (isNew)
        known->second = std::regex_search(device.Description().capabilities, s_SonyVendorPattern);
    return known->second;
}

bool IsPlayStationGamepadDevice(const InputDevice& pad) {
    return IsPlayStationDevice(pad) ||
           (pad.Description().family == PadFamily::XInput && StoreClientManager::IsPlayStationPadConnected());
}

void OnActionChange(InputAction& action, ActionPhase phase) {
    const DeviceControl& source = action.ActiveControl();
    if (phase == ActionPhase::Canceled || !source)
        return;
    FrameDevices& frame = s_State.frame;
    switch (source.device->Kind()) {
    case DeviceKind::Gamepad:
        if (source.Magnitude() > k_GamepadDetectionThreshold) {
            frame.gamepad = true;
            frame.playStation = IsPlayStationGamepadDevice(*source.device);
        }
        break;
    case DeviceKind::Keyboard:
        frame.keyboard = true;
        break;
    case DeviceKind::Mouse:
        // Moving the mouse doesn't count, only its buttons do. Or-ing keeps a click from being
        // wiped by a movement later in the same frame.
        frame.mouse |= source.control->IsButton();
        break;
    case DeviceKind::Touchscreen:
        frame.touch |= !s_State.touchLayoutDisabled;
        break;
    case DeviceKind::Custom:
        break;
    }
}

// The glyph family is read before anything is stored, to compare it afterwards. Going from an Xbox
// pad to a PlayStation pad keeps the kind at Gamepad but still raises the event, unless the glyphs
// are forced: then both reads give the forced value.
void UpdateLastDetectedDevice(InputDeviceType type, bool playStation) {
    const bool showedPlayStation = DeviceDetection::IsPlayStationGamepad();
    const bool isSameType = std::exchange(s_State.device, type) == type;
    s_State.playStation = playStation;
    if (!isSameType || DeviceDetection::IsPlayStationGamepad() != showedPlayStation)
        DeviceDetection::DetectedDeviceChanged.Raise(type);
}

void DisableTouchLayoutOnDesktop() {
    if (!Platform::IsMobile())
        DeviceDetection::DisableTouchLayout();
}

} // namespace

STARTUP_HOOK(BeforeFirstScene, DisableTouchLayoutOnDesktop);

CONSOLE_COMMAND("Input.PadGlyphs", "MODE", "Forces gamepad glyphs. Arg: auto, ps, xbox or switch.") {
    DeviceDetection::DebugPadGlyphs(line.Text(0));
}

InputDeviceType DeviceDetection::LastDetectedDevice() {
    return s_State.device;
}

bool DeviceDetection::LastInputWasTouch() {
    return s_State.device == InputDeviceType::Touch;
}

bool DeviceDetection::UseTouchLayout() {
    return !s_State.touchLayoutDisabled && LastInputWasTouch();
}

bool DeviceDetection::UseTouchHints() {
    return UseTouchLayout();
}

// Asks whether a touchscreen is present, not whether it was used last, as UseTouchLayout does.
bool DeviceDetection::IsTouchSupported() {
    return !s_State.touchLayoutDisabled && Input::Current(DeviceKind::Touchscreen);
}

bool DeviceDetection::IsPlayStationGamepad() {
    return s_State.forcedPlayStation.value_or(s_State.playStation);
}

bool DeviceDetection::UseSwitchGlyphs() {
    return s_State.forcedSwitchGlyphs;
}

void DeviceDetection::ForceDetectedDevice(InputDeviceType type) {
    s_State.forcedDevice = type;
}

void DeviceDetection::DisableTouchLayout() {
    s_State.touchLayoutDisabled = true;
}

void DeviceDetection::DebugPadGlyphs(std::string_view mode) {
    const std::string argument = ToLower(mode);
    s_State.forcedSwitchGlyphs = argument == "switch";
    // An empty value means following the pad. "Xbox" is lowered to "xbox" and forces false; "auto"
    // and "switch" both leave this empty.
    s_State.forcedPlayStation = argument == "ps" || argument == "xbox" ? std::optional(argument == "ps") : std::nullopt;
    const char* family = UseSwitchGlyphs() ? "Switch" : IsPlayStationGamepad() ? "PlayStation" : "Xbox";
    Log::Info("[Input] Gamepad glyphs: {0} ({1})", family, argument);
    // Raised directly, because UpdateLastDetectedDevice compares only the kind and the PlayStation
    // glyphs and would miss a change to or from Switch glyphs.
    DetectedDeviceChanged.Raise(s_State.device);
}

void DeviceDetection::HookNotifications() {
    if (std::exchange(s_State.isHooked, true))
        return;
    Input::ActionChanged.Subscribe(&OnActionChange);
    Input::DeviceChanged.Subscribe(&InputDiagnostics::LogChange);
    InputDiagnostics::LogPresentDevices();
}

void DeviceDetection::UnhookNotifications() {
    Input::ActionChanged.Unsubscribe(&OnActionChange);
    Input::DeviceChanged.Unsubscribe(&InputDiagnostics::LogChange);
    // Lowering both flags lets a later hook and initial detection take effect again.
    s_State.isHooked = s_State.initialDeviceDetected = false;
}

void DeviceDetection::DetectInitialDevice() {
    if (std::exchange(s_State.initialDeviceDetected, true))
        return;
    // A connected pad settles only the glyph family here; the kind is passed on unchanged. With
    // the touch layout disabled the start is then Keyboard, even if a pad is present.
    if (const Ref<InputDevice> pad = Input::Current(DeviceKind::Gamepad))
        UpdateLastDetectedDevice(s_State.device, IsPlayStationGamepadDevice(*pad));
    if (s_State.touchLayoutDisabled)
        UpdateLastDetectedDevice(InputDeviceType::Keyboard, s_State.playStation);
    else if (Input::Current(DeviceKind::Touchscreen))
        UpdateLastDetectedDevice(InputDeviceType::Touch, s_State.playStation);
}

// When several kinds act in one frame, the order of the branches decides: a click together with a
// key press gives Mouse. With nothing marked, the last device stays. The record is emptied even
// while a device is forced, so old input can't surface when forcing ends.
void DeviceDetection::ResolveDetectedDevice() {
    const FrameDevices frame = std::exchange(s_State.frame, {});
    if (s_State.forcedDevice != InputDeviceType::None)
        UpdateLastDetectedDevice(s_State.forcedDevice, s_State.playStation);
    else if (frame.gamepad)
        UpdateLastDetectedDevice(InputDeviceType::Gamepad, frame.playStation);
    else if (frame.touch)
        UpdateLastDetectedDevice(InputDeviceType::Touch, s_State.playStation);
    else if (frame.mouse)
        UpdateLastDetectedDevice(InputDeviceType::Mouse, s_State.playStation);
    else if (frame.keyboard)
        UpdateLastDetectedDevice(InputDeviceType::Keyboard, s_State.playStation);
}

} // namespace game
