// What the graphics benchmark has stored. A score counts only on the machine that made it.
#pragma once

#include <string>

namespace game::Core {

class GpuScore {
public:
    static constexpr std::string_view ResultKey = "GpuBenchmarkResult";
    static constexpr std::string_view SignatureKey = "GpuBenchmarkSignature";
    static constexpr int Version = 3;

    static bool HasResult();
    static int Result(); // frames a second, whoever made them; -1 without any
    static bool IsFirstRunExpected();

    static void StoreResult(int framesPerSecond);
    static void ResetResult();

private:
    static std::string Signature();
};

} // namespace game::Core
