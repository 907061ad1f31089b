// The cooked form of everything that is strewn over a land: a few meshes, and many places for each, sorted into cells.
#pragma once

#include "engine/maths/Maths.h"

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// One copy of a mesh: scaled, then turned about y, then moved.
struct ScatterInstance {
    Vec3 position{};
    float scale = 1;
    float sinYaw = 0, cosYaw = 1;         // x' = x cos + z sin, z' = z cos - x sin
    float brightness = 1;                 // linear factor on the mesh's colours
    std::array<std::uint8_t, 3> ground{}; // for grass: the colour of what it stands on; gamma 2.2
    std::uint8_t unused = 0;
};

// The instances [first, first + count) all show the mesh `meshes[mesh]`.
struct ScatterBatch {
    std::uint32_t mesh = 0, first = 0, count = 0;
};

// The batches [first, first + count) lie within the box from low to high.
struct ScatterCell {
    Vec3 low{}, high{};
    std::uint32_t first = 0, count = 0;
};

struct ScatterData {
    std::vector<std::string> meshes; // asset names
    std::vector<ScatterCell> cells;
    std::vector<ScatterBatch> batches;
    std::vector<ScatterInstance> instances;

    std::string Write() const;
    // None if the bytes are not whole and sound.
    static std::optional<ScatterData> Read(std::string_view bytes);
};

} // namespace engine
