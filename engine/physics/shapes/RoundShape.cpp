/*
 * Models a sphere as a capsule whose axis has no length, so sweeps, closest points and mass share
 * one set of formulas. Only the library shape and the sphere radius tell the two apart.
 */
#include "engine/physics/shapes/RoundShape.h"

namespace engine::physics {

RoundShape::RoundShape(float radius, float reach)
    : m_Radius(std::max(radius, 1e-4f)), m_Reach(std::max(reach, 0.0f)), m_Sphere(m_Radius),
      m_Capsule(m_Radius, 2.0f * m_Reach) {
    // A radius of 0.3 and a reach of 0.5 extend from -0.8 to 0.8 along y.
    m_Extent = Bounds{{0.0f, -m_Reach, 0.0f}, {0.0f, m_Reach, 0.0f}}.Grown(m_Radius);
    if (m_Reach > 0.0f) {
        m_Convex = &m_Capsule;
    } else {
        m_Convex = &m_Sphere;
        m_SphereRadius = m_Radius;
    }
}

// Meant for a shape built with a reach of 0, since the reach, the capsule and the chosen library
// shape are left alone.
void RoundShape::ResizeSphere(float radius) {
    m_SphereRadius = m_Radius = std::max(radius, 1e-4f);
    m_Sphere.setUnscaledRadius(m_Radius);
    m_Extent = Bounds::At(Vec3(0)).Grown(m_Radius);
}

bool RoundShape::Meet(SphereSweep& sweep) const {
    // From within, a cap could be met from the inside: a ray going up from the middle, with reach
    // 0.5 and radius 0.1, would hit at 0.4.
    return !Touches(sweep.origin, sweep.radius) &&
           sweep.MeetCapsule({0.0f, -m_Reach, 0.0f}, {0.0f, m_Reach, 0.0f}, m_Radius);
}

Vec3 RoundShape::ClosestPoint(const Vec3& point) const {
    const Vec3 onAxis(0.0f, std::clamp(point.y, -m_Reach, m_Reach), 0.0f);
    const float away = Distance(point, onAxis);
    return away <= m_Radius ? point : onAxis + (point - onAxis) * (m_Radius / away);
}

MassSpread RoundShape::Spread() const {
    const float r = m_Radius, h = m_Reach;
    const float cylinder = k_Pi * r * r * 2.0f * h;
    const float caps = k_Pi * r * r * r * 4.0f / 3.0f;
    MassSpread spread{cylinder + caps};
    spread.covariance[0][0] = spread.covariance[2][2] = (cylinder / 4.0f + caps / 5.0f) * r * r;
    // A half ball's centre lies 3/8 of its radius from its flat side, and twice that gives the
    // 0.75.
    spread.covariance[1][1] = cylinder * h * h / 3.0f + caps * (r * r / 5.0f + h * r * 0.75f + h * h);
    return spread;
}

} // namespace engine::physics
