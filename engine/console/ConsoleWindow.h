// The developer's window over the game: the log, and a line to type commands into. The key left of "1" toggles it.
#pragma once

#include "engine/core/Describe.h"
#include "engine/core/Event.h"

namespace engine {

class ConsoleWindow {
    DESCRIBED(ConsoleWindow)

    static inline Event<> Shown;
    static inline Event<> Hidden;
    static inline Event<> Destroyed;

    // Without a window these only raise the events.
    static void Show();
    static void Hide();
    static bool IsVisible();

    // After the game's window has opened, and before it closes.
    static void Start();
    static void Stop();
    // Runs what was typed: between frames, not in the middle of drawing.
    static void Update();
};

} // namespace engine
