/*
 * Each update adds speed times elapsed time to the odometer, derives top and average speed, and
 * keeps two drift counts: totals that only grow, and a current drift that ends after a pause.
 */
#include "game/vehicle/modules/MetricsModule.h"

#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(Metric) {
    STATE(value);
}

DESCRIBE(MetricsModule) {
    BASE(VehicleComponent);
    FIELD(_driftTimeout);
    STATE(odometer);
    STATE(topSpeed);
    STATE(averageSpeed);
    STATE(totalDriftDistance);
    STATE(totalDriftTime);
    STATE(continousDriftDistance);
    STATE(continousDriftTime);
}

DESCRIBE(MetricsModuleWrapper) {
    BASE(Component);
    FIELD(module);
}

void MetricsModule::VC_Update() {
    const VehicleController& vc = *vehicleController;
    const float now = vc.realtimeSinceStartup, way = vc.Speed() * vc.deltaTime;
    odometer.value += way;
    topSpeed.value = std::max(topSpeed.value, vc.Speed());
    // Standing still counts too: 100 m in 20 s gives 5 m/s, even if half of that time was spent
    // parked.
    averageSpeed.value = now > 0 ? odometer.value / now : 0;

    if (std::ranges::any_of(vc.powertrain->wheels,
                            [](const auto& it) { return it->wheelInterface->IsSkiddingLaterally(); })) {
        totalDriftTime.value += vc.deltaTime;
        totalDriftDistance.value += way;
        _driftEndTime = now;
    }
    // After a skid at 10 s the current drift runs on until 10.75 s, though the totals have stopped
    // growing.
    if (now < _driftEndTime + _driftTimeout) {
        continousDriftTime.value += vc.deltaTime;
        continousDriftDistance.value += way;
    } else {
        continousDriftTime = continousDriftDistance = {};
    }
}

} // namespace game
