// Stacks the active children of its object from the top down; unless told otherwise, each as wide as there is room.
#pragma once

#include "engine/canvas/layout/LineLayout.h"

namespace engine {

class VerticalLayout : public LineLayout {
    DESCRIBED(VerticalLayout)

    VerticalLayout() : LineLayout(1, true) {}
};

} // namespace engine
