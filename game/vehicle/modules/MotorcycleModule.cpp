/*
 * A controller drives the bike's lean towards a target by applying torque about its forward axis
 * in each physics step. The target comes from steering, speed and the rear wheel's side slip, and
 * is approached at a limited rate. Fork and swingarm are posed from the wheels first, so they
 * follow even when the bike has fallen and no torque is applied. VC_Initialize must have found
 * both wheels before that.
 */
#include "game/vehicle/modules/MotorcycleModule.h"

#include "engine/physics/RigidBody.h"
#include "engine/scene/Validation.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(MotorcycleModule) {
    BASE(VehicleComponent);
    FIELD(maxLeanAngle);
    FIELD(leanAngleMaxDelta);
    FIELD(leanAngleSlipCoefficient);
    FIELD(maxLeanTorque);
    FIELD(gainProportional);
    FIELD(gainIntegral);
    FIELD(gainDerivative);
    FIELD(leanPIDCoefficient);
    FIELD(useHitNormalAsUp);
    FIELD(handlebarsTransform);
    FIELD(swingarmTransform);
}

DESCRIBE(MotorcycleModuleWrapper) {
    BASE(Component);
    FIELD(module);
}

void MotorcycleModule::VC_Initialize() {
    const auto& wheels = vehicleController->powertrain->wheels;
    if (wheels.size() < 2)
        return;
    _front = wheels[0]->wheelInterface;
    _rear = wheels[1]->wheelInterface;
    if (handlebarsTransform)
        _handlebarsAtRest = handlebarsTransform->LocalRotation();
    VehicleComponent::VC_Initialize();
}

bool MotorcycleModule::VC_Enable(bool calledByParent) {
    if (!VehicleComponent::VC_Enable(calledByParent))
        return false;
    // With no damping, the lean controller alone decides how the body turns; VC_Disable puts a
    // high value in its place.
    vehicleController->vehicleRigidbody->SetAngularDamping(0);
    return true;
}

bool MotorcycleModule::VC_Disable(bool calledByParent) {
    if (!VehicleComponent::VC_Disable(calledByParent))
        return false;
    if (vehicleController->vehicleRigidbody)
        vehicleController->vehicleRigidbody->SetAngularDamping(100); // so that it doesn't topple while parked
    Object& object = vehicleController->GetObject();
    // Only the angle about x is zeroed; the other two are kept.
    object.SetLocalEuler(object.LocalEuler() * Vec3(0, 1, 1));
    return true;
}

void MotorcycleModule::VC_Validate(VehicleController& vc, Validation& validation) {
    if (vc.powertrain->wheels.size() < 2)
        validation.Error("A motorcycle needs a front and a rear wheel.");
}

void MotorcycleModule::VC_FixedUpdate() {
    PlaceParts();
    const Object& object = vehicleController->GetObject();
    const Vec3 forward = object.Forward(), up = object.Up(), reference = UpReference();
    // 0.2 corresponds to about 78 degrees from the reference. Beyond that the bike is left lying.
    if (Dot(up, reference) <= 0.2f) // it has fallen over
        return;

    const float dt = vehicleController->fixedDeltaTime;
    const float mostChange = leanAngleMaxDelta.Evaluate(vehicleController->Speed()) * dt;
    // At a standstill and with a step of 0.02 s, the target moves by at most 220 * 0.02 = 4.4
    // degrees, so a jerk of the steering doesn't throw the bike over.
    _leanAngleTargetSmoothed += Clamp(DeltaAngle(_leanAngleTargetSmoothed, TargetLean()), -mostChange, mostChange);

    // Handed over in each step, so changed settings take effect at once.
    _leanController.gains = Vec3(gainProportional, gainIntegral, gainDerivative) * leanPIDCoefficient;
    _leanController.limit = maxLeanTorque;
    // The reference is flattened onto the plane across the bike, so that climbing or a wheelie
    // isn't taken for lean.
    const float lean = SignedAngle(up, Normalized(ProjectOnPlane(reference, forward)), forward);
    vehicleController->vehicleRigidbody->AddTorque(-forward *
                                                   _leanController.ControlVariable(_leanAngleTargetSmoothed, lean, dt));
}

Vec3 MotorcycleModule::UpReference() const {
    // A wheel in the air has no ground under it and counts as standing on level ground.
    const auto under = [](const WheelInterface& wheel) { return wheel.IsGrounded() ? wheel.HitNormal() : k_Up; };
    return useHitNormalAsUp ? Normalized(under(*_front) + under(*_rear)) : k_Up;
}

void MotorcycleModule::PlaceParts() const {
    if (swingarmTransform)
        swingarmTransform->SetRotation(
            LookRotation(_rear->WheelPosition() - swingarmTransform->Position(), vehicleController->GetObject().Up()));
    // The rest rotation comes first, so the bars turn about their own tilted axis, not the
    // vehicle's.
    if (handlebarsTransform)
        handlebarsTransform->SetLocalRotation(_handlebarsAtRest * AngleAxis(_front->SteerAngle(), k_Up));
}

float MotorcycleModule::TargetLean() const {
    const float speed = vehicleController->Speed();
    // The slip part fades in up to 2 m/s. At higher speed, a steering value of 1 asks for 33
    // degrees by default, and a side slip of 0.5 takes 15 off, leaving 18.
    return vehicleController->input->Steering() * maxLeanAngle.Evaluate(speed) +
           leanAngleSlipCoefficient * Clamp(_rear->LateralSlip(), -1, 1) * Clamp01(speed * 0.5f);
}

} // namespace game
