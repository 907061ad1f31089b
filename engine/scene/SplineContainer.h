// Splines in the space of their object: roads, routes, cables.
#pragma once

#include "engine/maths/Spline.h"
#include "engine/scene/Component.h"

namespace engine {

struct SplineKnots {
    DESCRIBED(SplineKnots)

    std::vector<Vec3> knots;
    bool closed = false;
};

class SplineContainer : public Component {
    DESCRIBED(SplineContainer)

    int Count() const { return int(m_Authored.size()); }
    // In the object's space. Like all below, it throws if there is no such spline.
    const Spline& Local(int index = 0) const;
    // Adds empty splines up to that index if need be. As long as the knots don't grow in number, nothing is allocated.
    void SetKnots(std::span<const Vec3> localKnots, int index = 0, bool closed = false);

    // In world space. Lengths hold for objects that are scaled evenly.
    float Length(int index = 0) const;
    Vec3 Point(float t, int index = 0) const;
    Vec3 Tangent(float t, int index = 0) const;
    Vec3 Up(float t, int index = 0) const;
    float NearestT(const Vec3& point, int index = 0) const;
    float Advance(float t, float metres, int index = 0) const;

private:
    void BuildMissing() const;
    float Scale() const { return std::abs(GetObject().Scale().x); }

    std::vector<SplineKnots> m_Authored;
    mutable std::vector<Spline> m_Splines; // built on first use, so that it also works in a template
};

} // namespace engine
