// What kind of build this is, and on what it runs.
#pragma once

#include "game/Game.h"

namespace game {

class BuildMode {
public:
    static constexpr bool IsDemo() { return false; }
    static constexpr bool IsShowcase() { return false; }
    static bool IsAndroidOnPC(); // true on the desktop too

    static void OnStartup();

private:
    static inline PerRun<std::optional<bool>> s_IsAndroidOnPC;
};

} // namespace game
