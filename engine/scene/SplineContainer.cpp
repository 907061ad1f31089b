/*
 * Answers questions about splines in world space by converting to and from the object's space
 * around each call. The authored knots are the source; the computed splines are a cache at the
 * same indices, which each access first extends to full length.
 */
#include "engine/scene/SplineContainer.h"

namespace engine {

DESCRIBE(SplineKnots) {
    FIELD(knots);
    FIELD(closed);
}

DESCRIBE(SplineContainer) {
    BASE(Component);
    FIELD_AS("splines", m_Authored);
    OPERATION(Count);
}

const Spline& SplineContainer::Local(int index) const {
    BuildMissing();
    return m_Splines.at(size_t(index));
}

void SplineContainer::SetKnots(std::span<const Vec3> localKnots, int index, bool closed) {
    // Never shrinks the list: index 4 with 2 splines gives 5. A negative index leaves the size
    // alone and throws at the checked access below.
    m_Authored.resize(size_t(std::max(Count(), index + 1)));
    BuildMissing();
    SplineKnots& authored = m_Authored.at(size_t(index));
    authored.knots.assign(localKnots.begin(), localKnots.end());
    authored.closed = closed;
    m_Splines[size_t(index)].SetKnots(authored.knots, closed);
}

float SplineContainer::Length(int index) const {
    return Local(index).Length() * Scale();
}

Vec3 SplineContainer::Point(float t, int index) const {
    return GetObject().PointToWorld(Local(index).Point(t));
}

Vec3 SplineContainer::Tangent(float t, int index) const {
    return GetObject().DirectionToWorld(Local(index).Tangent(t));
}

Vec3 SplineContainer::Up(float t, int index) const {
    return GetObject().DirectionToWorld(Local(index).Up(t));
}

float SplineContainer::NearestT(const Vec3& point, int index) const {
    return Local(index).NearestT(GetObject().PointToLocal(point));
}

float SplineContainer::Advance(float t, float metres, int index) const {
    // World metres become local ones: at scale 2, advancing 10 metres means 5 along the local
    // spline.
    return Local(index).Advance(t, metres / Scale());
}

void SplineContainer::BuildMissing() const {
    // With 3 authored and 1 built, this builds the last two.
    for (const SplineKnots& authored : m_Authored | std::views::drop(m_Splines.size()))
        m_Splines.emplace_back(authored.knots, authored.closed);
}

} // namespace engine
