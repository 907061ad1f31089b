#include "game/world/story/CollectibleSpawner.h"

#include "engine/physics/RigidBody.h"
#include "engine/render/camera/Camera.h"
#include "game/foundation/CollisionDetector.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/truck/skills/signals/DetectorEmitter.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/prompts/UIPickupDroppedPackage.h"

namespace game {

DESCRIBE(CollectibleSpawner) {
    BASE(Component);
    FIELD(m_Collectible);
    FIELD(m_MaxAllowedVehicleVelocityToPickupPackage);
    FIELD(m_RequireDetectorToReveal);
    STATE(m_AlreadyRevealed);
}

void CollectibleSpawner::OnCreate() {
    CollisionDetector& detector = *GetObject().FindInChildren<CollisionDetector>();
    detector.CollisionEnter.Subscribe(this, [this](Collider&) { ValidateCollisionWithCar(true); });
    detector.CollisionStay.Subscribe(this, [this](Collider&) { ValidateCollisionWithCar(true); });
    detector.CollisionExit.Subscribe(this, [this](Collider&) { ValidateCollisionWithCar(false); });
}

void CollectibleSpawner::OnFirstFrame() {
    if (!m_Collectible) {
        Log::Error("[COLLECTIBLE] CollectibleSpawner has no CollectibleConfig assigned ({})", GetObject().PathName());
    } else if (const auto keeper = ContentManager::ProgressionLogic()->GetCollectible(m_Collectible->CollectibleId)) {
        if (!keeper->IsFound())
            return;
    } else {
        Log::Error("[COLLECTIBLE] '{}' is not registered in ContentCollection.Collectibles ({})",
                   m_Collectible->CollectibleId, GetObject().PathName());
    }
    GetObject().Destroy();
}

void CollectibleSpawner::OnFrame() {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    Update(m_IsProperCarVelocity,
           truck && Length(truck->CarRigidbody->Velocity()) < m_MaxAllowedVehicleVelocityToPickupPackage);

    const Ref<Camera> camera = CameraZoom::MainCameraForEffects();
    if (!camera)
        return Log::Warning("Cant find main camera");
    m_AlreadyRevealed |= m_IsCarCollisionCorrect && (!m_RequireDetectorToReveal || DetectorEmitter::s_CurrentReceiver);
    const Vec3 place = camera->WorldToViewport(GetObject().Position());
    SetPopupVisibleByCamera(m_AlreadyRevealed && place.x > 0 && place.x < 1 && place.y > 0 && place.y < 1);
}

void CollectibleSpawner::ValidateCollisionWithCar(bool isTouching) {
    if (!m_AlreadyPickedUp)
        Update(m_IsCarCollisionCorrect, isTouching);
}

void CollectibleSpawner::Update(bool& condition, bool value) {
    if (std::exchange(condition, value) == value)
        return;
    if (!m_UIPopupInstance && m_IsUIVisible)
        m_UIPopupInstance = UIPickupDroppedPackage::Create(GetObject(), {this, &CollectibleSpawner::PickUp},
                                                           UIPickupDroppedPackage::Thing::Find);
    if (m_UIPopupInstance)
        m_UIPopupInstance->UpdateVisualsData(m_IsUIVisible, m_IsCarCollisionCorrect, true, m_IsProperCarVelocity);
}

void CollectibleSpawner::PickUp() {
    if (std::exchange(m_AlreadyPickedUp, true))
        return;
    m_UIPopupInstance->TargetActionPerformed();
    ContentManager::ProgressionLogic()->SetCollectibleFound(m_Collectible);
    PopupManager::ShowConfirm("INFO_POPUP_COLLECTIBLE", {}, "POPUP_OK", m_Collectible->JournalImage, 1, true);
    GetObject().Destroy();
}

} // namespace game
