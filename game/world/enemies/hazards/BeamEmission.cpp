/*
 * Adds the same change of velocity to a body at each interval for as long as its routine runs,
 * whatever the body's mass.
 */
#include "game/world/enemies/hazards/BeamEmission.h"

#include "engine/physics/RigidBody.h"

namespace game {

DESCRIBE(BeamEmission) {
    BASE(Component);
    FIELD(targetRigidbody);
    FIELD(forceX);
    FIELD(forceY);
    FIELD(forceZ);
    FIELD(interval);
}

Routine BeamEmission::ApplyForce() {
    while (true) {
        // Without a body the loop keeps waiting, so one assigned later is still pushed.
        if (targetRigidbody)
            targetRigidbody->SetVelocity(targetRigidbody->Velocity() + Vec3(forceX, forceY, forceZ));
        co_await Seconds{interval};
    }
}

} // namespace game
