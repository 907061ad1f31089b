/*
 * Changes, cuts and measures a list of triangles and welds it into an indexed mesh. Each face
 * holds its own three corners until ToMesh, so neighbours stay joined only while equal corners are
 * moved alike. The order of the corners decides which side is outside; the steps here keep it,
 * except for TurnInsideOut. MeshWelder then shares vertices by exact position.
 */
#include "tools/cook/models/Shape.h"

#include <algorithm>
#include <bit>
#include <unordered_map>

namespace engine {

namespace {

constexpr float k_SmallestCross = 1e-7f; // m²

// The face must have an area, or its normal can't be normalised. The colour is stored with the
// shade already in it: a linear 0.5 becomes 186.
MeshVertex LookOf(const Face& face) {
    const Vec3 normal = glm::round(glm::normalize(face.Cross()) * 127.0f);
    const Vec3 linear = glm::clamp(face.paint.color * face.paint.shade, 0.0f, 1.0f);
    const Vec3 color = glm::round(glm::pow(linear, Vec3(1 / 2.2f)) * 255.0f);
    MeshVertex look;
    for (int axis = 0; axis < 3; ++axis) {
        look.normal[axis] = int8_t(normal[axis]);
        look.color[axis] = uint8_t(color[axis]);
    }
    look.shade = uint8_t(std::clamp(face.paint.shade * MeshVertex::k_ShadeOne + 0.5f, 0.0f, 255.0f));
    look.slot = face.paint.slot;
    return look;
}

// Shares vertices between faces. A vertex carries the look of one face only, so a face whose corners are all taken
// gets a vertex of its own.
class MeshWelder {
public:
    void Add(const Face& face) {
        std::array<uint32_t, 3> corners{};
        std::ranges::transform(face.corners, corners.begin(), [&](Vec3 corner) { return VertexAt(corner); });
        const auto free = std::ranges::find_if(corners, [&](uint32_t index) { return !m_Taken[index]; });
        // Turns the free corner to the last place, where the look is written, and keeps the
        // winding: (a, b, c) with a free becomes (b, c, a). If none is free, the last corner gets
        // a second vertex at its position, while m_Known keeps the first.
        if (free != corners.end())
            std::rotate(corners.begin(), free + 1, corners.end());
        else
            corners[2] = NewVertex(face.corners[2]);

        MeshVertex look = LookOf(face);
        look.position = m_Mesh.vertices[corners[2]].position;
        m_Mesh.vertices[corners[2]] = look;
        m_Taken[corners[2]] = true;
        m_Mesh.indices.insert(m_Mesh.indices.end(), corners.begin(), corners.end());
    }

    MeshData Take() { return std::move(m_Mesh); }

private:
    struct PositionHash {
        size_t operator()(Vec3 position) const {
            // Adding 0 turns -0 into 0: the two compare equal, so they must have the same hash.
            const auto bits = [](float value) { return size_t{std::bit_cast<uint32_t>(value + 0.0f)}; };
            return (bits(position.x) * 1000003 ^ bits(position.y)) * 1000003 ^ bits(position.z);
        }
    };

    uint32_t VertexAt(Vec3 position) {
        const auto [entry, isNew] = m_Known.try_emplace(position);
        if (isNew)
            entry->second = NewVertex(position);
        return entry->second;
    }

    uint32_t NewVertex(Vec3 position) {
        m_Mesh.low = m_Mesh.vertices.empty() ? position : glm::min(m_Mesh.low, position);
        m_Mesh.high = m_Mesh.vertices.empty() ? position : glm::max(m_Mesh.high, position);
        m_Mesh.vertices.push_back({.position = position});
        m_Taken.push_back(false);
        return uint32_t(m_Mesh.vertices.size() - 1);
    }

