// Draws a line around all meshes at and below its object, as one shape.
#pragma once

#include "engine/render/Drawable.h"

namespace engine {

class Outline final : public Drawable {
    DESCRIBED(Outline)

    Bounds WorldBounds() const override;
    void AddTo(ViewBuilder& view) override;

    Color color;
    float width = 2; // pixels, which grow with a view more than 1080 high
};

} // namespace engine
