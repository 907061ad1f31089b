// The one place in which a platform with swapped face buttons could be served. None is: all stays as authored.
#pragma once

#include "engine/input/ActionSet.h"
#include "game/Game.h"

namespace game {

class SwitchButtonRemap {
public:
    static constexpr std::string_view k_GamepadPrefix = "<Gamepad>/";

    static void Apply(ActionSet&) {}
    static std::string Remap(std::string_view path) { return std::string(path); }
    static int Remap(int button) { return button; }
};

} // namespace game
