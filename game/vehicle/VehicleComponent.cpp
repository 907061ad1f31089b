/*
 * Holds the on/off logic that the vehicle's sub-systems share. The settings first give the wanted
 * state, then the first VC_Enable initialises the component, and only both together make it
 * active.
 */
#include "game/vehicle/VehicleComponent.h"

#include "game/vehicle/StateSettings.h"
#include "game/vehicle/VehicleController.h"

namespace game {

DESCRIBE(VehicleComponent) {
    OPERATION(IsActive);
    OPERATION(ToggleState);
}

void VehicleComponent::VC_LoadStateFromStateSettings() {
    LoadStateFromDefinitionsFile(Type()->Name(), state);
}

void VehicleComponent::LoadStateFromDefinitionsFile(std::string_view fullTypeName, StateDefinition& target) const {
    StateSettings* settings = vehicleController->stateSettings.Get();
    if (!settings)
        return;
    if (const StateDefinition* definition = settings->GetDefinition(fullTypeName)) {
        // The initialized flag isn't copied, since it belongs to the running component. Without a
        // definition the target keeps its values.
        target.fullName = definition->fullName;
        target.isEnabled = definition->isEnabled;
        target.lodIndex = definition->lodIndex;
        return;
    }
    Log::Info("State definition {0} could not be loaded. Refreshing the list of available components.", fullTypeName);
    settings->Reload();
}

bool VehicleComponent::VC_Enable(bool calledByParent) {
    // Refuses the owner when the settings or someone else switched the component off.
    if (!state.isEnabled && calledByParent && !_wasDisabledByParent)
        return false;
    if (!state.initialized)
        VC_Initialize();
    // If VC_Initialize didn't finish, this also clears isEnabled, so the owner's next call is
    // refused, while ToggleState tries again.
    return state.isEnabled = state.initialized;
}

bool VehicleComponent::VC_Disable(bool calledByParent) {
    // Leaving early preserves who switched it off first.
    if (!IsActive())
        return false;
    state.isEnabled = false;
    _wasDisabledByParent = calledByParent;
    return true;
}

void VehicleComponent::UpdateLOD() {
    if (!vehicleController) {
        Log::Warning("Trying to run UpdateState with no VehicleController reference set on {0}.", Type()->Name());
        return;
    }
    if (state.lodIndex < 0)
        return;
    // A lodIndex of 1 means on at levels 0 and 1 and off from 2; a negative one opts out.
    const bool isWanted = vehicleController->activeLODIndex <= state.lodIndex;
    if (isWanted != state.isEnabled)
        ToggleState();
}

void VehicleComponent::ToggleState() {
    if (state.isEnabled)
        VC_Disable(false);
    else
        VC_Enable(false);
}

} // namespace game
