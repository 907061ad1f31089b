/*
 * Destroys itself on the first frame unless its collectible is registered and not yet found. After
 * that, detector events record whether it is touched, and each frame turns touch, the truck's
 * speed and, if required, a detector's receiver into a prompt. The popup calls back PickUp, which
 * records the find, saves it and removes the object.
 */
#include "game/world/story/CollectibleSpawner.h"

#include "engine/physics/RigidBody.h"
#include "game/foundation/CollisionDetector.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/session/GameProgressController.h"
#include "game/truck/PlayerCar.h"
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
    // Stay repeats what Enter said, so when one of two touching colliders leaves, the other sets
    // the touch again.
    detector.CollisionStay.Subscribe(this, [this](Collider&) { ValidateCollisionWithCar(true); });
    detector.CollisionExit.Subscribe(this, [this](Collider&) { ValidateCollisionWithCar(false); });
}

void CollectibleSpawner::OnFirstFrame() {
    if (!m_Collectible) {
        Log::Error("[COLLECTIBLE] CollectibleSpawner has no CollectibleConfig assigned ({})", GetObject().PathName());
    } else if (const auto keeper = ContentManager::ProgressionLogic()->GetCollectible(m_Collectible->CollectibleId)) {
        // Only this way out keeps the object; a found collectible and both errors go on to
        // Destroy.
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
    m_Prompt.isSlowEnough =
        truck && Length(truck->CarRigidbody->Velocity()) < m_MaxAllowedVehicleVelocityToPickupPackage;

    // Once true it stays so. Where a detector is required, touch and receiver must coincide in one
    // frame, but both may be gone later.
    m_AlreadyRevealed |= m_Prompt.isTouched && (!m_RequireDetectorToReveal || DetectorEmitter::s_CurrentReceiver);
    if (m_AlreadyRevealed)
        m_Prompt.LookFor(GetObject());
    if (m_Prompt.isVisible && !m_Prompt.popup)
        m_Prompt.popup = UIPickupDroppedPackage::Create(GetObject(), {this, &CollectibleSpawner::PickUp},
                                                        UIPickupDroppedPackage::Thing::Find);
    m_Prompt.Refresh();
}

void CollectibleSpawner::PickUp() {
    // A second call before the object is gone would save and announce the find again.
    if (std::exchange(m_AlreadyPickedUp, true))
        return;
    m_Prompt.popup->TargetActionPerformed();
    ContentManager::ProgressionLogic()->SetCollectibleFound(m_Collectible);
    GameProgressController::SaveCollectible(*m_Collectible);
    PopupManager::ShowConfirm("INFO_POPUP_COLLECTIBLE", {}, "POPUP_OK", m_Collectible->JournalImage, 1, true);
    GetObject().Destroy();
}

} // namespace game
