// Leads the mouse and the fingers to the canvases. It hears them through actions of its own, which no input context
// switches off; whoever watches all actions learns from these that a mouse or a finger is in use.
#pragma once

namespace engine {

class Pointers {
public:
    // The left mouse button or a finger, wherever.
    static bool IsAnyDown();
    // Unheard, they do nothing, and what is down lets go.
    static void SetHeard(bool areHeard);

    // For the application.
    static void Start();
    static void Update();
    static void Stop();
};

} // namespace engine
