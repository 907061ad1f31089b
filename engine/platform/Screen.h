// What the game may ask of the screen and set on it. Without a window it answers for one display of 60 Hz.
#pragma once

#include "engine/core/Event.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

// Refreshes a second, as a ratio.
struct RefreshRate {
    std::uint32_t numerator = 60, denominator = 1;

    double Hz() const { return static_cast<double>(numerator) / denominator; }
};

struct DisplayMode {
    int width = 0, height = 0; // pixels
    RefreshRate refreshRate;
};

struct DisplayInfo {
    std::string name;
    DisplayMode mode;
};

// The numbers are stored with the player's settings.
enum class FullScreenMode { Exclusive = 0, Borderless = 1, Maximized = 2, Windowed = 3 };

class Screen {
public:
    // The size of the picture, in pixels.
    static int Width();
    static int Height();
    static float Aspect();
    static void SetSize(int width, int height);

    // Of the display that shows the window.
    static DisplayMode CurrentMode();
    static std::vector<DisplayMode> Modes();
    static std::vector<DisplayInfo> Displays();
    // The window was moved to a display of another rate, or its own has changed.
    static inline Event<> RefreshRateChanged;

    // Frames a second; zero or less means as many as the display shows.
    static int TargetFrameRate();
    static void SetTargetFrameRate(int framesPerSecond);
    // Refreshes for each frame: the fewest that don't exceed the target frame rate.
    static int SwapInterval();

    static void SetCursorVisible(bool visible);
    static void SetNeverSleep(bool neverSleep);

    // For the application: all as a run begins.
    static void Start(int width, int height);
    // For the window: raises the event above.
    static void CheckRefreshRate();
};

} // namespace engine
