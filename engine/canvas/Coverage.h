// A picture of one channel that says how much of each pixel a shape covers. Its colour comes when it is drawn.
#pragma once

#include <cstdint>
#include <vector>

namespace engine {

struct Coverage {
    int width = 0;
    int height = 0;
    int left = 0; // pixels from the shape's origin to the picture's lower left corner
    int bottom = 0;
    std::vector<uint8_t> pixels; // the lowest row first
};

} // namespace engine
