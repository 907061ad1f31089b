// What a phone's system properties would do to the renderer. No platform here has such properties.
#pragma once

#include "game/Game.h"

namespace game {

class AbTestSwitches {
public:
    static constexpr std::string_view RenderScaleProperty = "debug.dunmoray.renderscale";
    static constexpr std::string_view PsoModeProperty = "debug.dunmoray.pso";

    static void OnAdbValue(std::string_view name, int value);
    static void ApplyRenderScale(int percent); // of the display; below 1 is all of it
};

} // namespace game
