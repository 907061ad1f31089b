/*
 * Turns a level into a scale and tells the derived class when the level changes.
 */
#include "engine/render/scaling/PerformanceScaler.h"

namespace engine {

DESCRIBE(PerformanceScaler) {
    BASE(Component);
    FIELD(maxLevel);
    FIELD(minBound);
    FIELD(maxBound);
    STATE(overrideLevel);
    STATE(scale);
}

float PerformanceScaler::ScaleOfLevel(float ceiling, int level) const {
    const int levels = std::max(maxLevel, 1);
    // With a ceiling of 1, a lower bound of 0.5 and 4 levels, level 1 gives 0.125 * 3 + 0.5 =
    // 0.875.
    return (ceiling - minBound) / float(levels) * float(levels - std::clamp(level, 0, levels)) + minBound;
}

void PerformanceScaler::Step(int levels) {
    // An override applies even when levels is 0.
    const int level = overrideLevel == k_NoOverride ? Clamp(m_Level + levels, 0, maxLevel) : overrideLevel;
    if (std::exchange(m_Level, level) == level)
        return;
    scale = ScaleOfLevel(maxBound, level);
    OnLevel();
}

} // namespace engine
