#include "game/vehicle/modules/ABSModule.h"

#include "engine/core/Lists.h"
#include "game/vehicle/Brakes.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(ABSModule) {
    BASE(VehicleComponent);
    FIELD(lowerSpeedThreshold);
    FIELD(slipThreshold);
    FIELD(absActivated);
    STATE(active);
}

DESCRIBE(ABSModuleWrapper) {
    BASE(Component);
    FIELD(module);
}

float ABSModule::BrakeTorqueModifier() {
    const float lockSign = Sign(vehicleController->LocalForwardVelocity());
    active = MayAct() && std::ranges::any_of(vehicleController->powertrain->wheels, [&](const auto& part) {
                 return part->wheelInterface->IsGrounded() &&
                        lockSign * part->wheelInterface->LongitudinalSlip() > slipThreshold;
             });
    if (active)
        absActivated.Raise();
    return active ? 0.01f : 1;
}

// The brakes ask before they know whether they brake in this step, so only their being switched on can count.
bool ABSModule::MayAct() const {
    const VehicleController& vc = *vehicleController;
    return IsActive() && vc.Speed() >= lowerSpeedThreshold && vc.brakes->IsActive() &&
           !vc.powertrain->engine.revLimiterActive && vc.input->Handbrake() < 0.1f;
}

bool ABSModule::VC_Enable(bool calledByParent) {
    if (!VehicleComponent::VC_Enable(calledByParent))
        return false;
    AddOnce(vehicleController->brakes->brakeTorqueModifiers, Modifier());
    return true;
}

bool ABSModule::VC_Disable(bool calledByParent) {
    if (!VehicleComponent::VC_Disable(calledByParent))
        return false;
    std::erase(vehicleController->brakes->brakeTorqueModifiers, Modifier());
    return true;
}

} // namespace game
