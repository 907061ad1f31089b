// The log's record of devices and focus, by which a report of dead controls can be understood.
#pragma once

#include "engine/input/Input.h"
#include "game/Game.h"

namespace game {

class InputDiagnostics {
public:
    // Lines about what happens again and again in a run stop at this number.
    static constexpr int k_DiagnosticLogLimit = 300;

    static void LogPresentDevices();
    static void LogChange(InputDevice& device, DeviceChange change);
    static void LogFocus(bool hasFocus);
};

} // namespace game
