/*
 * Turns a cloud of points into a convex hull in two stages. The outline of corners and triangles
 * is worked out once, without scale, and each shape then scales it into its own faces and a
 * library hull. The faces answer sweeps, closest points and mass, while the library hull serves
 * the tests between convex shapes.
 */
#include "engine/physics/shapes/HullShape.h"

#include "engine/physics/shapes/BulletMaths.h"

#include <LinearMath/btConvexHullComputer.h>

namespace engine::physics {

HullOutline HullOutline::Around(std::span<const Vec3> points) {
    HullOutline outline;
    if (points.empty())
        return outline;
    btConvexHullComputer hull;
    hull.compute(&points[0].x, sizeof(Vec3), static_cast<int>(points.size()), 0.0f, 0.0f);
    // The computer's own vertices are rounded to a grid, so the given points stand in for them.
    for (int i = 0; i < hull.vertices.size(); ++i)
        outline.corners.push_back(points[hull.original_vertex_index[i]]);
    for (int i = 0; i < hull.faces.size(); ++i) {
        const btConvexHullComputer::Edge* first = &hull.edges[hull.faces[i]];
        const int hub = first->getSourceVertex();
        // Cuts the face into a fan around the hub: a face with corners 0, 1, 2, 3 gives 0, 1, 2
        // and 0, 2, 3.
        for (auto* edge = first->getNextEdgeOfFace(); edge->getTargetVertex() != hub; edge = edge->getNextEdgeOfFace())
            if (const auto face = Triangle::Through(outline.corners[hub], outline.corners[edge->getSourceVertex()],
                                                    outline.corners[edge->getTargetVertex()]))
                outline.faces.push_back(*face);
    }
    return outline;
}

HullShape::HullShape(const HullOutline& outline, const Vec3& scale) {
    for (const Vec3& corner : outline.corners) {
        m_Extent.Include(corner * scale);
        // The mean of its corners cannot lie outside a convex hull.
        m_InnerPoint += corner * scale / static_cast<float>(outline.corners.size());
        m_Hull.addPoint(ToBullet(corner * scale), false);
    }
    m_Hull.setMargin(k_ShapeMargin);
    // The library's box includes the margin, so it is worked out here, once, after the margin is
    // set and all points are in.
    m_Hull.recalcLocalAabb();
    m_Convex = &m_Hull;

    m_Faces.reserve(outline.faces.size());
    for (const Triangle& face : outline.faces)
        if (const auto scaled = face.Scaled(scale))
            m_Faces.push_back(*scaled);
}

bool HullShape::Meet(SphereSweep& sweep) const {
    bool met = false;
    for (const Triangle& face : m_Faces)
        met |= sweep.Meet(face);
    return met;
}

Vec3 HullShape::ClosestPoint(const Vec3& point) const {
    Vec3 closest = point;
    float least = k_Infinity;
    for (const Triangle& face : m_Faces) {
        // Only a face that the point is in front of can hold the closest point. Inside the hull
        // none is left, and the point itself is returned.
        if (Dot(face.normal, point - face.a) <= 0.0f)
            continue;
        const Vec3 onFace = face.ClosestPoint(point);
        if (const float squared = LengthSquared(point - onFace); squared < least) {
            least = squared;
            closest = onFace;
        }
    }
    return closest;
}

// The sum over the tetrahedra between each face and one point.
MassSpread HullShape::Spread() const {
    const Vec3 apex = m_Extent.Center();
    MassSpread spread;
    for (const Triangle& face : m_Faces) {
        const Vec3 a = face.a - apex, b = face.b - apex, c = face.c - apex, sum = a + b + c;
        // In a cube of side 2, each of the 12 triangles has area 2 and height 1 and adds 2/3,
        // which makes 8.
        const float volume = Dot(a, Cross(b, c)) / 6.0f;
        spread.volume += volume;
        spread.center += sum * (volume / 4.0f);
        for (const Vec3& v : {a, b, c, sum})
            spread.covariance += glm::outerProduct(v, v) * (volume / 20.0f);
    }
    if (spread.volume < 1e-9f)
        return {};
    spread.center /= spread.volume;
    // Moves the covariance from the apex to the centre of mass, so the centre must still be
    // relative to the apex here.
    spread.covariance -= glm::outerProduct(spread.center, spread.center) * spread.volume;
    spread.center += apex;
    return spread;
}

} // namespace engine::physics
