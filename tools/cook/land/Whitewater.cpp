/*
 * Picks the foaming faces out of a creek's water and stores the look of the foam in their vertex
 * colours. The lambdas build on each other: the level gives the fall, the fall gives the look, and
 * the look both chooses the faces and colours them. A dry creek yields an empty mesh at once.
 */
#include "tools/cook/land/Whitewater.h"

namespace engine {

namespace {

constexpr Stretch k_Sides{-80, 45}; // the fog has the rest
constexpr float k_Widest = 1.2f;    // in the creek's half widths
constexpr int k_Trail = 7;          // metres that foam lasts below a fall
constexpr float k_CalmSlope = 0.06f, k_WhiteSlope = 0.4f;

} // namespace

MeshData WhitewaterOf(const Relief& relief, size_t creek, Shape water) {
    if (relief.Recipe().creeks[creek].waterDepth <= 0)
        return {};
    const auto levelAt = [&](float side) {
        return std::max(relief.CreekLevel(creek, side), relief.Recipe().waterLevel);
    };
    const auto fallAt = [&](float side) {
        // The drop over one metre around the place: 0.06 gives 0, 0.23 gives 0.5 and 0.4 gives 1.
        return InverseLerp(k_CalmSlope, k_WhiteSlope, levelAt(side - 0.5f) - levelAt(side + 0.5f));
    };
    const auto lookAt = [&](Vec3 position) {
        const float side = relief.SideOf(position), offset = relief.CreekOffset(creek, side, position.z) / k_Widest;
        // Green keeps the value of the nearer edge, so that it still runs evenly across faces that
        // reach beyond it.
        if (!k_Sides.Holds(side) || std::abs(offset) > 1)
            return Vec3(0, offset > 0, 0);
        float foam = 0;
        // Foam fades evenly downstream: a full fall 3 metres above still counts for 4/7.
        for (int above = 0; above < k_Trail; ++above)
            foam = std::max(foam, fallAt(side - float(above)) * (1 - float(above) / k_Trail));
        return Vec3(foam * SmoothStep((1 - std::abs(offset)) / 0.4f), 0.5f + 0.5f * offset, fallAt(side));
    };

    const auto foams = [&](Vec3 corner) { return lookAt(corner).r > 0; };
    // One foaming corner is enough, so that foam can fade to nothing within a face.
    MeshData mesh = water.TakeIf([&](const Face& face) { return std::ranges::any_of(face.corners, foams); }).ToMesh();
    for (MeshVertex& vertex : mesh.vertices) {
        const Vec3 look = glm::round(lookAt(vertex.position) * 255.0f);
        vertex.color = {uint8_t(look.r), uint8_t(look.g), uint8_t(look.b)};
    }
    return mesh;
}

} // namespace engine
