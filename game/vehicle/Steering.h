// Turns the steering input into an angle, with less reach at speed, and shares it out over the axles.
#pragma once

#include "engine/maths/Curve.h"
#include "game/vehicle/VehicleComponent.h"

namespace game {

class WheelGroup;

class Steering final : public VehicleComponent {
    DESCRIBED(Steering)

    Steering();

    // From the first wheel to the one behind it; -1 unless there are two or four.
    float CalculateWheelbase() const;
    // The angle that full input gives at that speed in m/s.
    float ReachAt(float speed) const;
    void CalculateSteerAngles();
    void VisualUpdate();

    void VC_FixedUpdate() override;

    float maximumSteerAngle = 25; // degrees
    float degreesPerSecondLimit = 180;
    bool useRawInput = false; // no curves, smoothing or rate limit
    bool returnToCenter = true;
    Curve linearity = Curve::Line(0, 0, 1, 1); // share of the reach over |input|
    // Both over speed / 50 m/s: the share of maximumSteerAngle, and the smoothing time in seconds.
    Curve speedSensitiveSteeringCurve{{0, 1}, {0.3f, 0.6f}, {1, 0.1f}};
    Curve speedSensitiveSmoothingCurve = Curve::Line(0, 0.05f, 1, 0.15f);
    Ref<Object> steeringWheel; // optional model
    float steeringWheelTurnRatio = 5;

    float angle = 0;                // degrees, positive to the right
    float externallyAddedAngle = 0; // added after smoothing and limits

protected:
    void VC_Initialize() override;

private:
    void FollowInput(float steering);
    void SteerAxle(const WheelGroup& axle, float degrees) const;

    float _targetAngle = 0, _steerVelocity = 0;
    Quat _initialSteeringWheelRotation{};
};

} // namespace game
