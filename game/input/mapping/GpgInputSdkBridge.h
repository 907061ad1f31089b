// Gives the PC platform's overlay the game's keys, and keeps it told which context is live. A failure of the service
// costs only the overlay.
#pragma once

#include "game/input/mapping/GpgInputMapBuilder.h"

namespace game {

class GpgInputSdkBridge {
public:
    static void Init();
    static bool IsActive() { return s_IsActive; }

private:
    static void OnActiveInputChanged(InputType type);
    static void OnInputMutedChanged(bool muted);
    static void ApplyContext();

    static inline PerRun<GpgInputMapBuilder::Result> s_Built;
    static inline PerRun<InputType> s_ActiveInput = InputType::None; // the last one that was not none
    static inline PerRun<bool> s_Muted = false;
    static inline PerRun<bool> s_IsActive = false;
};

} // namespace game
