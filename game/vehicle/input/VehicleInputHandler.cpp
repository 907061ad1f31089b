#include "game/vehicle/input/VehicleInputHandler.h"

#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(VehicleInputHandler) {
    BASE(VehicleComponent);
    FIELD(autoSetInput);
    FIELD(swapInputInReverse);
}

bool VehicleInputHandler::IsInputSwapped() const {
    return swapInputInReverse && vehicleController->powertrain->transmission.Gear() < 0;
}

void VehicleInputHandler::ResetShiftFlags() {
    states.shiftUp = states.shiftDown = false;
    states.shiftInto = VehicleInputStates::k_NoShiftRequest;
}

} // namespace game
