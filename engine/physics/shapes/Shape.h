// The geometry of a collider, in metres and in its own space, with its object's scale already applied.
#pragma once

#include "engine/physics/shapes/SphereSweep.h"

class btConvexShape;

namespace engine::physics {

class TriangleGrid;

// How a solid of density 1 is spread out.
struct MassSpread {
    float volume = 0.0f;
    Vec3 center{0.0f};
    Mat3 covariance{0.0f}; // the integral of r r^T, with r from the centre

    static MassSpread OfBox(const Bounds& box);
};

class Shape {
public:
    virtual ~Shape() = default;

    const Bounds& Extent() const { return m_Extent; }
    // A shape has exactly one of these two.
    const btConvexShape* Convex() const { return m_Convex; }
    const TriangleGrid* Mesh() const { return m_Mesh; }
    // The radius if it is a sphere around its origin, else 0.
    float SphereRadius() const { return m_SphereRadius; }
    // Some point inside a convex shape.
    const Vec3& InnerPoint() const { return m_InnerPoint; }

    // Shortens the sweep and answers true if it meets this shape.
    virtual bool Meet(SphereSweep& sweep) const = 0;
    // A point inside a convex shape is its own closest.
    virtual Vec3 ClosestPoint(const Vec3& point) const = 0;
    virtual bool Touches(const Vec3& center, float radius) const;
    virtual MassSpread Spread() const;

protected:
    Shape() = default;
    Shape(const Shape&) = delete;
    Shape& operator=(const Shape&) = delete;

    Bounds m_Extent;
    const btConvexShape* m_Convex = nullptr;
    const TriangleGrid* m_Mesh = nullptr;
    float m_SphereRadius = 0.0f;
    Vec3 m_InnerPoint{0.0f};
};

} // namespace engine::physics
