// The base of all that a canvas draws. An object has one at most; it fills the object's rectangle, or else its
// parent's.
#pragma once

#include "engine/canvas/Rect.h"
#include "engine/maths/Color.h"
#include "engine/scene/Component.h"

namespace engine {

class Painter;

class Graphic : public Component {
    DESCRIBED(Graphic)

    // Asked only when a picture is really drawn.
    virtual void Paint(Painter& painter, const Rect& area) = 0;

    Color color;
    // It stops a pointer, which goes to the nearest handler on or above its object. For images this starts on.
    bool isPointerTarget = false;
    Sides hitPadding; // outward; below 0 inward

    Color tint; // on top of the colour; a control shows its state with it
};

} // namespace engine
