// The first-run test of the graphics processor on phones and tablets. The test itself doesn't exist yet.
#pragma once

#include "engine/platform/Platform.h"
#include "engine/platform/Prefs.h"

namespace game::Core {

class GpuBenchmark {
public:
    static bool IsFirstRunExpected() {
        return engine::Platform::IsMobile() && !engine::Prefs::Has("GpuBenchmarkResult");
    }
};

} // namespace game::Core
