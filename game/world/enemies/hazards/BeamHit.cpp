/*
 * Replaces the body's velocity once per enabling, so the motion it had before is lost rather than
 * added to.
 */
#include "game/world/enemies/hazards/BeamHit.h"

#include "engine/physics/RigidBody.h"

namespace game {

DESCRIBE(BeamHit) {
    BASE(Component);
    FIELD(targetRigidbody);
    FIELD(forceX);
    FIELD(forceY);
    FIELD(forceZ);
}

void BeamHit::OnEnable() {
    if (targetRigidbody)
        targetRigidbody->SetVelocity({forceX, forceY, forceZ});
}

} // namespace game
