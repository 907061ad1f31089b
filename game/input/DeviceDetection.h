// The half of `InputController` that notices which kind of device the player has picked up, for prompts and layouts.
#pragma once

#include "game/Game.h"

namespace game {

class DeviceDetection {
public:
    enum class InputDeviceType { None, Gamepad, Keyboard, Mouse, Touch };

    // Also raised when the family of pad glyphs changes.
    static inline PerRun<Event<InputDeviceType>> DetectedDeviceChanged;

    static InputDeviceType LastDetectedDevice();
    static bool LastInputWasTouch();
    static bool UseTouchLayout();
    static bool UseTouchHints();
    static bool IsTouchSupported();
    static bool IsPlayStationGamepad();
    static bool UseSwitchGlyphs();

    // None returns to detection.
    static void ForceDetectedDevice(InputDeviceType type);
    // For the rest of the run.
    static void DisableTouchLayout();
    // "ps", "xbox", "switch", or anything else for the pad's own.
    static void DebugPadGlyphs(std::string_view mode);

protected:
    // Each once in a run, however often it is called.
    static void HookNotifications();
    static void DetectInitialDevice();
    static void UnhookNotifications();
    // Every frame: picks one of the kinds of device that acted.
    static void ResolveDetectedDevice();
};

DESCRIBE_ENUM(DeviceDetection::InputDeviceType, None, Gamepad, Keyboard, Mouse, Touch)

} // namespace game
