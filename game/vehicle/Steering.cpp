/*
 * Each physics step turns the player's input into one steer angle, gives it to the wheels axle by
 * axle and then poses the steering wheel model. Speed works through two curves, one for how far
 * the wheels may turn and one for how slowly they follow. VC_Initialize must run first, because it
 * stores the wheelbase on the controller, where SteerAxle reads it in every step.
 */
#include "game/vehicle/Steering.h"

#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

namespace {

constexpr float k_CurveEndSpeed = 50; // m/s

} // namespace

DESCRIBE(Steering) {
    BASE(VehicleComponent);
    FIELD(maximumSteerAngle);
    FIELD(degreesPerSecondLimit);
    FIELD(useRawInput);
    FIELD(returnToCenter);
    FIELD(linearity);
    FIELD(speedSensitiveSteeringCurve);
    FIELD(speedSensitiveSmoothingCurve);
    FIELD(steeringWheel);
    FIELD(steeringWheelTurnRatio);
    STATE(angle);
}

Steering::Steering() {
    for (int key = 0; key < std::ssize(speedSensitiveSteeringCurve.keys); ++key)
        speedSensitiveSteeringCurve.SmoothTangents(key);
}

void Steering::VC_Initialize() {
    // Taken before VisualUpdate first turns the model, which poses it relative to this rotation
    // each time, so no error builds up.
    if (steeringWheel)
        _initialSteeringWheelRotation = steeringWheel->LocalRotation();
    _targetAngle = _steerVelocity = 0;
    vehicleController->wheelbase = CalculateWheelbase();
    VehicleComponent::VC_Initialize();
}

float Steering::CalculateWheelbase() const {
    const auto& wheels = vehicleController->powertrain->wheels;
    // The -1 makes SteerAxle give both wheels of an axle the same angle.
    if (wheels.size() != 2 && wheels.size() != 4)
        return -1;
    const WheelInterface& front = *wheels[0]->wheelInterface;
    // Half the count is the first wheel behind: index 2 of four, index 1 of two.
    const WheelInterface& rear = *wheels[wheels.size() / 2]->wheelInterface;
    return Distance(front.GetObject().Position(), rear.GetObject().Position());
}

float Steering::ReachAt(float speed) const {
    // With the default values, 15 m/s is 0.3 on the curve, which gives 0.6 * 25 = 15 degrees.
    return speedSensitiveSteeringCurve.Evaluate(speed / k_CurveEndSpeed) * maximumSteerAngle;
}

void Steering::VC_FixedUpdate() {
    CalculateSteerAngles();
    VisualUpdate();
}

void Steering::CalculateSteerAngles() {
    const float steering = vehicleController->input->Steering();
    // Without returnToCenter, input under 0.04 leaves the wheels at the angle they last received.
    if (useRawInput)
        angle = steering * maximumSteerAngle;
    else if (returnToCenter || std::abs(steering) >= 0.04f)
        FollowInput(steering);
    else
        return;
    for (const WheelGroup& axle : vehicleController->powertrain->wheelGroups)
        SteerAxle(axle, (angle + externallyAddedAngle) * axle.steerCoefficient);
}

void Steering::FollowInput(float steering) {
    const float dt = vehicleController->fixedDeltaTime;
    const float speed = vehicleController->Speed();
    const float smoothTime = speedSensitiveSmoothingCurve.Evaluate(speed / k_CurveEndSpeed);
    const float target = Sign(steering) * ReachAt(speed) * linearity.Evaluate(std::abs(steering));
    // Smoothing comes first and the rate limit second: at 180 degrees per second, a step of 0.02 s
    // moves the angle by at most 3.6 degrees.
    _targetAngle = SmoothDamp(_targetAngle, target, _steerVelocity, smoothTime, dt);
    angle = MoveTowards(angle, _targetAngle, degreesPerSecondLimit * dt);
}

void Steering::SteerAxle(const WheelGroup& axle, float degrees) const {
    const float wheelbase = vehicleController->wheelbase;
    if (degrees == 0 || axle.Wheels().size() != 2 || !axle.addAckerman || wheelbase <= 0.001f) {
        for (const WheelComponent* wheel : axle.Wheels())
            wheel->wheelInterface->SetSteerAngle(degrees);
        return;
    }
    // Ackermann: the inner wheel turns further. Exact geometry has twice the wheelbase where this has four times the
    // track; the handling is tuned on this form.
    const float across = axle.trackWidth * std::sin(degrees * k_DegreesToRadians);
    const float along = 2 * wheelbase * std::cos(degrees * k_DegreesToRadians);
    // For 10 degrees, a track of 1.5 m and a wheelbase of 2.5 m, the right wheel gets about 12.6
    // degrees and the left about 11.4. A negative angle makes across negative and swaps the two.
    axle.RightWheel()->wheelInterface->SetSteerAngle(std::atan(4 * across / (along - across)) * k_RadiansToDegrees);
    axle.LeftWheel()->wheelInterface->SetSteerAngle(std::atan(4 * across / (along + across)) * k_RadiansToDegrees);
}

void Steering::VisualUpdate() {
    if (Object* model = steeringWheel.Get())
        model->SetLocalRotation(_initialSteeringWheelRotation * AngleAxis(angle * steeringWheelTurnRatio, k_Forward));
}

} // namespace game
