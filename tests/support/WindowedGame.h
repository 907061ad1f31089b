// The game in a real window that needs no display. For tests that run in a process of their own.
#pragma once

#include "tests/support/TestGame.h"

#include <cstdlib>

namespace test {

inline void AskForHiddenWindow(Options& options) {
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    setenv("SDL_JOYSTICK_ALLOW_BACKGROUND_EVENTS", "1", 1);
    options.headless = false;
}

struct WindowedGame : TestGame {
    WindowedGame() {
        AskForHiddenWindow(options);
        Restart();
    }
};

} // namespace test
