// Bakes a land's grass and crops into groups. Each tuft takes the colour of the ground that it stands on, and each
// plant of a crop is there twice, standing and cut, under a toggle each. Every second tuft is under a third.
#pragma once

#include "engine/content/FluffData.h"
#include "tools/cook/land/Land.h"

namespace engine {

class FluffCook {
public:
    static constexpr float k_Cell = 16; // metres; what is culled as one

    // Takes a mesh, and gives the name of its asset.
    using MeshWriter = std::function<std::string(const std::string& name, const MeshData& mesh)>;

    static bool IsFluff(const Planted& planted);
    static MeshData BladeMesh(const Shape& shape);
    static FluffData Bake(const Land& land, const MeshWriter& writeMesh);
};

} // namespace engine
