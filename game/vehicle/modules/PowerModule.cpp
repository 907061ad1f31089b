/*
 * While such a module is enabled, its modifier stands in the engine's list of power modifiers.
 */
#include "game/vehicle/modules/PowerModule.h"

#include "engine/core/Lists.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

bool PowerModule::VC_Enable(bool calledByParent) {
    if (!VehicleComponent::VC_Enable(calledByParent))
        return false;
    AddOnce(vehicleController->powertrain->engine.powerModifiers, Modifier());
    return true;
}

bool PowerModule::VC_Disable(bool calledByParent) {
    if (!VehicleComponent::VC_Disable(calledByParent))
        return false;
    // Modifier() builds a new value here, so it must compare equal to the one that was added, or
    // nothing is erased.
    std::erase(vehicleController->powertrain->engine.powerModifiers, Modifier());
    return true;
}

} // namespace game
