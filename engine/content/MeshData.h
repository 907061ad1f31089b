// Flat-coloured triangles as the renderer draws them and physics collides with them.
#pragma once

#include "engine/maths/Maths.h"

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Colours that a material may replace or light up, so that a painted part stays one draw.
enum class ColorSlot : std::uint8_t { None, Body, Roof, Trim, Glass, Dark, Lamp, Tail, Glow, Count };

// Vertices are shared between triangles; the LAST vertex of a triangle carries that triangle's normal and colour.
struct MeshVertex {
    static constexpr float k_ShadeOne = 100;

    Vec3 position{};
    std::array<std::int8_t, 3> normal{}; // times 127
    std::uint8_t shade = 100;            // a repainted slot shows paint * shade / k_ShadeOne, linear
    std::array<std::uint8_t, 3> color{}; // as authored, shade included; gamma 2.2
    ColorSlot slot = ColorSlot::None;
};

// Triangles are clockwise seen from outside: cross(b - a, c - a) points out.
struct MeshData {
    std::vector<MeshVertex> vertices;
    std::vector<std::uint32_t> indices;
    Vec3 low{}, high{}; // the corners of the box around all vertices
};

} // namespace engine
