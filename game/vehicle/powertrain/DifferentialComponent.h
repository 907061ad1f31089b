// A differential: it splits torque between two outputs, A and B.
#pragma once

#include "game/vehicle/powertrain/PowertrainComponent.h"

namespace game {

class DifferentialComponent final : public PowertrainComponent {
    DESCRIBED(DifferentialComponent)

    enum class Type { Open, Locked, LimitedSlip, External };

    struct Side {
        float angularVelocity; // rad/s
        float inertia;         // kg m²
    };
    struct Split {
        float torqueA, torqueB; // N m
    };
    using SplitTorque = Delegate<Split(const DifferentialComponent&, float torque, Side a, Side b, float dt)>;

    // By the rule of DifferentialType.
    Split SplitBetween(float torque, Side a, Side b, float dt) const;

    PowertrainComponent* OutputB() const { return _outputB; }
    void SetOutputB(PowertrainComponent* output) { Link(_outputB, outputBNameHash, output); }

    float QueryAngularVelocity(float angularVelocity, float dt) override;
    float QueryInertia() override;
    float ForwardStep(float torque, float inertiaSum, float dt) override;

    void VC_Validate(VehicleController& vc, Validation& validation) override;

    Type DifferentialType = Type::Open;
    std::string outputBName;
    float biasAB = 0.5f; // B's share when open
    float stiffness = 0.5f;
    float powerRamp = 1, coastRamp = 0.5f; // share of the stiffness under drive and under engine braking
    float slipTorque = 400;                // N m

    SplitTorque splitTorqueDelegate; // the rule of Type::External; open while there is none
    int outputBNameHash = 0;

protected:
    void VC_Initialize() override;

private:
    bool IsDeadEnd() const { return !_output || !_outputB; }
    Split SplitOpen(float torque) const { return {(1 - biasAB) * torque, biasAB * torque}; }
    Split SplitLimitedSlip(float torque, Side a, Side b) const;
    Split SplitLocked(float torque, Side a, Side b, float dt) const;

    PowertrainComponent* _outputB = nullptr;
};

DESCRIBE_ENUM(DifferentialComponent::Type, Open, Locked, LimitedSlip, External)

} // namespace game
