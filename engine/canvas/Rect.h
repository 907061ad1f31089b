// A rectangle along the axes, y up.
#pragma once

#include "engine/maths/Maths.h"

namespace engine {

struct Rect {
    Vec2 min{0.0f};
    Vec2 max{0.0f};

    Vec2 Size() const { return max - min; }
    // (0, 0) is the lower left corner, (1, 1) the upper right one.
    Vec2 At(Vec2 share) const { return min + Size() * share; }
};

} // namespace engine
