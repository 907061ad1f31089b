// The commands that play with virtual devices.
#include "engine/console/Console.h"
#include "engine/input/VirtualPlayer.h"

namespace engine {
namespace {

// No device means that the word is something else, which the commands below then take for the
// action.
std::optional<DeviceKind> DeviceNamed(std::string_view word) {
    if (word == "pad")
        return DeviceKind::Gamepad;
    if (word == "keyboard")
        return DeviceKind::Keyboard;
    if (word == "mouse")
        return DeviceKind::Mouse;
    return std::nullopt;
}

} // namespace

CONSOLE_COMMAND("press", "[pad|keyboard|mouse] ACTION [SECONDS]",
                "Holds a control that the action is bound to, for 0.1 s unless told. The next line does not wait.") {
    const std::optional<DeviceKind> device = DeviceNamed(line.Text(0));
    // "press Jump 0.5" names no device, so the action is word 0 and the time word 1. "press pad
    // Jump" has its action at 1 and no time, so it is a tap. "press stick Jump 0.5" has three
    // words where two are the most without a device, so its first word is blamed.
    const size_t action = device ? 1 : 0;
    if (line.Count() > action + 2)
        throw CommandError("\"" + line.Text(0) + "\" is not pad, keyboard or mouse");
    const float seconds = line.Count() > action + 1 ? line.Number(action + 1) : VirtualPlayer::k_TapSeconds;
    if (seconds < 0.0f)
        throw CommandError("A press cannot last less than no time");
    VirtualPlayer::Press(line.Text(action), seconds, device);
}

CONSOLE_COMMAND("axis", "[pad|keyboard] ACTION X [Y]",
                "Moves a stick or trigger that the action is bound to, and leaves it there.") {
    const std::optional<DeviceKind> device = DeviceNamed(line.Text(0));
    const size_t action = device ? 1 : 0;
    if (line.Count() > action + 3)
        throw CommandError("\"" + line.Text(0) + "\" is not pad or keyboard");
    // Y may be left out, as for a trigger, and is then 0.
    const float y = line.Count() > action + 2 ? line.Number(action + 2) : 0.0f;
    VirtualPlayer::SetAxis(line.Text(action), {line.Number(action + 1), y}, device);
}

} // namespace engine
