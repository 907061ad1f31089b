/*
 * Takes the truck through a gate to its target point, and offers the same jump to other callers as
 * a static function. A collision with the truck's main collider looks up the gate's content record
 * and passes its target on. The jump then binds a pending teleport target to the new scene, stores
 * the cargo, saves the game with the target as checkpoint, and opens the scene. That order
 * matters, because what is set after the save would not be part of it. Validation checks the setup
 * that the collision code relies on.
 */
#include "game/session/points/OnSceneGatePOI.h"

#include "engine/physics/BoxCollider.h"
#include "engine/scene/Validation.h"
#include "game/cargo/CargoController.h"
#include "game/foundation/CollisionDetector.h"
#include "game/foundation/startup/GameInitializer.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/progression/achievements/AchievementManager.h"
#include "game/session/GameProgressController.h"
#include "game/session/QuorinSceneManager.h"
#include "game/session/points/OnScenePOI.h"
#include "game/ui/layers/UIFadeController.h"

namespace game {

DESCRIBE(OnSceneGatePOI) {
    BASE(Component);
    FIELD(SceneGateId);
    FIELD(SpawnPointTransform);
    OPERATION(TargetZoneName);
    OPERATION(TeleportToOtherScenePOI);
}

namespace {

constexpr float k_TruckReach = 2.6f; // m from its origin to the furthest corner of its main collider

std::string ZoneNameOf(Ref<SceneConfig> scene, std::string_view gateId) {
    const SceneGatePOI* gate = scene ? scene->FindSceneGate(gateId) : nullptr;
    return gate ? gate->ZoneName : std::string();
}

// Measures from the truck's origin to the nearest point of the box. Per axis, what lies within
// half the size is clamped to 0, so a truck inside the box gets length 0. With a box 4 m wide at
// scale 1, a truck 5 m from the centre along that axis is 3 m outside and clear of it; at 4 m it
// is 2 m outside, which is less than the reach.
bool WouldTouch(const BoxCollider& trigger, const Vec3& truckPosition) {
    const Object& holder = trigger.GetObject();
    // The offset is taken in the holder's local space, so a rotated gate is measured along its own
    // axes. The scale on the next line turns the result back into metres.
    const Vec3 outside = glm::abs(holder.PointToLocal(truckPosition) - trigger.Center()) - trigger.Size() / 2.0f;
    return Length(glm::max(outside, 0.0f) * holder.Scale()) < k_TruckReach;
}

} // namespace

const std::string& OnSceneGatePOI::ID() const {
    return SceneGateId.empty() && GetObject().Parent() ? GetObject().Parent()->Name() : SceneGateId;
}

void OnSceneGatePOI::OnCreate() {
    Get<CollisionDetector>()->CollisionEnter.Subscribe(this, &OnSceneGatePOI::OnGateCollisionEnter);
    const auto registerWithSave = [this] { GameProgressController::RegisterPOI(this); };
    // Registration waits for its start-up layer and doesn't happen at once on creation.
    Core::GameInitializer::Register(Core::InitLayer::POIPreregistration, {this, registerWithSave});
}

// Reports the first problem found. The order is needed, as the last check dereferences both the
// trigger and the spawn point.
void OnSceneGatePOI::Validate(Validation& validation) {
    const Ref<BoxCollider> trigger = Get<BoxCollider>();
    if (!trigger || !trigger->IsTrigger() || !Get<CollisionDetector>())
        validation.Error("the gate \"{}\" needs a box trigger and a CollisionDetector beside it", ID());
    else if (!SpawnPointTransform)
        validation.Error("the gate \"{}\" has no spawn point", ID());
    else if (WouldTouch(*trigger, SpawnPointTransform->Position()))
        validation.Error("the spawn point of the gate \"{}\" puts the truck inside the gate's own trigger", ID());
}

const SceneGatePOI* OnSceneGatePOI::GetSceneGatePOI() {
    // A record that was found is kept; a failed lookup is repeated, and logged again, at the next
    // call.
    if (!m_SceneGatePOI)
        m_SceneGatePOI = ContentManager::GetSceneGatePOI(ID());
    if (!m_SceneGatePOI)
        Log::Error("SceneGatePOI could not be found! ID: {}", ID());
    return m_SceneGatePOI;
}

std::string OnSceneGatePOI::TargetZoneName() {
    const SceneGatePOI* gate = GetSceneGatePOI();
    return gate ? ZoneNameOf(gate->TargetConfig, gate->TargetSceneGatePOI) : std::string();
}

void OnSceneGatePOI::OnGateCollisionEnter(Collider& collider) {
    if (m_CollisionDetected || QuorinSceneManager::IsWorldInteractionBlocked() ||
        !CollisionDetector::IsMainCollider(collider))
        return;
    const SceneGatePOI* gate = GetSceneGatePOI();
    if (!gate)
        return Log::Error("SceneGatePOI is null!");

    // A gate between two places of the same scene doesn't count for the achievement.
    const bool leavesScene = ContentManager::GetSceneName(gate->TargetConfig) != QuorinSceneManager::CurrentSceneName;
    if (const Ref<AchievementManager> achievements = AchievementManager::ActiveInstance(); achievements && leavesScene)
        achievements->ReportSceneGateEntered();
    TeleportToOtherScenePOI(gate->TargetConfig, gate->TargetSceneGatePOI, true, false);
    m_CollisionDetected = true;
}

void OnSceneGatePOI::TeleportToOtherScenePOI(Ref<SceneConfig> targetScene, const std::string& targetPoiId,
                                             bool treatAsSceneGate, bool keepFastTravelRun) {
    const std::string sceneName = ContentManager::GetSceneName(targetScene);
    if (sceneName.empty())
        return;                            // saved, it would be a checkpoint that leads nowhere
    const std::string point = targetPoiId; // the argument may belong to the run that is cancelled below
    Log::Info("Jump to scene: {} : {}", sceneName, point);

    OnScenePOI::BindPendingTeleportTargetToScene(sceneName);
    // A journey through a gate leaves a timed run going. Other jumps end it unless the caller asks
    // to keep it.
    if (!treatAsSceneGate && !keepFastTravelRun && ContentManager::ProgressionLogic())
        ContentManager::ProgressionLogic()->CancelFastTravelRun();
    // The positions must be stored before the save below, or it would hold outdated ones.
    if (const Ref<CargoController> cargo = CargoController::PlayerCargo())
        cargo->SaveCurrentCargoPositions();
    GameProgressController::SaveGame(sceneName, point);
    GameProgressController::SetLoadTargetPoint(point, sceneName);

    if (treatAsSceneGate) {
        // Within the same scene nothing is loaded: the target has been saved as the checkpoint,
        // and the jump ends here.
        if (sceneName == QuorinSceneManager::CurrentSceneName)
            return;
        UIFadeController::SetPendingZoneName(ZoneNameOf(targetScene, point));
    }
    // The names are captured by value, so the callback doesn't depend on this function's locals if
    // it runs after the return.
    QuorinSceneManager::LeaveScene([=] { QuorinSceneManager::OpenScene(sceneName, false, treatAsSceneGate); });
}

} // namespace game
