// The optional modules of a vehicle.
#pragma once

#include "game/vehicle/ManagerVehicleComponent.h"

namespace game {

class ModuleManager : public ManagerVehicleComponent {
    DESCRIBED(ModuleManager)

protected:
    void FillComponentList() override {}
};

} // namespace game
