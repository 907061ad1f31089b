// Where an object of a canvas lies: what its rectangle and all above it come to.
#pragma once

#include "engine/canvas/Rect.h"

#include <optional>

namespace engine {

class Object;

struct Placement {
    // An object without a rectangle lies where its parent does. Works while inactive.
    static Placement Of(const Object& object);
    // Of a child of the object that lies here.
    Placement Below(const Object& child) const;

    // None while it is scaled to nothing.
    std::optional<Vec2> FromScreen(Vec2 pixel) const;
    Mat3 ToScreen() const { return canvasToScreen * toCanvas; }
    void MoveToWholePixel();

    Rect area; // in its own space, with the pivot at the origin
    Mat3 toCanvas{1.0f};
    Mat3 canvasToScreen{1.0f};
    bool isMirrored = false; // its children swap left and right
    bool keepsToPixels = false;
};

} // namespace engine
