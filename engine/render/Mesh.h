// Triangles to draw: cooked from a recipe, or built and changed at run time. They reach a device when first drawn.
#pragma once

#include "engine/content/MeshData.h"
#include "engine/maths/Bounds.h"
#include "engine/maths/Color.h"
#include "engine/scene/Asset.h"

#include <memory>

namespace engine {

// What runs smoothly from vertex to vertex, for blended and halo materials.
struct VertexBlend {
    Vec2 uv{};
    Color color;
};

class Mesh : public Asset {
    DESCRIBED(Mesh)

    Mesh() = default;
    explicit Mesh(MeshData data, std::vector<VertexBlend> blends = {})
        : m_Data(std::move(data)), m_Blends(std::move(blends)) {}

    void LoadFile(std::string bytes) override;

    const MeshData& Data() const { return m_Data; }
    // Empty, or one for each vertex.
    const std::vector<VertexBlend>& Blends() const { return m_Blends; }
    Bounds LocalBounds() const { return m_Data.vertices.empty() ? Bounds{} : Bounds{m_Data.low, m_Data.high}; }
    std::uint32_t Version() const { return m_Version; }

    // Meshes from files have coarser versions. The coarsest, counted from 1, whose corners stray no further than that
    // from their true places; 0 for the whole mesh.
    int LevelFor(float metres) const;
    const Mesh& AtLevel(int level) const { return level > 0 ? *m_Coarser[level - 1].mesh : *this; }

    // For moving vertices; call Refit afterwards.
    MeshData& Edit();
    // Brings normals and bounds up to date with the positions.
    void Refit();

    // Building a white mesh with blend values. Nothing allocates within what was reserved.
    void Clear();
    void Reserve(std::size_t vertices, std::size_t triangles);
    std::uint32_t AddVertex(const Vec3& position, const Vec3& normal, const VertexBlend& blend);
    // Clockwise from the front; the last vertex gives the normal.
    void AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c);

private:
    struct Coarser {
        float error; // metres
        std::unique_ptr<Mesh> mesh;
    };

    MeshData m_Data;
    std::vector<Coarser> m_Coarser;
    std::vector<VertexBlend> m_Blends;
    std::uint32_t m_Version = 1;
};

} // namespace engine
