// A trigger sphere around the truck, which finds the winch targets that lie ahead and in sight.
#pragma once

#include "game/Game.h"

namespace game {

class WinchTarget;
struct WinchSetup;

class WinchTargetsDetector final : public Component {
    DESCRIBED(WinchTargetsDetector)

    void Init(const WinchSetup& setup, Ref<Object> winchPivot);
    // Selects the ready target that came into range first.
    Ref<WinchTarget> GetTarget();

    void OnTriggerEnter(Collider& other) override;
    // A teleport empties the list, and a target that stays in range doesn't enter again.
    void OnTriggerStay(Collider& other) override { OnTriggerEnter(other); }
    void OnTriggerExit(Collider& other) override;
    void OnDisable() override;

private:
    struct InRange {
        Ref<WinchTarget> target;
        Ref<Collider> collider; // through which it entered
    };

    void OnFrame() override;
    void DropVanishedTargets();
    bool IsInSight(const Object& truck, const Vec3& target) const;

    float m_VisibleAngle = 0; // degrees from straight ahead
    float m_MinDistance = 1;  // m
    LayerMask m_ObstaclesLayerMaskCombined;
    Ref<Object> m_WinchPivot;
    bool m_IsInitialized = false;

    std::vector<InRange> m_Targets;
    std::vector<Ref<WinchTarget>> m_ReadyTargets;
    Ref<WinchTarget> m_LastTarget;
};

} // namespace game
