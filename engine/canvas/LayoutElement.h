// Tells the layout of the parent how much room this row wants.
#pragma once

#include "engine/scene/Component.h"

namespace engine {

class LayoutElement : public Component {
    DESCRIBED(LayoutElement)

    // Below 0: no wish.
    float minHeight = -1;
    float preferredHeight = -1;
};

} // namespace engine
