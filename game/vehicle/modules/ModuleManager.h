// Runs the modules that the wrappers on the vehicle's object hold, in the order in which the object lists them.
#pragma once

#include "game/vehicle/ManagerVehicleComponent.h"

namespace game {

class ModuleManager : public ManagerVehicleComponent {
    DESCRIBED(ModuleManager)

protected:
    void FillComponentList() override;
};

} // namespace game
