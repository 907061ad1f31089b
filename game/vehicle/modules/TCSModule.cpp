/*
 * One grounded wheel that spins beyond the threshold is enough to cut the engine's power to a
 * hundredth, except during a gear change.
 */
#include "game/vehicle/modules/TCSModule.h"

#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(TCSModule) {
    BASE(VehicleComponent);
    FIELD(slipThreshold);
    FIELD(onTCSActive);
    STATE(active);
}

DESCRIBE(TCSModuleWrapper) {
    BASE(Component);
    FIELD(module);
}

float TCSModule::TCSPowerLimiter() {
    const Powertrain& powertrain = *vehicleController->powertrain;
    // Driving forward makes this -1, so a slip of -0.2 counts as 0.2 and passes a threshold of
    // 0.1.
    const float spinSign = -Sign(vehicleController->LocalForwardVelocity());
    active = IsActive() && !powertrain.transmission.isShifting &&
             std::ranges::any_of(powertrain.wheels, [&](const auto& part) {
                 return part->wheelInterface->IsGrounded() &&
                        spinSign * part->wheelInterface->LongitudinalSlip() > slipThreshold;
             });
    // Raised in every call while it is active, not just at the start.
    if (active)
        onTCSActive.Raise();
    return active ? 0.01f : 1;
}

} // namespace game
