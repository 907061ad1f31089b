// The first-run test of the graphics processor on phones and tablets. Not built yet: the test itself doesn't exist.
#pragma once

#include "engine/platform/Platform.h"
#include "engine/platform/Prefs.h"
#include "game/Game.h"

namespace game::Core {

class GpuBenchmark {
public:
    static bool IsAvailable() { return false; }
    static bool IsFirstRunExpected() {
        return engine::Platform::IsMobile() && !engine::Prefs::Has("GpuBenchmarkResult");
    }
    static void RequestFirstRun() {}
    static bool IsPending() { return false; }
    static Routine Run(int width, int height, Path dumpPath) { co_return; }
    static bool HasResult() { return false; }
    static int Result() { return -1; }
    static void ResetResult() {}
};

} // namespace game::Core
