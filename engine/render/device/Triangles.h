// What one draw shows: a mesh, once or at a range of a scatter's instances.
#pragma once

#include <cstdint>

namespace engine {

class Mesh;
class Scatter;

struct Triangles {
    const Mesh* mesh = nullptr;
    const Scatter* scatter = nullptr;
    std::uint32_t firstInstance = 0, instanceCount = 1;
};

} // namespace engine
