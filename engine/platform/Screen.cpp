/*
 * Keeps the picture's size, the target frame rate and the last seen refresh rate in one static
 * record, and asks SDL afresh for whatever concerns the displays. Start resets the record; from
 * then on the window passes its drawable size in through SetSize and calls CheckRefreshRate as it
 * polls events. SwapInterval sets the target against the current display's rate, and
 * Window::Present paces its frames by the result.
 */
#include "engine/platform/Screen.h"

#include "engine/platform/Window.h"

#include <SDL2/SDL.h>

#include <algorithm>

namespace engine {
namespace {

struct ScreenState {
    int width = 1, height = 1;
    int targetFrameRate = -1;
    double refreshHz = 0;
} s_Screen;

DisplayMode FromSdl(const SDL_DisplayMode& mode) {
    // Never zero, since SwapInterval divides by the rate.
    const int hz = mode.refresh_rate > 0 ? mode.refresh_rate : 60; // 0 stands for unknown
    return {mode.w, mode.h, {static_cast<std::uint32_t>(hz), 1}};
}

DisplayMode ModeOf(int display) {
    SDL_DisplayMode mode{};
    SDL_GetCurrentDisplayMode(display, &mode);
    return FromSdl(mode);
}

// SDL answers with a negative index on failure; the first display stands in then.
int WindowDisplay() {
    return std::max(0, SDL_GetWindowDisplayIndex(Window::Handle()));
}

} // namespace

int Screen::Width() {
    return s_Screen.width;
}

int Screen::Height() {
    return s_Screen.height;
}

float Screen::Aspect() {
    return static_cast<float>(s_Screen.width) / static_cast<float>(s_Screen.height);
}

void Screen::SetSize(int width, int height) {
    // At least 1 each way, or Aspect could divide by zero.
    s_Screen.width = std::max(1, width);
    s_Screen.height = std::max(1, height);
}

DisplayMode Screen::CurrentMode() {
    return Window::IsOpen() ? ModeOf(WindowDisplay()) : DisplayMode{Width(), Height(), {}};
}

std::vector<DisplayMode> Screen::Modes() {
    std::vector<DisplayMode> modes;
    SDL_DisplayMode mode{};
    // SDL fails at the first index past the last mode, which ends the loop.
    for (int i = 0; Window::IsOpen() && SDL_GetDisplayMode(WindowDisplay(), i, &mode) == 0; ++i)
        modes.push_back(FromSdl(mode));
    if (modes.empty())
        modes.push_back(CurrentMode());
    return modes;
}

std::vector<DisplayInfo> Screen::Displays() {
    if (!Window::IsOpen())
        return {{"Headless", CurrentMode()}};
    std::vector<DisplayInfo> displays;
    for (int i = 0; i < SDL_GetNumVideoDisplays(); ++i) {
        const char* name = SDL_GetDisplayName(i);
        displays.push_back({name ? name : "", ModeOf(i)});
    }
    return displays;
}

int Screen::TargetFrameRate() {
    return s_Screen.targetFrameRate;
}

void Screen::SetTargetFrameRate(int framesPerSecond) {
    s_Screen.targetFrameRate = framesPerSecond;
}

int Screen::SwapInterval() {
    constexpr std::int64_t k_SecondNs = 1'000'000'000, k_MarginNs = 500, k_MostRefreshes = 64;
    if (s_Screen.targetFrameRate <= 0)
        return 1;
    const auto refreshNs = static_cast<std::int64_t>(k_SecondNs / CurrentMode().refreshRate.Hz());
    const std::int64_t frameNs = k_SecondNs / s_Screen.targetFrameRate;
    // Rounds up: at 60 Hz a refresh takes 16666666 ns, so a target of 50 (20000000 ns) gives 2. A
    // target of 30 leaves a remainder of 1 ns from integer division; without the margin it would
    // give 3 instead of 2.
    const std::int64_t refreshes = frameNs / refreshNs + (frameNs % refreshNs > k_MarginNs ? 1 : 0);
    return static_cast<int>(std::clamp<std::int64_t>(refreshes, 1, k_MostRefreshes));
}

void Screen::SetCursorVisible(bool visible) {
    if (Window::IsOpen())
        SDL_ShowCursor(visible ? SDL_ENABLE : SDL_DISABLE);
}

void Screen::SetNeverSleep(bool neverSleep) {
    if (Window::IsOpen())
        neverSleep ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

void Screen::Start(int width, int height) {
    // Sets refreshHz to 0 too, so the first CheckRefreshRate of a run raises the event.
    s_Screen = {};
    SetSize(width, height);
    RefreshRateChanged.Clear();
}

void Screen::CheckRefreshRate() {
    const double hz = CurrentMode().refreshRate.Hz();
    if (std::exchange(s_Screen.refreshHz, hz) != hz)
        RefreshRateChanged.Raise();
}

} // namespace engine
