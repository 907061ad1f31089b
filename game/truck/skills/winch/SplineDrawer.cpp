/*
 * Shows a cable between two points and bends it over an obstacle. Draw and Clear only note what is
 * wanted; OnFrame then lays the knots and rebuilds the tube, so several calls within a frame cost
 * one rebuild. Init supplies the distances and layers with which obstacles are found.
 */
#include "game/truck/skills/winch/SplineDrawer.h"

#include "engine/physics/PhysicsQuery.h"
#include "engine/render/SplineTube.h"
#include "engine/scene/SplineContainer.h"
#include "game/truck/parts/SkillSetting.h"

namespace game {

DESCRIBE(SplineDrawer) {
    BASE(Component);
    STATE(m_IsDrawing);
}

void SplineDrawer::Init(const WinchSetup& setup) {
    m_CollisionFromTopDistance = setup.Drawer_CollisionFromTopDistance;
    m_CollisionRadius = setup.Drawer_CollisionRadius;
    m_CollisionLayerMask = setup.Drawer_CollisionLayerMask;
}

void SplineDrawer::OnFirstFrame() {
    m_SplineContainer = Get<SplineContainer>();
    m_Extrude = Get<SplineTube>();
    m_IsDrawing = false;
}

// The cable runs from the hook to the winch.
void SplineDrawer::Draw(const Object& source, const Object& target) {
    m_SourcePosition = target.Position();
    m_TargetPosition = source.Position();
    m_IsDrawing = true;
}

void SplineDrawer::Clear() {
    // One more rebuild is due when drawing ends, or the last cable would stay on screen.
    m_NeedsRebuild |= std::exchange(m_IsDrawing, false);
}

void SplineDrawer::OnFrame() {
    // The exchange comes first, so that the request is used up even while drawing.
    if (!std::exchange(m_NeedsRebuild, false) && !m_IsDrawing)
        return;
    LayKnots();
    m_Extrude->Rebuild();
}

void SplineDrawer::LayKnots() {
    const Vec3 first = m_SourcePosition, last = m_TargetPosition;
    const auto between = [](const Vec3& one, const Vec3& other) { return (one + other) / 2.0f; };
    if (!m_IsDrawing)
        m_SplineContainer->SetKnots({});
    else if (const std::optional<Vec3> top = FindSupport())
        m_SplineContainer->SetKnots(std::array{first, between(first, *top), *top, between(*top, last), last});
    else
        m_SplineContainer->SetKnots(std::array{first, between(first, last), last});
}

// Where the cable comes to rest if it is lowered from above; none if the straight way is free.
std::optional<Vec3> SplineDrawer::FindSupport() const {
    const QueryFilter filter{.layers = m_CollisionLayerMask};
    if (!PhysicsQuery::Line(m_SourcePosition, m_TargetPosition, filter))
        return std::nullopt;
    const Vec3 lift = k_Up * m_CollisionFromTopDistance;
    // With 10 m and a radius of 0.5 m, the capsule starts 10 m up and sinks 9.5 m. For a level
    // cable its underside then just reaches the straight line, so what lies lower is not taken for
    // a support.
    const auto hit = PhysicsQuery::Capsule(m_SourcePosition + lift, m_TargetPosition + lift, m_CollisionRadius, -k_Up,
                                           m_CollisionFromTopDistance - m_CollisionRadius, filter);
    return hit ? std::optional(hit->point) : std::nullopt;
}

} // namespace game
