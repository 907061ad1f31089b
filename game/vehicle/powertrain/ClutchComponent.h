// The clutch: how much of engine and gearbox is coupled, and how much torque passes before it slips.
#pragma once

#include "engine/maths/Curve.h"
#include "game/vehicle/powertrain/PowertrainComponent.h"

namespace game {

enum class ClutchControlType { Automatic, UserInput, Manual };
DESCRIBE_ENUM(ClutchControlType, Automatic, UserInput, Manual)

class ClutchComponent final : public PowertrainComponent {
    DESCRIBED(ClutchComponent)

    float Engagement() const { return _clutchEngagement; } // 0 open .. 1 closed

    float QueryAngularVelocity(float angularVelocity, float dt) override;
    float QueryInertia() override;
    float ForwardStep(float torque, float inertiaSum, float dt) override;

    void VC_Validate(VehicleController& vc, Validation& validation) override;

    ClutchControlType controlType = ClutchControlType::Automatic;
    Curve engagementCurve;                   // engagement over pedal
    float engagementRPM = 1200;              // where the automatic clutch begins to bite
    float throttleEngagementOffsetRPM = 400; // later by this at full throttle
    float engagementRange = 400;             // rpm from open to closed
    float slipTorque = 500;                  // N m
    float creepTorque = 0;                   // N m
    float creepSpeedLimit = 1;               // m/s

    float clutchInput = 0; // the pedal; 1 is engaged

private:
    float AutomaticPedal() const;
    bool Creeps() const;

    float _clutchEngagement = 0;
};

} // namespace game
