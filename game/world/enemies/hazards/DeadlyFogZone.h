// A fog that comes out once, when its detector tells it to, and ends the run if it touches the truck.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/foundation/kinds/KillReason.h"

namespace engine {
class SphereCollider;
}

namespace game {

class DeadlyFogZone final : public Component {
    DESCRIBED(DeadlyFogZone)

    bool InFogAnimation() const { return m_HasStarted; } // it never ends by itself
    void SetDetection(bool enableDetection);
    void OnDetectorEnterOrStay();

    void OnCreate() override;
    void OnTriggerEnter(Collider& other) override;

    Ref<SphereCollider> DeadlyCollider; // none: its object's
    Ref<Collider> DetectionCollider;
    KillReason FogKillReason = KillReason::Unknown;
    WiredEvent<> OnFogSpawned;
    Ref<Object> DestoyTarget;
    float DestroyTime = 12; // s after the fog's start

private:
    void OnLateFrame() override;

    Ref<Object> m_SphereToMimic; // what is seen of it, 1 m across

    bool m_HasStarted = false;
};

} // namespace game
