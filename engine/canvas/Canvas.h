// The root of an interface. Whatever its parent, it covers the view and draws the graphics below it over the picture,
// each parent before its children. Its units are those of a 1920 x 1080 view; on another shape it grows in one
// direction.
#pragma once

#include "engine/canvas/Placement.h"
#include "engine/scene/Listed.h"

namespace engine {

class Graphic;

class Canvas : public Listed<Canvas> {
    DESCRIBED(Canvas)

    static constexpr Vec2 k_ReferenceSize{1920, 1080};

    static float PixelsPerUnit();
    // From the view's lower left corner.
    static Rect Area();
    static Vec2 ToScreen(Vec2 point);
    static Vec2 FromScreen(Vec2 pixel);
    // The part of the screen that canvases cover, in shares of it.
    static void SetView(const Rect& view);

    // See Mirroring.
    static bool IsReadFromTheRight();
    static void SetReadFromTheRight(bool fromTheRight);

    // The topmost graphic that takes a pointer at this pixel, or none.
    static Ref<Graphic> GraphicAt(Vec2 pixel);

    // What its own object is placed in.
    Placement Ground() const;

    // For the application.
    static void Start();
    static void Stop();

    // A higher one is drawn later; of equals, the one enabled later.
    int sortingOrder = 0;
    // It stays where its parents put it and fades with them: only its order is its own, and no mask above cuts it.
    bool keepsPlace = false;
    // It covers the whole screen, and its unit is a pixel.
    bool isInScreenPixels = false;
};

} // namespace engine
