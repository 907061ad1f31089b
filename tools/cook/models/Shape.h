// Loose painted triangles: what recipes build and change, before it is cooked into a mesh.
#pragma once

#include "engine/content/MeshData.h"
#include "tools/cook/models/Palette.h"

#include <functional>

namespace engine {

// What something solid is made of, which decides how a knock at it sounds.
enum class Matter : uint8_t { None, Wood, Stone, Metal, Straw };
constexpr std::array<std::string_view, 5> k_MatterNames{"", "wood", "stone", "metal", "straw"};

struct Face {
    std::array<Vec3, 3> corners;
    Paint paint;
    bool drawn = true;
    Matter matter = Matter::None;

    bool IsSolid() const { return matter != Matter::None; }
    Vec3 Center() const { return (corners[0] + corners[1] + corners[2]) / 3.0f; }
    // Points outside, twice as long as the face is large.
    Vec3 Cross() const { return glm::cross(corners[1] - corners[0], corners[2] - corners[0]); }
};

class Shape {
public:
    using Field = std::function<float(Vec3)>;

    // Faces without an area are left out.
    void Add(const Face& face);
    void Add(const Shape& other);
    void AddTriangle(Vec3 a, Vec3 b, Vec3 c, const Paint& paint = {});
    // Split along the shorter diagonal.
    void AddQuad(Vec3 a, Vec3 b, Vec3 c, Vec3 d, const Paint& paint = {});

    void Move(const std::function<Vec3(Vec3)>& move);
    void TurnInsideOut();
    // Cuts the faces where `field` is 0: what lies below leaves this shape and is returned.
    Shape CutOff(const Field& field);
    // Likewise with whole faces.
    Shape TakeIf(const std::function<bool(const Face&)>& isTaken);

    Shape Drawn() const;
    Shape Solid() const;
    float SignedVolume() const;
    // Both count the origin in.
    float Top() const;
    float Bottom() const;
    // How far it reaches from the y axis.
    float Radius() const;

    MeshData ToMesh() const;

    std::vector<Face> faces;
};

} // namespace engine
