// The root of an interface. It covers the screen and draws the graphics below it over the picture, each parent before
// its children. Its units are those of a 1920 x 1080 screen; on another shape it grows in one direction.
#pragma once

#include "engine/canvas/Rect.h"
#include "engine/scene/Listed.h"

namespace engine {

class Canvas : public Listed<Canvas> {
    DESCRIBED(Canvas)

    static constexpr Vec2 k_ReferenceSize{1920, 1080};

    static float PixelsPerUnit();
    // From the screen's lower left corner.
    static Rect Area();

    // For the application.
    static void Start();
    static void Stop();
};

} // namespace engine
