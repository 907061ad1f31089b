// A leaf of the drivetrain: it drives, brakes and steps one wheel.
#pragma once

#include "game/vehicle/powertrain/PowertrainComponent.h"
#include "game/vehicle/wheel/WheelInterface.h"

namespace game {

class SurfacePreset;
class WheelGroup;

struct WheelGroupSelector {
    DESCRIBED(WheelGroupSelector)
    int index = 0; // into the powertrain's wheel groups
};

class WheelComponent final : public PowertrainComponent {
    DESCRIBED(WheelComponent)

    // Adds to this step's brake torque, scaled by the axle's share.
    void AddBrakeTorque(float torque, bool isHandbrake);
    void ApplyRollingResistanceMultiplier(float multiplier);
    void SetWheelGroup(int wheelGroupIndex) { wheelGroupSelector.index = wheelGroupIndex; }

    float QueryAngularVelocity(float angularVelocity, float dt) override;
    float QueryInertia() override;
    float ForwardStep(float torque, float inertiaSum, float dt) override;

    bool VC_Disable(bool calledByParent) override;
    void VC_Validate(VehicleController& vc, Validation& validation) override;

    Ref<WheelInterface> wheelInterface;
    WheelGroupSelector wheelGroupSelector;

    WheelGroup* wheelGroup = nullptr;
    // The ground under the wheel, written by ground detection; -1 is no mapped surface.
    int surfaceMapIndex = -1;
    Ref<SurfacePreset> surfacePreset;

protected:
    void VC_Initialize() override;

private:
    float _initialRollingResistance = 0;
    float _initialWheelInertia = 0;
};

} // namespace game
