// Balances a two-wheeler and leans it into bends. The powertrain's first wheel is the front one, the second the rear.
#pragma once

#include "engine/maths/Curve.h"
#include "game/vehicle/modules/ModuleWrapper.h"
#include "game/vehicle/modules/PIDController.h"
#include "game/vehicle/wheel/WheelInterface.h"

namespace game {

class MotorcycleModule final : public VehicleComponent {
    DESCRIBED(MotorcycleModule)

    bool FrontWheelGrounded() const { return _front && _front->IsGrounded(); }
    bool RearWheelGrounded() const { return _rear && _rear->IsGrounded(); }
    bool IsGrounded() const { return FrontWheelGrounded() && RearWheelGrounded(); }
    bool IsWheelie() const { return !FrontWheelGrounded() && RearWheelGrounded(); }
    bool IsStoppie() const { return FrontWheelGrounded() && !RearWheelGrounded(); }

    void VC_FixedUpdate() override;
    bool VC_Enable(bool calledByParent) override;
    bool VC_Disable(bool calledByParent) override;
    void VC_Validate(VehicleController& vc, Validation& validation) override;

    // Both over the speed in m/s.
    Curve maxLeanAngle{{0, 33}, {90, 33}};        // degrees
    Curve leanAngleMaxDelta{{0, 220}, {90, 100}}; // degrees a second
    float leanAngleSlipCoefficient = -30;         // degrees at full side slip of the rear wheel
    float maxLeanTorque = 7000;                   // N m
    float gainProportional = 4, gainIntegral = 5, gainDerivative = 1;
    float leanPIDCoefficient = 50; // scales all three
    bool useHitNormalAsUp = false;
    Ref<Object> handlebarsTransform, swingarmTransform;

private:
    void VC_Initialize() override;
    Vec3 UpReference() const;
    void PlaceParts() const;
    float TargetLean() const;

    Ref<WheelInterface> _front, _rear;
    PIDController _leanController;
    Quat _handlebarsAtRest;
    float _leanAngleTargetSmoothed = 0; // degrees, positive to the right
};

class MotorcycleModuleWrapper final : public ModuleWrapperOf<MotorcycleModule> {
    DESCRIBED(MotorcycleModuleWrapper)
};

} // namespace game
