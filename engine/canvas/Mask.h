// Cuts the graphics on and below its object to a rectangle, or cuts that out. What is cut away takes no pointer.
#pragma once

#include "engine/canvas/Placement.h"
#include "engine/scene/Component.h"

namespace engine {

class Painter;
class Rectangle;

class Mask : public Component {
    DESCRIBED(Mask)

    // For the canvas, which knows where the mask's own object lies.
    void BeginCut(Painter& painter, const Placement& own) const;
    bool Shows(Vec2 pixel, const Placement& own) const;

    Ref<Rectangle> shape;   // none: its own
    float cornerRadius = 0; // at most half of the shorter side, which makes a square a disc
    bool inverse = false;   // the shape is a hole
};

} // namespace engine
