#include "engine/platform/Window.h"

#include "engine/core/Log.h"
#include "engine/platform/Screen.h"

#include <SDL2/SDL.h>
#define EGL_NO_X11
#include <epoxy/egl.h>

#include <chrono>
#include <semaphore>
#include <thread>

namespace engine {
namespace {

using SteadyClock = std::chrono::steady_clock;

struct WindowState {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    bool isInFront = true, isUncovered = false;
    int swapInterval = 0;
    SteadyClock::time_point nextFrame;
} s_State;

// Finishes and shows one picture at a time, on a thread that starts with the first.
class Presenter {
public:
    void Begin(void (*finishPicture)()) {
        m_FinishPicture = finishPicture;
        SDL_GL_MakeCurrent(s_State.window, nullptr);
        if (!std::exchange(m_HasStarted, true)) {
            std::atexit(&EndIfBusy);
            std::thread(&Presenter::Run, this).detach();
        }
        m_IsBusy = true;
        m_Begin.release();
    }
    void Await() {
        if (!m_IsBusy)
            return;
        m_Done.acquire();
        m_IsBusy = false;
        SDL_GL_MakeCurrent(s_State.window, s_State.context);
    }

private:
    // Xlib ends the process when the display has gone. Nothing may be taken down then while the context is lent.
    static void EndIfBusy();
    void Run() {
        for (;;) {
            m_Begin.acquire();
            SDL_GL_MakeCurrent(s_State.window, s_State.context);
            m_FinishPicture();
            SDL_GL_SwapWindow(s_State.window);
            SDL_GL_MakeCurrent(s_State.window, nullptr);
            m_Done.release();
        }
    }

    std::binary_semaphore m_Begin{0}, m_Done{0};
    void (*m_FinishPicture)() = nullptr;
    bool m_HasStarted = false, m_IsBusy = false; // changed by the main thread only
};
Presenter& s_Presenter = *new Presenter; // its thread outlives whatever ends the process

void Presenter::EndIfBusy() {
    if (s_Presenter.m_IsBusy)
        std::_Exit(EXIT_FAILURE);
}

// Where there is no display SDL falls back on a driver that shows nothing, and the game would run unseen.
bool IsUnseenByAccident() {
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    const char* asked = SDL_getenv("SDL_VIDEODRIVER");
    return (driver == "offscreen" || driver == "dummy") && (!asked || !*asked);
}

bool IsOnX11() {
    const char* driver = SDL_GetCurrentVideoDriver();
    return driver && std::string_view(driver) == "x11";
}

// By default Xlib ends the process when the server refuses a request, as it does where GLX is broken.
class RefusalWatch {
public:
    RefusalWatch() : m_Xlib(SDL_LoadObject("libX11.so.6")) {
        m_SetHandler = reinterpret_cast<SetHandler>(m_Xlib ? SDL_LoadFunction(m_Xlib, "XSetErrorHandler") : nullptr);
        m_Before = m_SetHandler ? m_SetHandler([](void*, void*) { return int(s_WasRefused = true); }) : nullptr;
    }
    RefusalWatch(const RefusalWatch&) = delete;
    ~RefusalWatch() {
        if (m_SetHandler)
            m_SetHandler(m_Before);
        SDL_UnloadObject(m_Xlib);
    }
    static bool TakeRefusal() { return std::exchange(s_WasRefused, false); }

private:
    using Handler = int (*)(void* display, void* error);
    using SetHandler = Handler (*)(Handler);

    static inline bool s_WasRefused = false;
    void* m_Xlib; // none where SDL does without
    SetHandler m_SetHandler;
    Handler m_Before;
};

[[noreturn]] void Refuse(const std::string& reason) {
    Window::Close();
    throw std::runtime_error(reason);
}

// Returns what failed, or nothing if the window stands.
std::string TryToOpen(const std::string& title, bool forcesEgl) {
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, forcesEgl ? "1" : "0");
    // Where SDL 2 is a layer on SDL 3, the window's size would else count the pixels of a fine Wayland screen.
    SDL_SetHintWithPriority("SDL_VIDEO_WAYLAND_SCALE_TO_DISPLAY", "0", SDL_HINT_OVERRIDE);
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        SDL_setenv("SDL_VIDEODRIVER", "", 1); // set for other games, "wayland" may not fit this desktop
        SDL_InitSubSystem(SDL_INIT_VIDEO);
    }
    if (!SDL_WasInit(SDL_INIT_VIDEO) || IsUnseenByAccident())
        Refuse("There is no display for the game's window. Start it in a terminal on the desktop, as the user who is "
               "logged in there.");

    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    for (const SDL_GLattr channel : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE})
        SDL_GL_SetAttribute(channel, 8);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0); // pictures are drawn in a target of their own and copied over
    s_State.window =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, Screen::Width(),
                         Screen::Height(), SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (s_State.window)
        s_State.context = SDL_GL_CreateContext(s_State.window);
    const bool wasRefused = RefusalWatch::TakeRefusal();
    if (s_State.context && (forcesEgl || !wasRefused))
        return "";
    return wasRefused ? "the X server refuses a request" : SDL_GetError();
}

