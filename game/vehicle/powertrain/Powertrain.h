// The drivetrain of a vehicle: it owns the parts from engine to wheels, and the axles that the wheels form.
#pragma once

#include "game/vehicle/ManagerVehicleComponent.h"
#include "game/vehicle/powertrain/ClutchComponent.h"
#include "game/vehicle/powertrain/DifferentialComponent.h"
#include "game/vehicle/powertrain/EngineComponent.h"
#include "game/vehicle/powertrain/TransmissionComponent.h"
#include "game/vehicle/powertrain/WheelComponent.h"
#include "game/vehicle/powertrain/WheelGroup.h"

namespace game {

class Powertrain : public ManagerVehicleComponent {
    DESCRIBED(Powertrain)

    int wheelCount() const { return static_cast<int>(wheels.size()); }
    int wheelGroupCount() const { return static_cast<int>(wheelGroups.size()); }
    void Repair();
    // Before the vehicle starts, so that nobody who walks the wheels needs to ask.
    void DropPartsWithoutWheel();

    // What an output can be set to: none first, then every part from engine to wheels.
    std::vector<PowertrainComponent*> Inspector_GetPowertrainComponents();
    PowertrainComponent* Inspector_GetPowertrainComponentFromNameHash(int nameHash);

    void VC_SetVehicleController(VehicleController& vc) override;
    void VC_FixedUpdate() override;
    void VC_Validate(VehicleController& vc, Validation& validation) override;

    EngineComponent engine;
    ClutchComponent clutch;
    TransmissionComponent transmission;
    std::vector<std::unique_ptr<DifferentialComponent>> differentials;
    std::vector<std::unique_ptr<WheelComponent>> wheels; // front left, front right, rear left, rear right
    std::vector<WheelGroup> wheelGroups;

protected:
    void VC_Initialize() override;
    void FillComponentList() override;
};

} // namespace game
