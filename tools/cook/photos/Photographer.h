// Takes a picture of a shape without a graphics device: flat faces under sun and sky, with shadows and smooth edges.
#pragma once

#include "engine/content/PhotoData.h"
#include "tools/cook/models/Shape.h"

namespace engine {

struct Shot {
    Vec2i size{256}; // pixels
    Vec3 aim{};
    Vec3 toEye{0, 0, 1}; // from the aim
    float lens = 0;      // degrees from the lower to the upper edge; 0 to frame the whole shape, wherever it lies
    Vec3 up = k_Up;
    Vec3 toSun{0.42f, 0.5f, 0.62f};
    float shadows = 0.6f;       // the share of the sun that a shadow takes away
    std::optional<Vec3> ground; // linear; clear without one
    float cornerRadius = 0;     // pixels
};

PhotoData TakePhoto(const Shape& shape, const Shot& shot);

} // namespace engine
