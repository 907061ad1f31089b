// Versions of a mesh with fewer triangles, to be seen from further off.
#pragma once

#include "engine/content/MeshData.h"

namespace engine {

struct CoarseMesh {
    // From the finest to the coarsest. None of what is small already, or as wide as a stretch of land: that would gape
    // where it meets the next one.
    static std::vector<CoarseMesh> AllOf(const MeshData& whole);

    float error = 0; // the furthest that a corner was moved, metres
    MeshData data;
};

} // namespace engine
