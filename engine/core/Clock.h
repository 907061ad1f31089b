// All of the game's time, in seconds. The application advances it; nothing here reads the machine's clock but
// UtcTicks, so a headless run is as fast as the machine allows and the same every time.
#pragma once

#include <cstdint>
#include <optional>

namespace engine {

class Clock {
public:
    static constexpr float k_LongestFrame = 0.1f;
    static constexpr int64_t k_TicksPerSecond = 10'000'000;

    // Scaled. In step, trigger and collision callbacks both frame times are the step length.
    static float FrameTime() { return s_State.inStep ? s_State.stepLength : s_State.frameTime; }
    static float UnscaledFrameTime() { return s_State.inStep ? s_State.stepLength : s_State.unscaledFrameTime; }
    static float TrueFrameLength() { return s_State.trueFrameLength; } // not limited, for statistics

    // Since the start of the run.
    static float GameTime() { return float(ExactGameTime()); }
    static double ExactGameTime() { return s_State.inStep ? s_State.stepTime : s_State.gameTime; }
    static float UnscaledTime() { return float(s_State.unscaledTime); }
    static double ExactUnscaledTime() { return s_State.unscaledTime; }
    static float RealTime() { return float(s_State.realTime); }
    static int FrameNumber() { return s_State.frameNumber; }

    // With a little slack, so that rounding doesn't push a moment into the next frame.
    static bool HasCome(double moment, double now) { return moment <= now + 1e-6; }

    static float TimeScale() { return s_State.timeScale; }
    static void SetTimeScale(float scale) { s_State.timeScale = scale; }

    static float StepLength() { return s_State.stepLength; }
    static void SetStepLength(float seconds) { s_State.stepLength = seconds; }
    // How far game time has gone past the last physics step, 0 to 1: the weight for interpolated poses.
    static float StepFraction();

    // 100 ns since 0001-01-01. Tests can hold the calendar still.
    static int64_t UtcTicks();
    static void SetUtcTicks(std::optional<int64_t> ticks) { s_State.utcTicks = ticks; }

    // For the application.
    static void Reset() { s_State = {}; }
    static void BeginFrame(double trueLength);
    static bool BeginStepIfDue();
    static void RestartSteps() { s_State.stepTime = s_State.gameTime; } // the next is due in a whole step
    static void EndStep() { s_State.inStep = false; }

private:
    struct State {
        double gameTime = 0, unscaledTime = 0, realTime = 0, stepTime = 0;
        float frameTime = 0, unscaledFrameTime = 0, trueFrameLength = 0;
        float timeScale = 1;
        float stepLength = 0.02f;
        int frameNumber = 0;
        bool inStep = false;
        std::optional<int64_t> utcTicks;
    };
    static State s_State;
};

} // namespace engine
