// The chain of dead zones, scalings and inversions that a value passes on its way to an action.
#pragma once

#include "engine/maths/Maths.h"

#include <string_view>
#include <vector>

namespace engine {

// 0 up to length `min`, length 1 from `max` on, linear in between; the direction is kept.
Vec2 ApplyDeadZone(Vec2 value, float min, float max);

class Processors {
public:
    // Of StickDeadzone(min,max), AxisDeadzone(min,max), Scale(factor) and InvertVector2. Throws for any other.
    explicit Processors(std::string_view notation = {});

    Vec2 Apply(Vec2 value) const;

private:
    struct Step {
        bool isDeadZone = false;
        float min = 0.0f;
        float max = 1.0f;
        float factor = 1.0f;
    };

    std::vector<Step> m_Steps;
};

} // namespace engine
