// What frame rates a display can really show: a whole number of refreshes for each frame.
#pragma once

#include <cmath>
#include <cstdint>
#include <string>
#include <vector>

namespace game::Core {

struct RealFrameRate {
    int SwapInterval = 1; // refreshes a frame
    double Hz = 0;
    int TargetFrameRate = 0; // what makes the frame pacer choose this step

    std::string ToString() const;
    bool operator==(const RealFrameRate&) const = default;
};

// Every refresh rate that is passed in and isn't plausible counts as the fallback.
class RealFrameRates {
public:
    static constexpr double FallbackRefreshHz = 60;
    static constexpr int DefaultMinFps = 24;
    static constexpr double MinPlausibleRefreshHz = 30;
    static constexpr double MaxPlausibleRefreshHz = 1000;
    static constexpr int64_t NanosecondsPerSecond = 1'000'000'000;
    static constexpr int64_t RefreshRateMarginNs = 500; // a remainder that still counts as an exact fit
    static constexpr int MaxSwapInterval = 64;
    static constexpr int CanonicalTargetSearchWindow = 2;
    static constexpr double SameRateToleranceHz = 0.05;
    static constexpr double AtLeastToleranceHz = 1;

    static double CurrentRefreshHz();
    static void SupportedRefreshHz(std::vector<double>& results); // highest first, never empty
    // Appends a plausible rate unless nearly the same is there.
    static void AddDistinctRate(std::vector<double>& results, double hz);
    // Not a number: only a phone's own display can tell.
    static double AndroidCurrentModeRefreshHz() { return std::nan(""); }
    static bool IsPlausibleRefreshHz(double refreshHz);
    static double SanitizeRefreshHz(double refreshHz);

    static int SwapIntervalFor(double refreshHz, int targetFrameRate);
    // The smallest target that gives exactly this interval; 0 if there is none.
    static int CanonicalTargetFrameRate(double refreshHz, int swapInterval);
    static RealFrameRate StepFor(double refreshHz, int targetFrameRate);
    // The target of the slowest exact step that is fast enough.
    static int TargetFrameRateAtLeast(double refreshHz, int minFps);
    // The exact steps, fastest first.
    static std::vector<RealFrameRate> Enumerate(double refreshHz, int minFps = DefaultMinFps);
    static void Enumerate(double refreshHz, int minFps, std::vector<RealFrameRate>& results);
};

} // namespace game::Core
