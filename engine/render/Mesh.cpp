/*
 * Loads, edits and builds triangle meshes. Edit hands out the data and raises the version; Clear,
 * Refit and AddTriangle go through it, while AddVertex leaves the version alone.
 */
#include "engine/render/Mesh.h"

#include "engine/content/MeshFile.h"

namespace engine {
namespace {

// Expects components from -1 to 1, which become -127 to 127; 0.5 gives 63.5 and is rounded to 64.
std::array<std::int8_t, 3> Packed(const Vec3& normal) {
    const Vec3 scaled = glm::round(normal * 127.0f);
    return {std::int8_t(scaled.x), std::int8_t(scaled.y), std::int8_t(scaled.z)};
}

} // namespace

DESCRIBE(Mesh) {
    BASE(Asset);
}

ASSET_FILE(".mesh", Mesh);

void Mesh::LoadFile(std::string bytes) {
    std::optional<MeshFile> file = MeshFile::Read(bytes);
    if (!file)
        throw std::runtime_error("it is not a whole mesh");
    // Reached only after a whole read, so a failed load leaves the mesh as it was.
    Edit() = std::move(file->whole);
    m_Coarser.clear();
    for (CoarseMesh& coarse : file->coarser)
        m_Coarser.push_back({coarse.error, std::make_unique<Mesh>(std::move(coarse.data))});
}

// Stops at the first level that strays too far, so the levels must be sorted by rising error. With
// errors 0.1, 0.5 and 2, a limit of 1 gives level 2.
int Mesh::LevelFor(float metres) const {
    int level = 0;
    while (level < std::ssize(m_Coarser) && m_Coarser[level].error <= metres)
        ++level;
    return level;
}

MeshData& Mesh::Edit() {
    ++m_Version;
    return m_Data;
}

void Mesh::Refit() {
    auto& [vertices, indices, low, high] = Edit();
    Bounds bounds;
    for (const MeshVertex& vertex : vertices)
        bounds.Include(vertex.position);
    low = bounds.min;
    high = bounds.max;
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
        const Vec3 &a = vertices[indices[i]].position, &b = vertices[indices[i + 1]].position;
        MeshVertex& last = vertices[indices[i + 2]];
        // A triangle without area keeps the old normal, as a zero vector can't be normalized. If
        // triangles share their last vertex, the latest one decides.
        if (const Vec3 normal = Cross(b - a, last.position - a); LengthSquared(normal) > 0)
            last.normal = Packed(glm::normalize(normal));
    }
}

void Mesh::Clear() {
    Edit().vertices.clear();
    m_Data.indices.clear();
    m_Blends.clear();
}

void Mesh::Reserve(std::size_t vertices, std::size_t triangles) {
    m_Data.vertices.reserve(vertices);
    m_Blends.reserve(vertices);
    m_Data.indices.reserve(3 * triangles);
}

std::uint32_t Mesh::AddVertex(const Vec3& position, const Vec3& normal, const VertexBlend& blend) {
    // Without vertices this is an empty Bounds, so the first vertex after Clear doesn't inherit
    // the former extent.
    Bounds bounds = LocalBounds();
    bounds.Include(position);
    m_Data.low = bounds.min;
    m_Data.high = bounds.max;
    m_Data.vertices.push_back({.position = position, .normal = Packed(normal), .color = {255, 255, 255}});
    m_Blends.push_back(blend);
    return std::uint32_t(m_Blends.size() - 1);
}

void Mesh::AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c) {
    Edit().indices.insert(m_Data.indices.end(), {a, b, c});
}

} // namespace engine
