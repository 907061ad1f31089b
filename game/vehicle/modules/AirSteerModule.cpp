#include "game/vehicle/modules/AirSteerModule.h"

#include "engine/physics/RigidBody.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"

namespace game {

DESCRIBE(AirSteerModule) {
    BASE(VehicleComponent);
    FIELD(yawTorque);
    FIELD(pitchTorque);
}

DESCRIBE(AirSteerModuleWrapper) {
    BASE(Component);
    FIELD(module);
}

void AirSteerModule::VC_FixedUpdate() {
    if (vehicleController->IsGrounded())
        return;
    const VehicleInputHandler& input = *vehicleController->input;
    RigidBody& body = *vehicleController->vehicleRigidbody;
    body.AddTorque(body.Rotation() * Vec3(input.Vertical() * pitchTorque, input.Steering() * yawTorque, 0));
}

} // namespace game
