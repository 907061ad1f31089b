// The cooked form of a land's grass and crops: many small instances, in groups that make one draw each.
#pragma once

#include "engine/content/ScatterData.h"

namespace engine {

// A blade turns its flat side to the eye. So the vertices of its mesh lie on its middle line, and in place of a normal
// they hold how far aside of that they are (x, 1 is so many metres) and at what share of the blade's height (y).
inline constexpr float k_WidestBlade = 0.25f;

// The instances [Start, Start + Count). The groups of a set don't overlap.
struct FluffGroup {
    static constexpr int MaxGroupSize = 500;

    std::int32_t MeshIndex = 0, MaterialIndex = 0;
    std::int32_t Layer = 0;
    std::int32_t CastShadows = 0; // a ShadowCasting
    std::int32_t ReceiveShadows = 1;
    std::int32_t Start = 0, Count = 0;
    Vec3 Center{}, Extents{}; // of the box around them, in the world
};

struct FluffData {
    std::vector<std::string> meshes; // asset names
    std::vector<FluffGroup> Groups;
    std::vector<ScatterInstance> Instances;
    std::vector<std::int32_t> ToggleIndex; // by instance; one that is missing or names no toggle is always shown

    std::string Write() const;
    // None if the bytes are not whole and sound.
    static std::optional<FluffData> Read(std::string_view bytes);
};

} // namespace engine
