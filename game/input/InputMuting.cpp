/*
 * Looks up each listed action in the shared vehicle actions and enables or disables it, passing
 * over names that aren't found.
 */
#include "game/input/InputMuting.h"

#include "game/vehicle/input/InputSystemVehicleInputProvider.h"

namespace game {

DESCRIBE(InputMuting) {
    BASE(Component);
    FIELD(ActionsToMute);
}

void InputMuting::SetActionsEnabled(bool enabled) const {
    const Ref<VehicleInputActions> actions = InputSystemVehicleInputProvider::SharedActions();
    // Without shared actions each lookup yields null and the loop changes nothing.
    for (const std::string& name : ActionsToMute)
        if (InputAction* action = actions ? actions->FindAction(name) : nullptr)
            enabled ? action->Enable() : action->Disable();
}

} // namespace game
