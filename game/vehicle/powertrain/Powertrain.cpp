/*
 * Owns the parts of the drivetrain and steps them. Each fixed update refreshes the wheel groups
 * and then lets the engine solve the chain below it. The parts are gathered into one list, on
 * which repair, lookup by name hash, validation and the component list all draw.
 */
#include "game/vehicle/powertrain/Powertrain.h"

#include "engine/scene/Validation.h"
#include "game/vehicle/VehicleController.h"

namespace game {

DESCRIBE(Powertrain) {
    BASE(ManagerVehicleComponent);
    FIELD(engine);
    FIELD(clutch);
    FIELD(transmission);
    FIELD(differentials);
    FIELD(wheels);
    FIELD(wheelGroups);
    OPERATION(Repair);
}

void Powertrain::Repair() {
    for (PowertrainComponent* part : Inspector_GetPowertrainComponents())
        if (part)
            part->SetDamage(0);
}

void Powertrain::DropPartsWithoutWheel() {
    for (const auto& part : wheels)
        if (!part->wheelInterface)
            Log::Error("Powertrain part \"{0}\" lacks its wheel and is left out.", part->name);
    // Erased parts may be destroyed here, so they are named in the log beforehand, and the
    // component list, which holds bare pointers, is updated afterwards.
    std::erase_if(wheels, [](const auto& part) { return !part->wheelInterface; });
    UpdateComponentList();
}

std::vector<PowertrainComponent*> Powertrain::Inspector_GetPowertrainComponents() {
    // The list begins with an empty entry, so callers must test for null; FillComponentList skips
    // it instead.
    std::vector<PowertrainComponent*> parts{nullptr, &engine, &clutch, &transmission};
    for (const auto& differential : differentials)
        parts.push_back(differential.get());
    for (const auto& wheel : wheels)
        parts.push_back(wheel.get());
    return parts;
}

PowertrainComponent* Powertrain::Inspector_GetPowertrainComponentFromNameHash(int nameHash) {
    for (PowertrainComponent* part : Inspector_GetPowertrainComponents())
        if (part && PowertrainComponent::NameHash(part->name) == nameHash)
            return part;
    return nullptr;
}

void Powertrain::VC_SetVehicleController(VehicleController& vc) {
    ManagerVehicleComponent::VC_SetVehicleController(vc);
    for (WheelGroup& group : wheelGroups)
        group.vc = &vc;
}

void Powertrain::VC_Initialize() {
    for (WheelGroup& group : wheelGroups)
        group.Initialize();
    ManagerVehicleComponent::VC_Initialize();
}

void Powertrain::VC_FixedUpdate() {
    ManagerVehicleComponent::VC_FixedUpdate();
    for (WheelGroup& group : wheelGroups)
        group.Update();
    // Comes last, so that the solve works with the wheel groups as updated in this step.
    engine.IntegrateDownwards(vehicleController->fixedDeltaTime);
}

void Powertrain::VC_Validate(VehicleController& vc, Validation& validation) {
    if (wheels.empty())
        validation.Error("The vehicle has no wheels.");
    std::set<std::string_view> names;
    // insert reports false for a name that is already there. The lookup by hash returns the first
    // match, so a second part of the same name could not be found by it.
    for (const PowertrainComponent* part : Inspector_GetPowertrainComponents())
        if (part && !names.insert(part->name).second)
            validation.Error("Two powertrain parts are named \"{0}\".", part->name);
    ManagerVehicleComponent::VC_Validate(vc, validation);
}

void Powertrain::FillComponentList() {
    const std::vector<PowertrainComponent*> parts = Inspector_GetPowertrainComponents();
    _components.assign(parts.begin() + 1, parts.end());
}

} // namespace game
