/*
 * Turns the steering angle of the first wheel into a squeak, two weave flags and an event.
 * VC_Update first settles a weave that is over, then looks for a new one with the same angle and
 * the body's speed.
 */
#include "game/vehicle/sound/NPCInteractionComponent.h"

#include "engine/physics/RigidBody.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "game/vehicle/sound/SoundManager.h"
#include "game/vehicle/sound/Weave.h"

namespace game {

DESCRIBE(NPCInteractionComponent) {
    BASE(VehicleComponent);
    FIELD(GForceAftermath);
    STATE(steerAngle);
    OPERATION(weavingSlightly);
    OPERATION(weavingHard);
}

bool NPCInteractionComponent::VC_Enable(bool calledByParent) {
    return vehicleController && !vehicleController->soundManager->isEnemy &&
           VehicleComponent::VC_Enable(calledByParent);
}

void NPCInteractionComponent::VC_Update() {
    if (vehicleController->powertrain->wheels.empty() || !vehicleController->vehicleRigidbody)
        return;
    steerAngle = std::abs(vehicleController->powertrain->wheels.front()->wheelInterface->SteerAngle());

    // The exchange keeps last frame's answer, so the squeak comes once, in the frame where the
    // angle passes 0.1 degrees.
    const bool wasNeutral = std::exchange(neutralAngle, steerAngle <= 0.1f);
    if (wasNeutral && !neutralAngle)
        vehicleController->soundManager->squeakComponent.PlaySqueakSound(0.3f);

    if (weave::IsOver(steerAngle)) {
        // Raised before the flags are cleared, so listeners still read weavingHard() as true.
        if (_weavingHard)
            GForceAftermath.Raise();
        _weavingSlightly = _weavingHard = false;
    }
    const float speed = Length(vehicleController->vehicleRigidbody->Velocity());
    // The flags latch: once set, they hold until the weave is over.
    _weavingSlightly |= weave::IsSlight(steerAngle, speed);
    _weavingHard |= weave::IsHard(steerAngle, speed);
}

} // namespace game
