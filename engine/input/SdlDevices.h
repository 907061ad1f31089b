// The real keyboard, mouse and pads: turns the window's events into devices and queued changes of `Input`.
#pragma once

namespace engine {

class SdlDevices {
public:
    // Needs an open window.
    static void Start();
    static void Stop();

    // While the developer console has them, keyboard and mouse are disabled for the game.
    static void LendKeyboardAndMouse(bool lent);
};

} // namespace engine
