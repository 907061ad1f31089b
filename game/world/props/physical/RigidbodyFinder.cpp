/*
 * Picks the joint's connected body anew whenever it is enabled. The search above comes first,
 * since the truck is only used while the joint has no body.
 */
#include "game/world/props/physical/RigidbodyFinder.h"

#include "engine/physics/Joint.h"
#include "engine/physics/RigidBody.h"
#include "game/truck/PlayerCar.h"

namespace game {

DESCRIBE(RigidbodyFinder) {
    BASE(Component);
    FIELD(Joint);
    FIELD(FindRigidbodyInParent);
    FIELD(GetRigidbodyFromCar);
}

void RigidbodyFinder::OnEnable() {
    if (!Joint)
        return;
    if (FindRigidbodyInParent) {
        const Ref<Object> parent = GetObject().Parent();
        // Finding nothing clears an earlier body, which leaves room for the truck's.
        Joint->SetConnectedBody(parent ? parent->FindInParents<RigidBody>() : nullptr);
    }
    if (const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
        truck && GetRigidbodyFromCar && !Joint->ConnectedBody())
        Joint->SetConnectedBody(truck->CarRigidbody);
}

} // namespace game
