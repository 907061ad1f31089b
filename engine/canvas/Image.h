// An icon, a plate, or without a sprite a plain area of colour.
#pragma once

#include "engine/canvas/Graphic.h"
#include "engine/canvas/Sprite.h"

namespace engine {

class Image : public Graphic {
    DESCRIBED(Image)

    void Paint(Painter& painter, const Rect& area) override;

    Ref<Sprite> sprite;
    // At 0 the sprite keeps its shape in the middle of the rectangle. Otherwise it is sliced: its quarters become
    // corners of this size, at most half of the shorter side, and its middle lines are stretched between them.
    float cornerSize = 0;
};

} // namespace engine
