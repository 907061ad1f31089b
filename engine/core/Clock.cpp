#include "engine/core/Clock.h"

#include <algorithm>
#include <chrono>

namespace engine {

Clock::State Clock::s_State;

float Clock::StepFraction() {
    return std::clamp(float(s_State.gameTime - s_State.stepTime) / s_State.stepLength, 0.0f, 1.0f);
}

int64_t Clock::UtcTicks() {
    using Ticks = std::chrono::duration<int64_t, std::ratio<1, k_TicksPerSecond>>;
    constexpr int64_t k_TicksBefore1970 = 621'355'968'000'000'000;
    const auto since1970 = std::chrono::duration_cast<Ticks>(std::chrono::system_clock::now().time_since_epoch());
    return s_State.utcTicks.value_or(k_TicksBefore1970 + since1970.count());
}

void Clock::BeginFrame(double trueLength) {
    const double length = std::min(trueLength, double(k_LongestFrame));
    ++s_State.frameNumber;
    s_State.trueFrameLength = float(trueLength);
    s_State.unscaledFrameTime = float(length);
    s_State.frameTime = float(length * s_State.timeScale);
    s_State.realTime += trueLength;
    s_State.unscaledTime += length;
    s_State.gameTime += length * s_State.timeScale;
}

bool Clock::BeginStepIfDue() {
    const auto isDue = [] { return HasCome(s_State.stepTime + s_State.stepLength, s_State.gameTime); };
    if (s_State.timeScale == 0) {
        while (isDue()) // a freeze drops the steps that were still due
            s_State.stepTime += s_State.stepLength;
        return false;
    }
    if (!isDue())
        return false;
    s_State.stepTime += s_State.stepLength;
    s_State.inStep = true;
    return true;
}

} // namespace engine
