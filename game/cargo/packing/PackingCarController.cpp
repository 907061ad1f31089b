/*
 * Switches off the vehicle's automatic input on the first frame, then sets the handbrake to 1 on
 * every frame and whenever the input handler raises its modify callback.
 */
#include "game/cargo/packing/PackingCarController.h"

#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"

namespace game {

DESCRIBE(PackingCarController) {
    BASE(Component);
    FIELD(Vehicle);
}

void PackingCarController::OnFirstFrame() {
    if (!Vehicle)
        Vehicle = Get<VehicleController>();
    // Without a vehicle nothing is subscribed, and PullHandbrake does nothing.
    if (!Vehicle)
        return;
    Vehicle->input->autoSetInput = false;
    Vehicle->input->inputModifyCallback.Subscribe(this, &PackingCarController::PullHandbrake);
}

void PackingCarController::PullHandbrake() const {
    if (Vehicle)
        Vehicle->input->states.handbrake = 1;
}

} // namespace game
