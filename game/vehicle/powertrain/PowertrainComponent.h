// A part of the drivetrain: one node of the tree that leads from the engine to the wheels.
#pragma once

#include "game/vehicle/VehicleComponent.h"

namespace game {

constexpr float k_RadiansPerSecondToRpm = 9.5493f;
constexpr float k_RpmToRadiansPerSecond = 0.10472f;

// Once per physics step the engine walks the tree three times: for inertia, for angular velocity, and with torque.
class PowertrainComponent : public VehicleComponent {
    DESCRIBED(PowertrainComponent)

    // Hands the speed of the input side down and returns the speed that the wheels impose on it.
    virtual float QueryAngularVelocity(float angularVelocity, float dt);
    // The inertia of this part and of all that it drives.
    virtual float QueryInertia();
    // Hands torque down and returns the reaction.
    virtual float ForwardStep(float torque, float inertiaSum, float dt);

    PowertrainComponent* Input() const { return _input; }
    void SetInput(PowertrainComponent* input);
    PowertrainComponent* Output() const { return _output; }
    void SetOutput(PowertrainComponent* output) { Link(_output, outputNameHash, output); }

    float Damage() const { return _damage; }
    void SetDamage(float damage) { _damage = Clamp01(damage); }
    float InputRPM() const { return inputAngularVelocity * k_RadiansPerSecondToRpm; }
    float OutputRPM() const { return outputAngularVelocity * k_RadiansPerSecondToRpm; }
    float CalculateOutputPowerInKW() const { return GetPowerInKW(outputTorque, outputAngularVelocity); }

    static float GetPowerInKW(float torque, float angularVelocity) { return torque * angularVelocity / 1000; }
    static float TorqueToPowerInKW(float angularVelocity, float torque);
    static float PowerInKWToTorque(float angularVelocity, float powerInKW);
    // 0 for the empty name, which means no link.
    static int NameHash(std::string_view name);

    bool VC_Disable(bool calledByParent) override;
    void VC_SetDefaults() override;
    void VC_Validate(VehicleController& vc, Validation& validation) override;

    std::string name;       // unique within the vehicle
    std::string outputName; // the part that this one drives
    float inertia = 0.05f;  // kg m²

    // The values of the last solve: N m, rad/s, kg m².
    float inputTorque = 0, outputTorque = 0;
    float inputAngularVelocity = 0, outputAngularVelocity = 0;
    float inputInertia = 0, outputInertia = 0;
    int inputNameHash = 0, outputNameHash = 0;

protected:
    void VC_Initialize() override;

    void Link(PowertrainComponent*& slot, int& slotHash, PowertrainComponent* part);
    // Fills an empty slot with the vehicle's part of that name.
    void Resolve(PowertrainComponent*& slot, int& slotHash, std::string_view partName);
    void ValidateLink(VehicleController& vc, Validation& validation, std::string_view partName) const;

    // The powertrain owns all parts, so links never dangle.
    PowertrainComponent* _input = nullptr;
    PowertrainComponent* _output = nullptr;
    float _damage = 0;
};

} // namespace game
