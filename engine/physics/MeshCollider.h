// The triangles of a mesh, or the convex hull around a mesh or a set of points. Casts meet triangles from the front
// only, and two colliders that are not convex pass through each other.
#pragma once

#include "engine/physics/Collider.h"

namespace engine {

class Mesh;

class MeshCollider final : public Collider {
    DESCRIBED(MeshCollider)
public:
    Ref<Mesh> GetMesh() const { return m_Mesh; }
    void SetMesh(Ref<Mesh> mesh) { SetForm(m_Mesh, mesh); }
    // Stands in for a mesh: the corners of a hull, or of triangles when it is not convex, three for each.
    void SetPoints(std::vector<Vec3> points);
    void SetConvex(bool isConvex) { SetForm(m_IsConvex, isConvex); }

    void Validate(Validation& validation) override;

private:
    void BuildShape(const Vec3& scale, std::unique_ptr<physics::Shape>& shape) const override;

    Ref<Mesh> m_Mesh;
    std::vector<Vec3> m_Points;
    bool m_IsConvex = false;
};

} // namespace engine
