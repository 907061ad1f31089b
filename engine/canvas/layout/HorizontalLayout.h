// Sets the active children of its object side by side; unless told otherwise, each at its own size and half way up.
#pragma once

#include "engine/canvas/layout/LineLayout.h"

namespace engine {

class HorizontalLayout : public LineLayout {
    DESCRIBED(HorizontalLayout)

    HorizontalLayout() : LineLayout(0, false) { childAlignment = {0, 0.5f}; }
};

} // namespace engine
