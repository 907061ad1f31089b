/*
 * Moves an object along a spline and turns it towards a point slightly further on.
 */
#include "engine/animation/PathTween.h"

#include "engine/scene/Object.h"

namespace engine {

namespace {
constexpr float k_LookAhead = 0.01f; // of the whole path
}

PathTween::PathTween(Object& object, std::vector<Vec3> points) : m_Object(&object), m_Points(std::move(points)) {
    // Holds the first place for the starting position, which the first run replaces because the
    // object may have moved by then.
    m_Points.insert(m_Points.begin(), object.Position());
    m_Path.SetKnots(m_Points); // now, so that running it allocates nothing
}

void PathTween::operator()(float share) {
    if (!m_Object)
        return;
    if (!std::exchange(m_HasBegun, true)) {
        m_Points.front() = m_Object->Position();
        m_Path.SetKnots(m_Points);
    }
    // Near the end the direction is taken from 0.99 to 1, so it never looks past the path.
    const float from = std::min(share, 1 - k_LookAhead);
    const Vec3 way = Normalized(m_Path.Point(from + k_LookAhead) - m_Path.Point(from));
    // Where the path stands still there is no direction, and the rotation is kept.
    m_Object->SetPose(m_Path.Point(share), way == Vec3(0) ? m_Object->Rotation() : LookRotation(way));
}

} // namespace engine
