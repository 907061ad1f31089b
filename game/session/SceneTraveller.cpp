/*
 * A gate that is entered records its target id and loads the other scene; there, the traveller
 * whose ThisID matches moves the body to its spawn point and clears the record. The static
 * transfer data is what survives between the two scenes.
 */
#include "game/session/SceneTraveller.h"

#include "engine/physics/RigidBody.h"
#include "game/session/QuorinSceneManager.h"

namespace game {

DESCRIBE(SceneTraveller) {
    BASE(Component);
    FIELD(ThisID);
    FIELD(TargetID);
    FIELD(sceneName);
    FIELD(SpawningPoint);
    FIELD(TargetRigidbody);
}

void SceneTransferData::SetTransfer(int targetID, std::string targetScene) {
    TargetID = targetID;
    TargetScene = std::move(targetScene);
    HasPendingTransfer = true;
    isGateReady = false;
}

void SceneTraveller::OnCreate() {
    // Created in frame 100, the gate ignores entries up to and including frame 103.
    m_DisabledUntilFrame = Clock::FrameNumber() + 3;
    if (!SceneTransferData::HasPendingTransfer || SceneTransferData::TargetID != ThisID)
        return;
    if (!TargetRigidbody || !SpawningPoint) {
        Log::Warning("Nie przypisano RigidBody lub punktu spawnu.");
        return;
    }
    TargetRigidbody->GetObject().SetPose(SpawningPoint->Position(), SpawningPoint->Rotation());
    TargetRigidbody->SetVelocity({});
    TargetRigidbody->SetAngularVelocity({});
    // SetTransfer has left this false, so a body that spawns inside the trigger isn't sent
    // straight back.
    m_IsGateReady = SceneTransferData::isGateReady;
    SceneTransferData::Clear();
}

void SceneTraveller::OnTriggerEnter(Collider&) {
    if (Clock::FrameNumber() <= m_DisabledUntilFrame || !m_IsGateReady)
        return;
    if (sceneName.empty()) {
        Log::Error("Nie przypisano nazwy sceny docelowej (upewnij się, że wybrano scenę).");
        return;
    }
    SceneTransferData::SetTransfer(TargetID, sceneName);
    QuorinSceneManager::LoadSceneByName(sceneName);
    // Shuts this gate for good, as the load may not happen at once.
    m_DisabledUntilFrame = std::numeric_limits<int>::max();
}

void SceneTraveller::OnTriggerExit(Collider&) {
    m_IsGateReady = true;
    Log::Info("Get ready true");
}

} // namespace game
