/*
 * Describes the six square views from a probe's object and picks the picture that a reflective
 * point mirrors.
 */
#include "engine/render/lighting/ReflectionProbe.h"

#include <glm/gtc/matrix_transform.hpp>

namespace engine {

DESCRIBE(ReflectionProbe) {
    BASE(Component);
    FIELD(mode);
    FIELD(refreshEveryFrame);
    FIELD(range);
    FIELD(cullingMask);
    OPERATION(RenderOnce);
}

// The turns are fixed in the world, so the object's own rotation plays no part. A right angle at
// an aspect of 1 lets the six views meet edge to edge. side indexes the table and must be 0 to 5.
Viewpoint ReflectionProbe::Side(int side) const {
    constexpr std::array<Vec3, k_Sides> k_Turns{
        {{0, 90, 0}, {0, -90, 0}, {-90, 0, 0}, {90, 0, 0}, {0, 0, 0}, {0, 180, 0}}};
    constexpr float k_Near = 0.3f, k_Far = 80;
    return {.position = GetObject().Position(),
            .rotation = FromEuler(k_Turns[side]),
            .viewToClip = glm::perspectiveRH_NO(k_Pi / 2, 1.0f, k_Near, k_Far),
            .nearClip = k_Near,
            .farClip = k_Far,
            .drawnLayers = cullingMask,
            .volumeLayers = LayerMask::All(),
            .withShadows = false,
            .withReflections = false}; // they would read what they write
}

Ref<Texture> ReflectionProbe::SurroundingsAt(const Vec3& point) {
    Ref<Texture> views;
    for (ReflectionProbe* probe : AllEnabled())
        if (Distance(probe->GetObject().Position(), point) <= probe->range)
            views = &probe->m_Views;
    // The loop runs to its end, so where ranges overlap the later probe in the list wins, even if
    // another is nearer.
    return views;
}

} // namespace engine
