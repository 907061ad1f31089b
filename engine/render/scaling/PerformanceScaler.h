// Something that the performance service can turn down, level by level. On the service's object it is registered.
#pragma once

#include "engine/scene/Component.h"

namespace engine {

class PerformanceScaler : public Component {
    DESCRIBED(PerformanceScaler)

    static constexpr int k_NoOverride = -1;

    int CurrentLevel() const { return overrideLevel == k_NoOverride ? m_Level : overrideLevel; }
    // From the ceiling at level 0 to the lower bound at the last.
    float ScaleOfLevel(float ceiling, int level) const;
    // For the service: goes so many levels down, unless it is overridden, and applies a level that has changed.
    void Step(int levels);

    int maxLevel = 4;
    float minBound = 0.5f, maxBound = 1;
    int overrideLevel = k_NoOverride;
    float scale = 1;

private:
    virtual void OnLevel() {}

    int m_Level = 0;
};

} // namespace engine
