/*
 * Builds the collision shape from a mesh or from loose points, either as a convex hull or as a
 * list of triangles. The setters only report that the form changed; BuildShape does the work later
 * and leaves a null shape when no corner or triangle remains.
 */
#include "engine/physics/MeshCollider.h"

#include "engine/physics/SceneLink.h"
#include "engine/physics/shapes/MeshShape.h"
#include "engine/render/Mesh.h"
#include "engine/scene/Validation.h"

namespace engine {

DESCRIBE(MeshCollider) {
    BASE(Collider);
    FIELD_AS("mesh", m_Mesh);
    FIELD_AS("points", m_Points);
    FIELD_AS("convex", m_IsConvex);
}

namespace {

using ShapePointer = std::unique_ptr<physics::Shape>;

ShapePointer HullShapeOf(const physics::HullOutline& outline, const Vec3& scale) {
    return outline.corners.empty() ? nullptr : std::make_unique<physics::HullShape>(outline, scale);
}

template <class CornerAt>
ShapePointer MeshShapeOf(size_t cornerCount, const CornerAt& cornerAt, const Vec3& scale) {
    // Corners are taken in threes and a remainder is ignored, so 7 corners give at most two
    // triangles. One that Scaled returns nothing for is left out.
    std::vector<physics::Triangle> triangles;
    triangles.reserve(cornerCount / 3);
    for (size_t i = 0; i + 2 < cornerCount; i += 3)
        if (const auto triangle = physics::Triangle{cornerAt(i), cornerAt(i + 1), cornerAt(i + 2)}.Scaled(scale))
            triangles.push_back(*triangle);
    return triangles.empty() ? nullptr : std::make_unique<physics::MeshShape>(std::move(triangles));
}

} // namespace

void MeshCollider::SetPoints(std::vector<Vec3> points) {
    // The mesh has to go, since BuildShape prefers it to the points.
    m_Mesh = nullptr;
    m_Points = std::move(points);
    FormChanged();
}

void MeshCollider::BuildShape(const Vec3& scale, ShapePointer& shape) const {
    if (m_Mesh && m_IsConvex) {
        // The hull outline of a mesh comes from the scene link, while that of loose points is
        // computed in each build.
        shape = HullShapeOf(physics::SceneLink::Get().HullOf(*m_Mesh), scale);
    } else if (m_Mesh) {
        const MeshData& data = m_Mesh->Data();
        shape =
            MeshShapeOf(data.indices.size(), [&](size_t i) { return data.vertices[data.indices[i]].position; }, scale);
    } else if (m_IsConvex) {
        shape = HullShapeOf(physics::HullOutline::Around(m_Points), scale);
    } else {
        shape = MeshShapeOf(m_Points.size(), [&](size_t i) { return m_Points[i]; }, scale);
    }
}

void MeshCollider::Validate(Validation& validation) {
    if (!m_Mesh && m_Points.empty())
        validation.Error("the mesh collider of \"{}\" has neither a mesh nor points", Name());
}

} // namespace engine