    MeshData m_Mesh;
    std::vector<bool> m_Taken;
    std::unordered_map<Vec3, uint32_t, PositionHash> m_Known;
};

// Adds the part of a face whose corners' values lie on the asked side of 0.
void AddSide(Shape& shape, const Face& face, const std::array<float, 3>& values, bool below) {
    // Four is the most: where one corner is cut off, the other side keeps two corners and two cut
    // points. A value of 0 counts as above.
    std::array<Vec3, 4> outline;
    size_t count = 0;
    for (int i = 0; i < 3; ++i) {
        const int next = (i + 1) % 3;
        if ((values[i] < 0) == below)
            outline[count++] = face.corners[i];
        if ((values[i] < 0) != (values[next] < 0)) {
            // Always from the lower end, so that both faces of an edge find the very same point.
            const auto [from, to] = values[i] < 0 ? std::pair(i, next) : std::pair(next, i);
            // From -1 to 3 the share is -1 / (-1 - 3) = 0.25. One value is below 0 and the other
            // is not, so the divisor is never 0.
            outline[count++] =
                glm::mix(face.corners[from], face.corners[to], values[from] / (values[from] - values[to]));
        }
    }
    for (size_t i = 2; i < count; ++i)
        shape.Add({{outline[0], outline[i - 1], outline[i]}, face.paint, face.drawn, face.matter});
}

} // namespace

void Shape::Add(const Face& face) {
    if (Length(face.Cross()) > k_SmallestCross)
        faces.push_back(face);
}

void Shape::Add(const Shape& other) {
    // `other` must not be this very shape, as a vector can't insert its own range.
    faces.insert(faces.end(), other.faces.begin(), other.faces.end());
}

void Shape::AddTriangle(Vec3 a, Vec3 b, Vec3 c, const Paint& paint) {
    Add({{a, b, c}, paint});
}

void Shape::AddQuad(Vec3 a, Vec3 b, Vec3 c, Vec3 d, const Paint& paint) {
    if (Distance(a, c) <= Distance(b, d)) {
        AddTriangle(a, b, c, paint);
        AddTriangle(a, c, d, paint);
    } else {
        AddTriangle(a, b, d, paint);
        AddTriangle(b, c, d, paint);
    }
}

// A move that mirrors leaves the corner order alone, so it needs TurnInsideOut as well.
void Shape::Move(const std::function<Vec3(Vec3)>& move) {
    for (Face& face : faces)
        std::ranges::transform(face.corners, face.corners.begin(), std::cref(move));
}

void Shape::TurnInsideOut() {
    for (Face& face : faces)
        std::swap(face.corners[1], face.corners[2]);
}

Shape Shape::CutOff(const Field& field) {
    Shape above, below;
    for (const Face& face : faces) {
        // The field is asked at the corners only and taken as straight between them, so a face
        // with all three on one side stays whole.
        const std::array values{field(face.corners[0]), field(face.corners[1]), field(face.corners[2])};
        AddSide(above, face, values, false);
        AddSide(below, face, values, true);
    }
    faces = std::move(above.faces);
    return below;
}

Shape Shape::TakeIf(const std::function<bool(const Face&)>& isTaken) {
    // Stable, since Modifiers::Shade rolls its dice by the order of the faces.
    const auto tail = std::ranges::stable_partition(faces, std::not_fn(isTaken));
    Shape taken;
    taken.faces.assign(tail.begin(), tail.end());
    faces.erase(tail.begin(), tail.end());
    return taken;
}

Shape Shape::Drawn() const {
    Shape part;
    std::ranges::copy_if(faces, std::back_inserter(part.faces), &Face::drawn);
    return part;
}

Shape Shape::Solid() const {
    Shape part;
    std::ranges::copy_if(faces, std::back_inserter(part.faces), &Face::IsSolid);
    return part;
}

// Adds up the signed pyramids between the origin and each face. That is a volume only for a closed
// shape, and it comes out negative if the faces point inwards.
float Shape::SignedVolume() const {
    float volume = 0;
    for (const Face& face : faces)
        volume += Dot(face.corners[0], face.Cross()) / 6;
    return volume;
}

float Shape::Top() const {
    float top = 0;
    for (const Face& face : faces)
        for (Vec3 corner : face.corners)
            top = std::max(top, corner.y);
    return top;
}

float Shape::Bottom() const {
    float bottom = 0;
    for (const Face& face : faces)
        for (Vec3 corner : face.corners)
            bottom = std::min(bottom, corner.y);
    return bottom;
}

float Shape::Radius() const {
    float radius = 0;
    // No point of a triangle is farther from the axis than its farthest corner, so the corners are
    // enough.
    for (const Face& face : faces)
        for (Vec3 corner : face.corners)
            radius = std::max(radius, std::hypot(corner.x, corner.z));
    return radius;
}

MeshData Shape::ToMesh() const {
    MeshWelder welder;
    // Areas are checked again because Move can flatten a face that Add let in, and LookOf needs a
    // normal.
    for (const Face& face : faces)
        if (Length(face.Cross()) > k_SmallestCross)
            welder.Add(face);
    return welder.Take();
}

} // namespace engine
