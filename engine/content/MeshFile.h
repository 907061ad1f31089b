// The cooked form of a mesh: the whole one, and versions of it with fewer triangles, to be seen from further off.
#pragma once

#include "engine/content/MeshData.h"

namespace engine {

struct CoarseMesh {
    float error = 0; // the furthest that a corner was moved, metres
    MeshData data;
};

struct MeshFile {
    MeshData whole;
    std::vector<CoarseMesh> coarser; // from the finest to the coarsest

    std::string Write() const;
    // None if the bytes are not a whole, sound file.
    static std::optional<MeshFile> Read(std::string_view bytes);
};

} // namespace engine
