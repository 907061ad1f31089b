// Switches for developers.
#pragma once

namespace game {

class DemoAndDebug {
public:
    static inline bool AllowNoCargo = false; // mission steps can be taken without their packages

    static void InitializeTimer() {} // Not built yet: there is no countdown

    static void ResetStatics() { AllowNoCargo = false; }
};

} // namespace game
