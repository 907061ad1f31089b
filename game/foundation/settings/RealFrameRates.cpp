/*
 * Works out which frame rates fit a display by turning a target into a number of refreshes per
 * frame and back. SwapIntervalFor is the rule that the rest builds on: CanonicalTargetFrameRate
 * searches for a target that satisfies it, and Enumerate and StepFor make steps from the two.
 */
#include "game/foundation/settings/RealFrameRates.h"

#include "engine/core/Text.h"
#include "engine/platform/Platform.h"
#include "engine/platform/Screen.h"

namespace game::Core {

namespace {
constexpr double k_RoundingSlack = 1e-6;
}

std::string RealFrameRate::ToString() const {
    return engine::Format("{0:0.##} Hz (1/{1} vsync, targetFrameRate {2})", Hz, SwapInterval, TargetFrameRate);
}

double RealFrameRates::CurrentRefreshHz() {
    return SanitizeRefreshHz(engine::Screen::CurrentMode().refreshRate.Hz());
}

// Only a phone's display changes its mode for a game; elsewhere the current rate is the only one to choose from.
void RealFrameRates::SupportedRefreshHz(std::vector<double>& results) {
    results.clear();
    if (engine::Platform::GetProfile() == engine::Profile::Phone)
        for (const engine::DisplayMode& mode : engine::Screen::Modes())
            AddDistinctRate(results, mode.refreshRate.Hz());
    // Covers other devices, and a phone whose modes hold no plausible rate.
    if (results.empty())
        results.push_back(CurrentRefreshHz());
    std::ranges::sort(results, std::greater{});
}

void RealFrameRates::AddDistinctRate(std::vector<double>& results, double hz) {
    const auto isSame = [hz](double listed) { return std::abs(listed - hz) < SameRateToleranceHz; };
    if (IsPlausibleRefreshHz(hz) && std::ranges::none_of(results, isSame))
        results.push_back(hz);
}

bool RealFrameRates::IsPlausibleRefreshHz(double refreshHz) {
    // Not-a-number fails both comparisons, so it ends up as the fallback too.
    return refreshHz >= MinPlausibleRefreshHz && refreshHz <= MaxPlausibleRefreshHz;
}

double RealFrameRates::SanitizeRefreshHz(double refreshHz) {
    return IsPlausibleRefreshHz(refreshHz) ? refreshHz : FallbackRefreshHz;
}

int RealFrameRates::SwapIntervalFor(double refreshHz, int targetFrameRate) {
    if (targetFrameRate <= 0)
        return 1;
    const auto refreshNs = int64_t(NanosecondsPerSecond / SanitizeRefreshHz(refreshHz));
    const int64_t frameNs = NanosecondsPerSecond / targetFrameRate;
    // Rounds up unless the remainder is within the margin. At 60 Hz a refresh is 16,666,666 ns: 30
    // fps takes 33,333,333 ns, remainder 1, so 2 refreshes; 59 fps leaves 282,486 ns over, so also
    // 2.
    const int64_t interval = frameNs / refreshNs + (frameNs % refreshNs > RefreshRateMarginNs);
    return int(std::clamp<int64_t>(interval, 1, MaxSwapInterval));
}

int RealFrameRates::CanonicalTargetFrameRate(double refreshHz, int swapInterval) {
    swapInterval = std::max(swapInterval, 1);
    // The slack keeps a quotient a hair above a whole number from rounding up to the next one.
    const int ideal = int(std::ceil(SanitizeRefreshHz(refreshHz) / swapInterval - k_RoundingSlack));
    for (int target = std::max(ideal, 1); target <= ideal + CanonicalTargetSearchWindow; ++target)
        if (SwapIntervalFor(refreshHz, target) == swapInterval)
            return target;
    // Long intervals can fall between targets: at 60 Hz, 4 fps gives 15 refreshes and 3 fps gives
    // 20, so 16 has none.
    return 0;
}

RealFrameRate RealFrameRates::StepFor(double refreshHz, int targetFrameRate) {
    const int interval = SwapIntervalFor(refreshHz, targetFrameRate);
    const int canonical = CanonicalTargetFrameRate(refreshHz, interval);
    return {interval, SanitizeRefreshHz(refreshHz) / interval, canonical != 0 ? canonical : targetFrameRate};
}

int RealFrameRates::TargetFrameRateAtLeast(double refreshHz, int minFps) {
    int slowest = 0;
    for (const RealFrameRate& step : Enumerate(refreshHz, 1))
        if (step.Hz >= minFps - AtLeastToleranceHz)
            slowest = step.TargetFrameRate;
    // Steps come fastest first, so the last match is the slowest: 144 Hz with a minimum of 60
    // gives 72. If no step is fast enough, the minimum itself is returned.
    return std::max(minFps, slowest);
}

std::vector<RealFrameRate> RealFrameRates::Enumerate(double refreshHz, int minFps) {
    std::vector<RealFrameRate> results;
    Enumerate(refreshHz, minFps, results);
    return results;
}

void RealFrameRates::Enumerate(double refreshHz, int minFps, std::vector<RealFrameRate>& results) {
    results.clear();
    for (int interval = 1; interval <= MaxSwapInterval; ++interval) {
        const double hz = SanitizeRefreshHz(refreshHz) / interval;
        // Rates only fall from here on. With a minimum of 24, 60 Hz yields 60 and 30, then stops
        // at 20.
        if (hz < std::max(minFps, 1) - k_RoundingSlack)
            break;
        if (const int target = CanonicalTargetFrameRate(refreshHz, interval))
            results.push_back({interval, hz, target});
    }
}

} // namespace game::Core
