/*
 * Works out the brake torque anew in each fixed step: it clears the wheels, moves the pedal toward
 * its input, then adds the handbrake's torque and, apart from it, the summed share of pedal and
 * automatic rules. _isBraking is gathered on the way from the service brake only, and a difference
 * from _wasBraking raises the events.
 */
#include "game/vehicle/Brakes.h"

#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

namespace {

constexpr float k_DeadZone = 0.025f;

} // namespace

DESCRIBE(Brakes) {
    BASE(VehicleComponent);
    FIELD(maxTorque);
    FIELD(actuationTime);
    FIELD(brakeOffThrottleIntensity);
    FIELD(brakeWhileIdle);
    FIELD(brakeWhileDisabled);
    FIELD(brakeOnReverseDirection);
    FIELD(handbrakeType);
    STATE(handbrakeValue);
    OPERATION(IsBraking);
}

void Brakes::VC_FixedUpdate() {
    _isBraking = false;
    ResetBrakeTorque();

    const VehicleInputHandler& input = *vehicleController->input;
    const float modifier = SumBrakeTorqueModifiers();
    // Keeps the division finite. With 0.1 s and a step of 0.02 s, travel is 0.2, so a full pedal
    // takes five steps.
    actuationTime = std::max(actuationTime, 0.001f);
    const float travel = vehicleController->fixedDeltaTime / actuationTime;
    _brakeInput = MoveTowards(_brakeInput, input.InputSwappedBrakes(), travel);
    if (modifier <= k_DeadZone && _brakeInput <= k_DeadZone)
        return;

    UpdateHandbrake(input.Handbrake());
    if (handbrakeValue > k_DeadZone)
        AddBrakeTorqueAllWheels(modifier * handbrakeValue * maxTorque, true);
    if (const float share = ServiceBrakeShare(modifier); share > 0)
        AddBrakeTorqueAllWheels(share * maxTorque);

    if (_isBraking != _wasBraking)
        (_isBraking ? onBrakesActivate : onBrakesDeactivate).Raise();
    _wasBraking = _isBraking;
}

void Brakes::UpdateHandbrake(float lever) {
    const bool isPulled = lever > k_DeadZone;
    if (handbrakeType == HandbrakeType::Standard) {
        _handbrakeActive = isPulled;
        handbrakeValue = lever;
        return;
    }
    // Each new pull toggles the latch, and a release must come before it. Pulling to 0.6 and
    // letting go holds 0.6, because the highest lever value is kept; the next pull sets 0.
    if (isPulled && _handbrakeWasReset)
        _handbrakeActive = !_handbrakeActive;
    _handbrakeWasReset = !isPulled;
    handbrakeValue = _handbrakeActive ? std::max(lever, handbrakeValue) : 0;
}

float Brakes::ServiceBrakeShare(float modifier) {
    const float throttle = vehicleController->input->InputSwappedThrottle();
    const bool isCoasting = brakeOffThrottleIntensity != 0 && throttle < 0.05f;
    const bool isIdling = brakeWhileIdle && throttle < k_DeadZone &&
                          vehicleController->powertrain->transmission.Gear() == 0 && vehicleController->Speed() < 0.3f;
    const bool isPedalDown = _brakeInput > k_DeadZone;
    _isBraking = isCoasting || isIdling || isPedalDown;

    // Shares add up: coasting at 0.1 and half a pedal with modifier 1 give 0.6, which is 4200 of
    // 7000 N m. A sum above 1 is cut by the clamp in AddBrakeTorqueAllWheels.
    float share = 0;
    if (isCoasting)
        share += brakeOffThrottleIntensity;
    if (brakeOnReverseDirection && RollsAgainstThrottle(throttle))
        share += 1;
    if (isIdling)
        share += modifier;
    if (isPedalDown)
        share += modifier * _brakeInput;
    return share;
}

bool Brakes::RollsAgainstThrottle(float throttle) const {
    // Neutral counts as forward. In reverse gear a signed speed of 2 becomes -2 and meets the
    // test.
    const float direction = vehicleController->powertrain->transmission.Gear() >= 0 ? 1 : -1;
    return throttle > 0.2f && direction * vehicleController->SpeedSigned() < -0.2f;
}

void Brakes::AddBrakeTorqueAllWheels(float brakeTorque, bool isHandbrake) {
    brakeTorque = Clamp(brakeTorque, 0, maxTorque);
    for (const auto& wheel : vehicleController->powertrain->wheels)
        wheel->AddBrakeTorque(brakeTorque, isHandbrake);
    // Brings in the reverse-direction rule, which ServiceBrakeShare leaves out of _isBraking.
    if (!isHandbrake && brakeTorque > 1)
        _isBraking = true;
}

void Brakes::ResetBrakeTorque() {
    for (const auto& wheel : vehicleController->powertrain->wheels)
        wheel->wheelInterface->SetBrakeTorque(0);
}

bool Brakes::VC_Disable(bool calledByParent) {
    if (!VehicleComponent::VC_Disable(calledByParent))
        return false;
    if (brakeWhileDisabled) {
        AddBrakeTorqueAllWheels(SumBrakeTorqueModifiers() * maxTorque);
        // Set outright, since a torque of 1 or less wouldn't set it.
        _isBraking = true;
    }
    return true;
}

} // namespace game
