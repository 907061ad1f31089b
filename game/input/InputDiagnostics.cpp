/*
 * Writes a log line for each device or focus event it lets through, stamped with the frame number
 * so that lines can be set against each other. Focus changes and devices being enabled or disabled
 * draw on one shared count, while present devices, arrivals and removals bypass it, so a device
 * that comes or goes late in a run is still recorded.
 */
#include "game/input/InputDiagnostics.h"

namespace game {
namespace {

PerRun<int> s_DiagnosticLogCount = 0;

bool CountLine() {
    // The count goes up even when the answer is no. With a limit of 300 the counts 0 to 299 pass,
    // and the 301st call is the first refused.
    return s_DiagnosticLogCount++ < InputDiagnostics::k_DiagnosticLogLimit;
}

std::string_view TrueOrFalse(bool value) {
    return value ? "True" : "False";
}

std::string_view LayoutName(const DeviceDescription& description) {
    switch (description.family) {
    case PadFamily::DualShock:
        return "DualShockGamepad";
    case PadFamily::XInput:
        return "XInputGamepad";
    case PadFamily::Generic:
        break;
    }
    // A Generic pad ends here too, so its layout and class read the same in the log.
    return ControlLayout::NameOf(description.kind);
}

void LogDevice(std::string_view change, const InputDevice& device) {
    const DeviceDescription& description = device.Description();
    Log::Info("[Input] {0} frame={1}: {2} layout={3} interface={4} class={5} product={6} manufacturer={7} "
              "enabled={8} background={9}",
              change, Clock::FrameNumber(), device.Name(), LayoutName(description), description.interfaceName,
              ControlLayout::NameOf(description.kind), description.product, description.manufacturer,
              TrueOrFalse(device.IsEnabled()), TrueOrFalse(description.runsInBackground));
}

} // namespace

void InputDiagnostics::LogPresentDevices() {
    for (const Ref<InputDevice>& device : Input::Devices())
        LogDevice("Present", *device);
}

void InputDiagnostics::LogChange(InputDevice& device, DeviceChange change) {
    if (change == DeviceChange::Added || change == DeviceChange::Removed)
        LogDevice(change == DeviceChange::Added ? "Added" : "Removed", device);
    else if (CountLine())
        LogDevice(change == DeviceChange::Enabled ? "Enabled" : "Disabled", device);
}

void InputDiagnostics::LogFocus(bool hasFocus) {
    if (CountLine())
        Log::Info("[Input] Focus={0} frame={1}", TrueOrFalse(hasFocus), Clock::FrameNumber());
}

} // namespace game
