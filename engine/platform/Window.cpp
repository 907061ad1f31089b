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

// Returns what is missing, or nothing if the window stands.
std::string TryToOpen(const std::string& title, bool forcesEgl) {
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, forcesEgl ? "1" : "0");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        return SDL_GetError();
    if (IsUnseenByAccident())
        return "there is no display";

    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    for (const SDL_GLattr channel : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE})
        SDL_GL_SetAttribute(channel, 8);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0); // pictures are drawn in a target of their own and copied over
    s_State.window =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, Screen::Width(),
                         Screen::Height(), SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!s_State.window)
        return SDL_GetError();
    s_State.context = SDL_GL_CreateContext(s_State.window);
    return s_State.context ? "" : std::string("OpenGL ES 3 is missing, ") + SDL_GetError();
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

void Window::Open(const std::string& title) {
    // On X11 SDL takes GLX where that knows ES contexts. There a software rasteriser shares its pictures with the
    // server, while with EGL it sends each through the connection and waits for the answer.
    std::string problem = TryToOpen(title, false);
    if (!problem.empty() && IsOnX11()) {
        Log::Info("The window can't be drawn through GLX, trying EGL: {}", problem);
        CloseWindow();
        problem = TryToOpen(title, true);
    }
    if (!problem.empty()) {
        Close();
        throw std::runtime_error("No window can be opened: " + problem + ". Run with --headless to play without one.");
    }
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
