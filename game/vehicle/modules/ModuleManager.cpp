/*
 * Rebuilds the list of components to run from the wrappers beside the VehicleController, clearing
 * it first to avoid duplicates and passing over empty wrappers.
 */
#include "game/vehicle/modules/ModuleManager.h"

#include "game/vehicle/VehicleController.h"
#include "game/vehicle/modules/ModuleWrapper.h"

namespace game {

DESCRIBE(ModuleManager) {
    BASE(ManagerVehicleComponent);
}

void ModuleManager::FillComponentList() {
    _components.clear();
    for (const Ref<ModuleWrapper>& wrapper : vehicleController->GetObject().GetAll<ModuleWrapper>())
        if (VehicleComponent* held = wrapper->GetModule())
            _components.push_back(held);
}

} // namespace game
