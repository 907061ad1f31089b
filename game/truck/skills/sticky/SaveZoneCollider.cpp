/*
 * Asks GameplayMediator to hold the cargo while the collider named in m_MainColliderName is inside
 * the trigger.
 */
#include "game/truck/skills/sticky/SaveZoneCollider.h"

#include "engine/physics/Collider.h"
#include "game/foundation/GameplayMediator.h"
#include "game/truck/loadout/CargoAreaMarker.h"

namespace game {

DESCRIBE(SaveZoneCollider) {
    BASE(Component);
    FIELD(m_MainColliderName);
    OPERATION(IsSaveZoneActive);
    OPERATION(SwitchSaveZoneActive);
}

void SaveZoneCollider::SwitchSaveZoneActive(bool isActive) {
    // Only a change is passed on, so a second enter does not ask for a second hold.
    if (std::exchange(m_IsSaveZoneActive, isActive) != isActive)
        GameplayMediator::ActivateSkill(SkillType::StickyCargo, isActive);
}

void SaveZoneCollider::OnTriggerEnter(Collider& other) {
    if (ValidateMainCollider(other.Name()))
        SwitchSaveZoneActive(true);
}

void SaveZoneCollider::OnTriggerExit(Collider& other) {
    // One exit is not enough: the zone stays on while the collider still overlaps it.
    if (ValidateMainCollider(other.Name()) && !CargoAreaMarker::StillOverlaps(Get<Collider>(), &other))
        SwitchSaveZoneActive(false);
}

} // namespace game
