/*
 * Splits torque between two outputs and sums their reactions. The speed query must come before
 * ForwardStep, because it stores the outputAngularVelocity with which ForwardStep asks both sides
 * again for their speeds. SplitBetween then picks the rule for sharing the torque. With either
 * output missing the part acts as the end of the chain: it reports its own inertia and hands the
 * torque back.
 */
#include "game/vehicle/powertrain/DifferentialComponent.h"

namespace game {

DESCRIBE(DifferentialComponent) {
    BASE(PowertrainComponent);
    FIELD(DifferentialType);
    FIELD(outputBName);
    FIELD(biasAB);
    FIELD(stiffness);
    FIELD(powerRamp);
    FIELD(coastRamp);
    FIELD(slipTorque);
}

float DifferentialComponent::QueryAngularVelocity(float angularVelocity, float dt) {
    inputAngularVelocity = outputAngularVelocity = angularVelocity;
    if (IsDeadEnd())
        return angularVelocity;
    const float speedA = _output->QueryAngularVelocity(angularVelocity, dt);
    return 0.5f * (speedA + _outputB->QueryAngularVelocity(angularVelocity, dt));
}

float DifferentialComponent::QueryInertia() {
    return IsDeadEnd() ? inertia : inertia + _output->QueryInertia() + _outputB->QueryInertia();
}

float DifferentialComponent::ForwardStep(float torque, float inertiaSum, float dt) {
    inputTorque = torque;
    inputInertia = inertiaSum;
    if (IsDeadEnd())
        return torque;

    const Side a{_output->QueryAngularVelocity(outputAngularVelocity, dt), _output->QueryInertia()};
    const Side b{_outputB->QueryAngularVelocity(outputAngularVelocity, dt), _outputB->QueryInertia()};
    const Split split = SplitBetween(torque, a, b, dt);
    outputTorque = split.torqueA + split.torqueB;
    outputInertia = inertiaSum + a.inertia + b.inertia;

    const float reactionA = _output->ForwardStep(split.torqueA, 0.5f * inertiaSum + a.inertia, dt);
    return reactionA + _outputB->ForwardStep(split.torqueB, 0.5f * inertiaSum + b.inertia, dt);
}

DifferentialComponent::Split DifferentialComponent::SplitBetween(float torque, Side a, Side b, float dt) const {
    if (DifferentialType == Type::Locked)
        return SplitLocked(torque, a, b, dt);
    if (DifferentialType == Type::LimitedSlip)
        return SplitLimitedSlip(torque, a, b);
    // Without a delegate the External type falls through to the open split.
    if (DifferentialType == Type::External && splitTorqueDelegate)
        return splitTorqueDelegate(*this, torque, a, b, dt);
    return SplitOpen(torque);
}

DifferentialComponent::Split DifferentialComponent::SplitLimitedSlip(float torque, Side a, Side b) const {
    if (a.angularVelocity < 0 || b.angularVelocity < 0)
        return SplitOpen(torque);
    const float speedSum = a.angularVelocity + b.angularVelocity;
    const float slip = speedSum > 0 ? (a.angularVelocity - b.angularVelocity) / speedSum : 0;
    const float limit = 0.5f * std::abs(torque);
    // With A at 60 and B at 40 rad/s the slip is 0.2, so 400 N m under the default settings moves
    // 1 * 0.5 * 400 * 0.2 = 40 N m and leaves 160 for A and 240 for the slower B. The limit of
    // half the torque keeps either share from changing sign.
    const float moved = Clamp((torque > 0 ? powerRamp : coastRamp) * stiffness * slipTorque * slip, -limit, limit);
    return {0.5f * torque - moved, 0.5f * torque + moved};
}

DifferentialComponent::Split DifferentialComponent::SplitLocked(float torque, Side a, Side b, float dt) const {
    // The mean is weighted by inertia: sides of 1 and 3 kg m² at 10 and 20 rad/s meet at 17.5.
    const float meanSpeed =
        Lerp(a.angularVelocity, b.angularVelocity, InverseLerp(0, a.inertia + b.inertia, b.inertia));
    // At stiffness 1 this torque alone would bring the side to the mean in one step; dt must not
    // be 0.
    const auto towardsMean = [&](Side side) {
        return stiffness * side.inertia * (meanSpeed - side.angularVelocity) / dt;
    };
    // The slower side gets more: at stiffness 0.5 a lead of 0.1 rad/s for B hands the whole torque
    // to A.
    const float shareA = Clamp01(0.5f + 10 * stiffness * (b.angularVelocity - a.angularVelocity));
    const float limit = std::abs(torque);
    return {shareA * torque + towardsMean(a), (1 - shareA) * torque + Clamp(towardsMean(b), -limit, limit)};
}

void DifferentialComponent::VC_Initialize() {
    Resolve(_outputB, outputBNameHash, outputBName);
    PowertrainComponent::VC_Initialize();
}

void DifferentialComponent::VC_Validate(VehicleController& vc, Validation& validation) {
    PowertrainComponent::VC_Validate(vc, validation);
    ValidateLink(vc, validation, outputBName);
}

} // namespace game
