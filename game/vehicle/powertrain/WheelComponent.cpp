/*
 * Ends the drivetrain's recursion at a wheel: it reports the wheel's speed and inertia upwards,
 * then applies the torque, steps the wheel and returns its counter torque. The wheel's inertia and
 * rolling resistance are recorded at initialisation, because later calls overwrite them on the
 * wheel itself. While the part is driven, the wheel is stepped from ForwardStep; disabling hands
 * it back to its own simulation.
 */
#include "game/vehicle/powertrain/WheelComponent.h"

#include "engine/scene/Validation.h"
#include "game/vehicle/Brakes.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/WheelGroup.h"

namespace game {

DESCRIBE(WheelGroupSelector) {
    FIELD(index);
}

DESCRIBE(WheelComponent) {
    BASE(PowertrainComponent);
    FIELD(wheelInterface);
    FIELD(wheelGroupSelector);
    STATE(surfaceMapIndex);
}

void WheelComponent::AddBrakeTorque(float torque, bool isHandbrake) {
    // A wheel without an axle takes the torque unscaled.
    if (wheelGroup)
        torque *= isHandbrake ? wheelGroup->handbrakeCoefficient : wheelGroup->brakeCoefficient;
    WheelInterface& wheel = *wheelInterface;
    // Calls add up, negative torque counts as 0, and the sum stops at the brakes' maximum: 500 on
    // top of 2800 with a maximum of 3000 gives 3000.
    const float sum = wheel.BrakeTorque() + std::max(torque, 0.0f);
    wheel.SetBrakeTorque(std::max(0.0f, std::min(sum, vehicleController->brakes->maxTorque)));
}

void WheelComponent::ApplyRollingResistanceMultiplier(float multiplier) {
    // Scales the recorded value, so repeated calls don't compound.
    wheelInterface->SetRollingResistanceTorque(_initialRollingResistance * multiplier);
}

// The speed from above is ignored: the wheel's own speed is the answer that travels back to the
// engine.
float WheelComponent::QueryAngularVelocity(float, float) {
    return inputAngularVelocity = outputAngularVelocity = wheelInterface->AngularVelocity();
}

float WheelComponent::QueryInertia() {
    // The solver sees a heavier wheel the longer the step is, which keeps it stable.
    const float dt = vehicleController->fixedDeltaTime;
    // The factor is 2 below 0.01 s, 4 at 0.02 s and 10 from 0.05 s on. A 20 kg wheel of 0.4 m
    // radius has 1.6 kg m² as a solid disc, so 6.4 at 0.02 s.
    const float factor = dt < 0.01f ? 2 : std::min(dt, 0.05f) / 0.005f;
    const WheelInterface& wheel = *wheelInterface;
    const float radius = wheel.Radius();
    return factor * 0.5f * wheel.Mass() * radius * radius;
}

float WheelComponent::ForwardStep(float torque, float inertiaSum, float) {
    inputTorque = outputTorque = torque;
    inputInertia = inertiaSum;
    // Built on the recorded inertia; reading it back from the wheel would add the drivetrain's
    // share again on each step.
    outputInertia = _initialWheelInertia + inertiaSum;

    WheelInterface& wheel = *wheelInterface;
    wheel.SetMotorTorque(torque);
    wheel.SetInertia(outputInertia);
    wheel.SetAutoSimulate(false);
    // Torque and inertia must be set before this, and the counter torque read after it.
    wheel.Step();
    return wheel.CounterTorque();
}

void WheelComponent::VC_Initialize() {
    _initialRollingResistance = wheelInterface->RollingResistanceTorque();
    _initialWheelInertia = wheelInterface->Inertia();
    PowertrainComponent::VC_Initialize();
}

bool WheelComponent::VC_Disable(bool calledByParent) {
    if (!PowertrainComponent::VC_Disable(calledByParent))
        return false;
    if (wheelInterface) {
        wheelInterface->SetBrakeTorque(0);
        wheelInterface->SetMotorTorque(0);
        wheelInterface->SetAutoSimulate(true);
    }
    return true;
}

// Replaces the base check, which would report the missing output that is normal for a wheel.
void WheelComponent::VC_Validate(VehicleController&, Validation& validation) {
    if (!wheelInterface)
        validation.Error("Powertrain part \"{0}\" lacks its wheel.", name);
}

} // namespace game
