/*
 * Passes a trigger entry on as a wired event once the inherited package test agrees.
 */
#include "game/world/scripting/OnCollision.h"

namespace game {

DESCRIBE(OnCollision) {
    BASE(PackageTrigger);
    FIELD(EventOnCollision);
}

void OnCollision::OnTriggerEnter(Collider&) {
    if (PackageConditionsHold())
        EventOnCollision.Raise();
}

} // namespace game
