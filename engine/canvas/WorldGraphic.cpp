/*
 * Records what a caller paints, then copies the painter's vertices and triangles into a mesh that
 * the base class draws with the painter's first page as its texture. Derived classes decide when
 * to call Repaint.
 */
#include "engine/canvas/WorldGraphic.h"

namespace engine {

DESCRIBE(WorldGraphic) {
    BASE(Drawable);
    FIELD(size);
    FIELD(unitsPerMetre);
    FIELD(shader);
    FIELD(queue);
    STATE(boundsGrowth);
}

namespace {
constexpr int k_PageSide = 512; // pixels; one page has room for all that a graphic shows
} // namespace

Bounds WorldGraphic::WorldBounds() const {
    return Bounds::Around(Vec3(0), Vec3(size, 0) + boundsGrowth).Transformed(GetObject().WorldMatrix());
}

void WorldGraphic::Repaint(const std::function<void(Painter&, const Rect&)>& paint) {
    // Shader and queue are read only here, so they must be set before the first Repaint.
    if (!m_Painter) {
        m_Painter = std::make_unique<Painter>(k_PageSide);
        m_Material.shading = Shading::Blended;
        m_Material.shader = shader;
        m_Material.queue = queue;
    }
    m_Painter->Record(1, [&](Painter& painter) {
        painter.MoveTo(Mat3(1));
        paint(painter, {Vec2(0), size * unitsPerMetre});
    });

    m_Material.properties.Set("_MainTex", Ref<Texture>(&m_Painter->FirstPage()));
    m_Mesh.Clear();
    // From canvas units to metres around the centre: at a width of 4 and 100 units per metre, x =
    // 400 lands at 2.
    for (const OverlayVertex& vertex : m_Painter->Vertices())
        m_Mesh.AddVertex(Vec3(vertex.position / unitsPerMetre - size / 2.0f, 0), -k_Forward, {vertex.uv, vertex.color});
    const std::span<const uint32_t> indices = m_Painter->Indices();
    for (size_t i = 0; i < indices.size(); i += 3)
        m_Mesh.AddTriangle(indices[i], indices[i + 1], indices[i + 2]);
    mesh = &m_Mesh;
    materials = {&m_Material};
}

} // namespace engine
