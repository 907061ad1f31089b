// A plain trigger gate that carries a body to a numbered spawn point in another scene, without a fade or a save.
#pragma once

#include "game/Game.h"

namespace engine {
class RigidBody;
}

namespace game {

// The journey that is under way from one traveller's gate to another.
struct SceneTransferData {
    static void SetTransfer(int targetID, std::string targetScene);
    static void Clear() { RunStatic::ResetAllOf<SceneTransferData>(); }

    static inline PerRun<int, SceneTransferData> TargetID = -1;
    static inline PerRun<std::string, SceneTransferData> TargetScene;
    static inline PerRun<bool, SceneTransferData> HasPendingTransfer = false;
    static inline PerRun<bool, SceneTransferData> isGateReady = false;
};

class SceneTraveller : public Component {
    DESCRIBED(SceneTraveller)

    void OnCreate() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

    int ThisID = 0;
    int TargetID = 0;
    std::string sceneName;
    Ref<Object> SpawningPoint;
    Ref<RigidBody> TargetRigidbody;

private:
    bool m_IsGateReady = true; // false for the gate of an arrival, until the body has left it
    int m_DisabledUntilFrame = -1;
};

} // namespace game