// With its frame, beside the panels, and in the same shape.
void FitDesktop() {
    constexpr int k_LongestWaitMs = 100; // until the window manager has told how wide the frame is; there may be none
    SDL_Window* window = s_State.window;
    int top = 0, left = 0, bottom = 0, right = 0;
    for (int wait = 0; wait < k_LongestWaitMs && top == 0; ++wait) {
        SDL_Delay(1);
        SDL_PumpEvents();
        if (SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right) != 0)
            break;
    }
    SDL_Rect room{};
    if (SDL_GetDisplayUsableBounds(std::max(0, SDL_GetWindowDisplayIndex(window)), &room) != 0 ||
        (SDL_GetWindowFlags(window) & SDL_WINDOW_MAXIMIZED))
        return;
    room = {room.x + left, room.y + top, room.w - left - right, room.h - top - bottom};

    int x = 0, y = 0, width = 0, height = 0;
    SDL_GetWindowPosition(window, &x, &y);
    SDL_GetWindowSize(window, &width, &height);
    if (x >= room.x && y >= room.y && x + width <= room.x + room.w && y + height <= room.y + room.h)
        return;
    const double share = std::min({1.0, double(room.w) / width, double(room.h) / height});
    width = int(width * share);
    height = int(height * share);
    SDL_SetWindowSize(window, width, height);
    SDL_SetWindowPosition(window, room.x + (room.w - width) / 2, room.y + (room.h - height) / 2);
}

void CloseWindow() {
    s_Presenter.Await();
    if (s_State.context)
        SDL_GL_DeleteContext(s_State.context);
    if (s_State.window)
        SDL_DestroyWindow(s_State.window);
    if (SDL_WasInit(SDL_INIT_VIDEO))
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    s_State = {};
}

void TakeOverSize() {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(s_State.window, &width, &height);
    Screen::SetSize(width, height);
}

void SetFocused(bool isFocused) {
    s_State.isInFront = isFocused;
    Window::FocusChanged.Raise(isFocused);
}

void HandleWindowEvent(const SDL_WindowEvent& event) {
    switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
        return TakeOverSize();
    case SDL_WINDOWEVENT_EXPOSED:
        s_State.isUncovered = true;
        return;
    case SDL_WINDOWEVENT_FOCUS_GAINED:
        return SetFocused(true);
    case SDL_WINDOWEVENT_FOCUS_LOST:
        return SetFocused(false);
    }
}

void HandleEvent(const SDL_Event& event) {
    switch (event.type) {
    case SDL_QUIT:
        return Window::CloseRequested.Raise();
    case SDL_WINDOWEVENT:
        return HandleWindowEvent(event.window);
    }
}

} // namespace

void Window::Open(const std::string& title, bool fitsDesktop) {
    // On X11 SDL takes GLX where that knows ES contexts. There a software rasteriser shares its pictures with the
    // server, while with EGL it sends each through the connection and waits for the answer.
    const RefusalWatch watch;
    std::string problem = TryToOpen(title, false);
    if (!problem.empty() && IsOnX11()) {
        Log::Info("The window can't be drawn through GLX, trying EGL: {}", problem);
        CloseWindow();
        problem = TryToOpen(title, true);
    }
    if (!problem.empty())
        Refuse(Format("The graphics driver offers no OpenGL ES 3, which the game draws with ({}). Install the newest "
                      "driver for the graphics card, or let the processor draw: LIBGL_ALWAYS_SOFTWARE=1 ./play",
                      problem));
    if (fitsDesktop)
        FitDesktop();
    TakeOverSize();
    Log::Info("The window is drawn through {}", Way());
}

void Window::Close() {
    CloseWindow();
    EventReceived.Clear();
    FocusChanged.Clear();
    CloseRequested.Clear();
    DrawingOnTop.Clear();
}

std::string Window::Way() {
    TakeContext();
    const bool isGlx = IsOnX11() && eglGetCurrentContext() == EGL_NO_CONTEXT;
    return Format("{}, {}", SDL_GetCurrentVideoDriver(), isGlx ? "GLX" : "EGL");
}

bool Window::IsOpen() {
    return s_State.context != nullptr;
}

void Window::Hide() {
    if (s_State.window)
        SDL_HideWindow(s_State.window);
}

void Window::PollEvents() {
    SDL_Event event;
    while (IsOpen() && SDL_PollEvent(&event)) {
        HandleEvent(event);
        EventReceived.Raise(event);
    }
    Screen::CheckRefreshRate();
}

void Window::AwaitEvents(double mostSeconds) {
    SDL_WaitEventTimeout(nullptr, int(mostSeconds * 1000));
    PollEvents();
}

bool Window::IsInFront() {
    return s_State.isInFront;
}

bool Window::TakeUncovered() {
    return std::exchange(s_State.isUncovered, false);
}

void Window::Present(void (*finishPicture)(), bool isDrawnByProcessor) {
    const int interval = Screen::SwapInterval();
    if (std::exchange(s_State.swapInterval, interval) != interval && SDL_GL_SetSwapInterval(interval) != 0)
        SDL_GL_SetSwapInterval(1);
    const bool goesAside = isDrawnByProcessor && !isDrawnOnTop;
    if (!goesAside)
        finishPicture();
    DrawingOnTop.Raise();
    goesAside ? s_Presenter.Begin(finishPicture) : SDL_GL_SwapWindow(s_State.window);

    // Not every driver waits for the display. The beat is a little fast, so that it never fights one that does. Frames
    // that follow a late one catch up with it.
    const auto frame = std::chrono::duration_cast<SteadyClock::duration>(
        std::chrono::duration<double>(0.98 * interval / Screen::CurrentMode().refreshRate.Hz()));
    std::this_thread::sleep_until(s_State.nextFrame);
    s_State.nextFrame = std::max(s_State.nextFrame + frame, SteadyClock::now());
}

void Window::TakeContext() {
    s_Presenter.Await();
}

SDL_Window* Window::Handle() {
    return s_State.window;
}

void* Window::Context() {
    return s_State.context;
}

} // namespace engine
