// The winch's cable: a tube between two points, laid over whatever stands between them.
// Its object stays at the world's origin.
#pragma once

#include "game/Game.h"

namespace engine {
class SplineContainer;
class SplineTube;
} // namespace engine

namespace game {

struct WinchSetup;

class SplineDrawer final : public Component {
    DESCRIBED(SplineDrawer)

    void Init(const WinchSetup& setup);
    void Draw(const Object& source, const Object& target);
    void Clear();
    LayerMask CollisionLayerMask() const { return m_CollisionLayerMask; }

    void OnEnable() override { m_NeedsRebuild = true; }
    void OnFirstFrame() override;

private:
    void OnFrame() override;
    void LayKnots();
    std::optional<Vec3> FindSupport() const;

    Ref<SplineContainer> m_SplineContainer;
    Ref<SplineTube> m_Extrude;
    Vec3 m_SourcePosition{0}, m_TargetPosition{0};                   // its first and last point
    float m_CollisionFromTopDistance = 10, m_CollisionRadius = 0.5f; // m
    LayerMask m_CollisionLayerMask;
    bool m_IsDrawing = false, m_NeedsRebuild = true;
};

} // namespace game
