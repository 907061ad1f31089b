/*
 * Keeps a target's shape and its texture's size in step: both change in Reshape, which raises each
 * side to at least 1.
 */
#include "engine/render/RenderTexture.h"

namespace engine {

DESCRIBE(TargetShape) {
    FIELD(width);
    FIELD(height);
    FIELD(samples);
    FIELD(color);
    FIELD(depth);
    FIELD(comparesDepth);
}

DESCRIBE(RenderTexture) {
    BASE(Texture);
    FIELD(shape);
}

void RenderTexture::Reshape(const TargetShape& wanted) {
    shape = wanted;
    shape.width = std::max(shape.width, 1);
    shape.height = std::max(shape.height, 1);
    SetSizeWithoutPixels(shape.width, shape.height);
}

void RenderTexture::Resize(int width, int height) {
    // Starting from a copy keeps the samples and formats.
    TargetShape resized = shape;
    resized.width = width;
    resized.height = height;
    Reshape(resized);
}

} // namespace engine
