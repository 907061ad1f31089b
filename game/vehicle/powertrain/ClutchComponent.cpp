/*
 * Couples the driving side to the output by one factor, the engagement from 0 to 1.
 * QueryAngularVelocity sets the pedal and blends the speeds of both sides; ForwardStep then turns
 * the pedal into engagement through the curve and passes torque on. The engine's step asks for
 * inertia and speed before that, so both queries work with the engagement of the step before.
 */
#include "game/vehicle/powertrain/ClutchComponent.h"

#include "engine/scene/Validation.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(ClutchComponent) {
    BASE(PowertrainComponent);
    FIELD(controlType);
    FIELD(engagementCurve);
    FIELD(engagementRPM);
    FIELD(throttleEngagementOffsetRPM);
    FIELD(engagementRange);
    FIELD(slipTorque);
    FIELD(creepTorque);
    FIELD(creepSpeedLimit);
    STATE(clutchInput);
    OPERATION(Engagement);
}

float ClutchComponent::QueryAngularVelocity(float angularVelocity, float dt) {
    inputAngularVelocity = angularVelocity;
    if (!_input || !_output)
        return angularVelocity;

    // Under Manual neither branch runs and clutchInput stays as it was set from outside.
    if (controlType == ClutchControlType::Automatic)
        clutchInput = AutomaticPedal();
    else if (controlType == ClutchControlType::UserInput)
        clutchInput = vehicleController->input->Clutch();

    outputAngularVelocity = angularVelocity * _clutchEngagement;
    // An open clutch gives back the speed it was asked with, so the engine sees no difference to
    // pull against.
    return Lerp(angularVelocity, _output->QueryAngularVelocity(outputAngularVelocity, dt), _clutchEngagement);
}

float ClutchComponent::AutomaticPedal() const {
    const Powertrain& powertrain = *vehicleController->powertrain;
    const float engineRpm = powertrain.engine.OutputRPM();
    if (engineRpm < powertrain.engine.idleRPM)
        return 0;
    // Closed at the start of a change, open halfway and closed again at its end; a quarter of the
    // way in the pedal stands at about 0.71.
    if (powertrain.transmission.isShifting)
        return std::abs(std::cos(k_Pi * powertrain.transmission.shiftProgress));
    if (engineRpm > 1.1f * powertrain.engine.idleRPM && vehicleController->Speed() > 3)
        return 1;
    const float throttle = vehicleController->input->InputSwappedThrottle();
    // With the defaults, half throttle bites at 1200 + 0.25 * 400 = 1300 rpm; 1500 rpm on the
    // faster side then gives 200 / 400 = 0.5.
    const float biteRpm = engagementRPM + throttle * throttle * throttleEngagementOffsetRPM;
    const float excess = std::max(InputRPM(), OutputRPM()) - biteRpm;
    return excess > 0 ? Clamp01(excess / engagementRange) : 0;
}

float ClutchComponent::QueryInertia() {
    return _output ? inertia + _output->QueryInertia() * _clutchEngagement : inertia;
}

float ClutchComponent::ForwardStep(float torque, float inertiaSum, float dt) {
    inputTorque = torque;
    inputInertia = inertiaSum;
    if (!_output)
        return torque;

    _clutchEngagement = Clamp01(engagementCurve.Evaluate(clutchInput));
    outputInertia = 0.5f * inertia + _clutchEngagement * (0.5f * inertia + inertiaSum);
    const float capacity = _clutchEngagement * slipTorque;
    // What the clutch cannot carry goes back to the caller: at engagement 0.5 and a slipTorque of
    // 500, a torque of 300 N m sends 250 on and returns 50.
    outputTorque = Clamp(torque, -capacity, capacity);
    const float remainder = torque - outputTorque;
    if (Creeps())
        outputTorque = creepTorque;

    const float reaction = _output->ForwardStep(outputTorque, outputInertia, dt);
    return remainder + Clamp(reaction * _clutchEngagement, -slipTorque, slipTorque);
}

bool ClutchComponent::Creeps() const {
    return std::abs(outputTorque) < creepTorque && vehicleController->powertrain->engine.IsRunning() &&
           vehicleController->Speed() < creepSpeedLimit;
}

void ClutchComponent::VC_Validate(VehicleController& vc, Validation& validation) {
    PowertrainComponent::VC_Validate(vc, validation);
    if (engagementCurve.keys.empty())
        validation.Error("The clutch lacks its engagementCurve.");
}

} // namespace game
