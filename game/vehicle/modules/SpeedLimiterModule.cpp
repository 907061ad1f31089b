/*
 * The engine's modifier gives no power above the limit and full power at or below it, with nothing
 * in between.
 */
#include "game/vehicle/modules/SpeedLimiterModule.h"

#include "game/vehicle/VehicleController.h"

namespace game {

DESCRIBE(SpeedLimiterModule) {
    BASE(VehicleComponent);
    FIELD(speedLimit);
    FIELD(speedUnits);
    STATE(active);
}

DESCRIBE(SpeedLimiterModuleWrapper) {
    BASE(Component);
    FIELD(module);
}

float SpeedLimiterModule::SpeedPowerLimiter() {
    const float metresPerSecond = speedUnits == SpeedUnits::kmh   ? 0.277778f
                                  : speedUnits == SpeedUnits::mph ? 0.44704f
                                                                  : 1;
    // The limit is converted to m/s before comparing: 100 in kmh is 27.8 m/s.
    active = IsActive() && speedLimit != 0 && vehicleController->Speed() > speedLimit * metresPerSecond;
    return active ? 0 : 1;
}

} // namespace game
