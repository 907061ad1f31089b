// The game in a real window that needs no display. For tests that run in a process of their own.
#pragma once

#include "engine/platform/Window.h"
#include "tests/support/TestGame.h"

#include <SDL2/SDL.h>

#include <cstdlib>

namespace test {

inline void AskForHiddenWindow(Options& options) {
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    setenv("SDL_JOYSTICK_ALLOW_BACKGROUND_EVENTS", "1", 1);
    options.headless = false;
}

// Names the window, and the letter of a key, as real events do.
inline void PushEvent(SDL_Event event) {
    event.window.windowID = SDL_GetWindowID(Window::Handle());
    if ((event.type == SDL_KEYDOWN || event.type == SDL_KEYUP) && !event.key.keysym.sym)
        event.key.keysym.sym = SDL_GetKeyFromScancode(event.key.keysym.scancode);
    if (event.type == SDL_TEXTINPUT)
        Window::EventReceived.Raise(event); // where SDL 2 runs on SDL 3, a text that is pushed crashes
    else
        SDL_PushEvent(&event);
}

struct WindowedGame : TestGame {
    WindowedGame() {
        AskForHiddenWindow(options);
        Restart();
    }
};

} // namespace test
