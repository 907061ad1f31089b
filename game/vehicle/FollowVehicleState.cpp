/*
 * Subscribes once to the vehicle found among its parents and mirrors its enabled state onto this
 * object.
 */
#include "game/vehicle/FollowVehicleState.h"

#include "game/vehicle/Vehicle.h"

namespace game {

DESCRIBE(FollowVehicleState) {
    BASE(Component);
}

void FollowVehicleState::OnEnable() {
    const Ref<Vehicle> vehicle = GetObject().FindInParents<Vehicle>();
    if (!vehicle) {
        Log::Error("VehicleController not found.");
        return;
    }
    if (vehicle != _vc) { // the vehicle itself enables this again and again
        _vc = vehicle;
        _vc->onEnable.Subscribe(this, [this] { GetObject().SetActive(true); });
        _vc->onDisable.Subscribe(this, [this] { GetObject().SetActive(false); });
    }
    // The events tell only of later changes, so the present state is taken over here.
    GetObject().SetActive(_vc->IsEnabled());
}

} // namespace game
