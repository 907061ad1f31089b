// Turns pedal, handbrake and a few automatic rules into brake torque on every wheel.
#pragma once

#include "game/vehicle/FactorList.h"
#include "game/vehicle/VehicleComponent.h"

namespace game {

enum class HandbrakeType { Standard, Latching };
DESCRIBE_ENUM(HandbrakeType, Standard, Latching)

class Brakes final : public VehicleComponent {
    DESCRIBED(Brakes)

    using BrakeTorqueModifier = FactorList::value_type;

    bool IsBraking() const { return _isBraking; } // the handbrake doesn't count
    void SetIsBraking(bool isBraking) { _isBraking = isBraking; }
    float SumBrakeTorqueModifiers() const { return Product(brakeTorqueModifiers); }
    void AddBrakeTorqueAllWheels(float brakeTorque, bool isHandbrake = false);
    void ResetBrakeTorque();

    void VC_FixedUpdate() override;
    bool VC_Disable(bool calledByParent) override;

    float maxTorque = 7000;              // N m on each wheel
    float actuationTime = 0.1f;          // s from none to full
    float brakeOffThrottleIntensity = 0; // share of maxTorque while the throttle is released
    bool brakeWhileIdle = true;          // holds a vehicle that stands in neutral
    bool brakeWhileDisabled = true;
    bool brakeOnReverseDirection = false; // when the throttle asks for the other way than it rolls
    HandbrakeType handbrakeType = HandbrakeType::Standard;

    Event<> onBrakesActivate, onBrakesDeactivate;
    FactorList brakeTorqueModifiers;
    float handbrakeValue = 0; // as applied, 0..1

private:
    void UpdateHandbrake(float lever);
    float ServiceBrakeShare(float modifier);
    bool RollsAgainstThrottle(float throttle) const;

    float _brakeInput = 0; // the pedal after actuationTime
    bool _isBraking = false, _wasBraking = false;
    bool _handbrakeActive = false, _handbrakeWasReset = false;
};

} // namespace game
