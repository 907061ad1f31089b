/*
 * Links drivetrain parts by name and passes speed, inertia and torque straight through, for parts
 * that don't override this. At initialisation Resolve turns an authored output name into a
 * pointer, and Link sets both ends of it. After that the solver calls run recursively along
 * _output: each call goes down to the end of the chain, and its result comes back up as the return
 * value. ValidateLink checks the same names without changing any link.
 */
#include "game/vehicle/powertrain/PowertrainComponent.h"

#include "engine/scene/Validation.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

namespace {

constexpr const char* k_SecondInput = "Powertrain part \"{0}\" can't drive \"{1}\", which is driven already.";

// How many outputs are authored to lead to the part of that name. The engine drives itself.
int CountInputs(Powertrain& powertrain, std::string_view partName) {
    // The engine starts at 1, so a single part that names it as output already makes 2, which
    // ValidateLink reports.
    int count = powertrain.engine.name == partName;
    for (const PowertrainComponent* part : powertrain.Inspector_GetPowertrainComponents())
        count += part && part->outputName == partName;
    // A differential's second output isn't covered by outputName, so it is added here.
    for (const auto& differential : powertrain.differentials)
        count += differential->outputBName == partName;
    return count;
}

} // namespace

DESCRIBE(PowertrainComponent) {
    BASE(VehicleComponent);
    FIELD(name);
    FIELD(outputName);
    FIELD(inertia);
    STATE(outputTorque);
    OPERATION(OutputRPM);
    OPERATION(Damage);
}

// The link is rigid: input and output turn equally fast. With no output, the part returns the
// speed it was given, as if nothing held it back.
float PowertrainComponent::QueryAngularVelocity(float angularVelocity, float dt) {
    inputAngularVelocity = angularVelocity;
    if (!_output)
        return angularVelocity;
    outputAngularVelocity = angularVelocity;
    return _output->QueryAngularVelocity(angularVelocity, dt);
}

float PowertrainComponent::QueryInertia() {
    return _output ? inertia + _output->QueryInertia() : inertia;
}

// Inertia adds up on the way down: 0.05 here and 0.2 from above give 0.25 for the next part. The
// reaction comes back unchanged.
float PowertrainComponent::ForwardStep(float torque, float inertiaSum, float dt) {
    inputTorque = torque;
    inputInertia = inertiaSum;
    if (!_output)
        return torque;
    outputTorque = torque;
    outputInertia = inertia + inertiaSum;
    return _output->ForwardStep(torque, outputInertia, dt);
}

// Changes this end only; Link is what keeps both ends in step. A part given as its own input
// counts as none.
void PowertrainComponent::SetInput(PowertrainComponent* input) {
    _input = input == this ? nullptr : input;
    if (!_input)
        inputNameHash = 0;
}

float PowertrainComponent::TorqueToPowerInKW(float angularVelocity, float torque) {
    return GetPowerInKW(torque, angularVelocity);
}

float PowertrainComponent::PowerInKWToTorque(float angularVelocity, float powerInKW) {
    // Below 1 rad/s the divisor becomes 1, which avoids dividing by zero near standstill: 50 kW
    // gives 200 N m at 250 rad/s and 50000 N m at 0.5 rad/s.
    return powerInKW * 1000 / (std::abs(angularVelocity) < 1 ? 1 : angularVelocity);
}

int PowertrainComponent::NameHash(std::string_view name) {
    uint32_t hash = 0;
    // Starting from 0 keeps the empty name at 0. Each letter multiplies, then XORs, and unsigned
    // overflow wraps: "a" gives 97.
    for (unsigned char letter : name)
        hash = hash * 16777619u ^ letter;
    return static_cast<int>(hash);
}

void PowertrainComponent::VC_Initialize() {
    inertia = std::max(inertia, 0.0001f);
    Resolve(_output, outputNameHash, outputName);
    VehicleComponent::VC_Initialize();
}

bool PowertrainComponent::VC_Disable(bool calledByParent) {
    if (!VehicleComponent::VC_Disable(calledByParent))
        return false;
    inputAngularVelocity = outputAngularVelocity = 0;
    inputTorque = outputTorque = 0;
    return true;
}

void PowertrainComponent::VC_SetDefaults() {
    inertia = 0.02f;
}

void PowertrainComponent::VC_Validate(VehicleController& vc, Validation& validation) {
    ValidateLink(vc, validation, outputName);
}

void PowertrainComponent::Link(PowertrainComponent*& slot, int& slotHash, PowertrainComponent* part) {
    if (part == this) {
        Log::Warning(name + ": PowertrainComponent Output can not be self.");
        part = nullptr;
    }
    // The old part must lose its input before the slot moves on, or Resolve would still take it
    // for driven.
    if (slot)
        slot->SetInput(nullptr);
    slot = part;
    slotHash = part ? NameHash(part->name) : 0;
    if (part) {
        part->_input = this;
        part->inputNameHash = NameHash(name);
    }
}

void PowertrainComponent::Resolve(PowertrainComponent*& slot, int& slotHash, std::string_view partName) {
    // A link that was set beforehand wins over the authored name.
    if (slot || partName.empty())
        return;
    Powertrain& powertrain = *vehicleController->powertrain;
    PowertrainComponent* part = powertrain.Inspector_GetPowertrainComponentFromNameHash(NameHash(partName));
    // The solver walks a tree: a circle would never end, and a wheel with two inputs would step twice.
    if (part && part != this && (part->_input || part == &powertrain.engine))
        Log::Error(k_SecondInput, name, partName);
    else
        Link(slot, slotHash, part);
}

void PowertrainComponent::ValidateLink(VehicleController& vc, Validation& validation, std::string_view partName) const {
    if (partName.empty())
        validation.Error("Powertrain part \"{0}\" lacks an output.", name);
    else if (!vc.powertrain->Inspector_GetPowertrainComponentFromNameHash(NameHash(partName)))
        validation.Error("Powertrain part \"{0}\" drives \"{1}\", which the vehicle lacks.", name, partName);
    else if (CountInputs(*vc.powertrain, partName) > 1)
        validation.Error(k_SecondInput, name, partName);
}

} // namespace game
