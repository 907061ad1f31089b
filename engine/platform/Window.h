// The game's one window with its OpenGL ES context, and the source of all events of the window system.
#pragma once

#include "engine/core/Event.h"

#include <string>

struct SDL_Window;
union SDL_Event;

namespace engine {

class Window {
public:
    // Opens it at the screen's size, or in the same shape as large as the desktop has room for. If that can't be done,
    // throws a sentence that tells the player what is missing.
    static void Open(const std::string& title, bool fitsDesktop);
    // Also drops all handlers of the events below.
    static void Close();
    static bool IsOpen();
    // By which system and which of its interfaces pictures reach it, such as "x11, GLX".
    static std::string Way();
    static void Hide();

    // Hands on what happened since the last call, through the events below.
    static void PollEvents();
    // Waits that long for something to happen, and then does the same.
    static void AwaitEvents(double mostSeconds);
    // Whether the player has it before him: neither another window's turn nor minimised.
    static bool IsInFront();
    // Whether a part of the picture has been lost since the last call, as where another window has lain.
    static bool TakeUncovered();
    // Has the picture finished, shows it, and waits until the next frame is due. Where the processor draws, another
    // thread does the first two while the game goes on; it has the context until somebody takes that back.
    static void Present(void (*finishPicture)(), bool isDrawnByProcessor);
    static void TakeContext();

    static SDL_Window* Handle();
    static void* Context();

    static inline Event<const SDL_Event&> EventReceived;
    static inline Event<bool> FocusChanged;
    static inline Event<> CloseRequested;
    // The finished picture is in the window's own buffer and, if somebody has said that they will draw on top of it,
    // the context is current: the developer console does.
    static inline Event<> DrawingOnTop;
    static inline bool isDrawnOnTop = false;
};

} // namespace engine
