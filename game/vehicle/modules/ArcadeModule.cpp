#include "game/vehicle/modules/ArcadeModule.h"

#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(ArcadeModule) {
    BASE(VehicleComponent);
    FIELD(artificialSteerStrength);
    FIELD(driftAssistStrength);
    FIELD(targetDriftAngle);
    FIELD(steerAngleContribution);
    FIELD(maxDriftAssistForce);
    OPERATION(DriftAngle);
}

DESCRIBE(ArcadeModuleWrapper) {
    BASE(Component);
    FIELD(module);
}

void ArcadeModule::VC_FixedUpdate() {
    if (!vehicleController->IsFullyGrounded() || vehicleController->SpeedSigned() <= 1)
        return;
    if (artificialSteerStrength > 0)
        AssistSteering(*vehicleController->vehicleRigidbody);
    if (driftAssistStrength > 0 && vehicleController->powertrain->wheelGroupCount() == 2)
        AssistDrift(*vehicleController->vehicleRigidbody);
}

void ArcadeModule::AssistSteering(RigidBody& body) const {
    const float weight = -body.Mass() * Physics::Gravity().y;
    body.AddTorque(k_Up * (vehicleController->input->Steering() * artificialSteerStrength * 0.4f * weight *
                           Clamp01(vehicleController->Speed() / 5)));
}

// Pushes the rear axle back in when it swings out beyond the wanted angle, or fast towards it.
void ArcadeModule::AssistDrift(RigidBody& body) {
    const VehicleController& vc = *vehicleController;
    const Object& object = vc.GetObject();
    _driftAngle = Clamp(SignedAngle(Normalized(body.Velocity()), object.Forward(), object.Up()), -90, 90);
    const WheelGroup& rear = vc.powertrain->wheelGroups[1];
    if (rear.Wheels().size() != 2)
        return;

    const float error =
        std::abs(_driftAngle) - std::abs(targetDriftAngle + vc.input->Steering() * steerAngleContribution);
    const float excess = Clamp(error + (error - _prevDriftError) / vc.fixedDeltaTime, 0, 90) * Sign(_driftAngle);
    const Vec3 middle =
        (rear.LeftWheel()->wheelInterface->WheelPosition() + rear.RightWheel()->wheelInterface->WheelPosition()) / 2.0f;
    body.AddForceAtPoint(
        object.Right() * (maxDriftAssistForce * excess * Clamp01(vc.Speed() / 3) * driftAssistStrength), middle);
    _prevDriftError = error;
}

} // namespace game
