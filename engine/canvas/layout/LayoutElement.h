// Tells the layout of the parent how much room this child wants, in place of the size that it has.
#pragma once

#include "engine/scene/Component.h"

namespace engine {

class LayoutElement : public Component {
    DESCRIBED(LayoutElement)

    // Below 0: no wish.
    float minWidth = -1;
    float preferredWidth = -1;
    float minHeight = -1;
    float preferredHeight = -1;
    // Its share of the room that is left over in a row or a column.
    float flexible = 0;
    // It gives way when the row or column is too short.
    bool shrinks = false;
    // The layout leaves it where it is.
    bool ignoresLayout = false;
};

} // namespace engine
