/*
 * Follows the towing vehicle from OnAttach until OnDetach, both of which the hitch calls. Through
 * the towing vehicle's events the trailer is enabled and disabled along with it, and in each fixed
 * update it takes over its gear. Input states aren't fetched here, since the hitch writes them.
 */
#include "game/vehicle/modules/TrailerModule.h"

#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "game/vehicle/modules/CouplingPoint.h"
#include "game/vehicle/modules/TrailerHitchModule.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(TrailerModule) {
    BASE(VehicleComponent);
    FIELD(attachmentPoint);
    FIELD(attachmentTriggerRadius);
    FIELD(attachmentLayer);
    FIELD(trailerStand);
    FIELD(resetInputStatesOnDetach);
    FIELD(synchronizeGearShifts);
    FIELD(onAttach);
    FIELD(onDetach);
    STATE(attached);
}

DESCRIBE(TrailerModuleWrapper) {
    BASE(Component);
    FIELD(module);
}

void TrailerModule::VC_Initialize() {
    vehicleController->input->autoSetInput = false;
    VehicleComponent::VC_Initialize();
}

void TrailerModule::OnAttach(TrailerHitchModule& hitch) {
    trailerHitch = &hitch;
    VehicleController& towing = *hitch.vehicleController;
    towing.onEnable.Subscribe(this, &TrailerModule::EnableTrailer);
    towing.onDisable.Subscribe(this, &TrailerModule::DisableTrailer);
    // The events tell of later changes, so the present state has to be taken over once.
    vehicleController->SetEnabled(towing.IsEnabled());
    SetAttached(true);
    onAttach.Raise();
}

void TrailerModule::OnDetach() {
    // Otherwise the last throttle or brake copied from the towing vehicle would remain.
    if (resetInputStatesOnDetach)
        vehicleController->input->states.Reset();
    if (const Ref<TrailerHitchModule> hitch = std::exchange(trailerHitch, nullptr)) {
        // Without this, enabling the former towing vehicle would also wake the trailer it has
        // lost.
        hitch->vehicleController->onEnable.UnsubscribeAllOf(this);
        hitch->vehicleController->onDisable.UnsubscribeAllOf(this);
    }
    SetAttached(false);
    onDetach.Raise();
    // Comes after the event, so a trailer ends up disabled even if a handler of onDetach enabled
    // it.
    DisableTrailer();
}

void TrailerModule::SetAttached(bool isAttached) {
    attached = isAttached;
    vehicleController->input->autoSetInput = false;
    if (trailerStand)
        trailerStand->SetActive(!isAttached);
}

void TrailerModule::EnableTrailer() {
    vehicleController->SetEnabled(true);
}

void TrailerModule::DisableTrailer() {
    vehicleController->SetEnabled(false);
}

void TrailerModule::VC_FixedUpdate() {
    if (!trailerHitch)
        return;
    const int gear = trailerHitch->vehicleController->powertrain->transmission.Gear();
    TransmissionComponent& gearbox = vehicleController->powertrain->transmission;
    // The gear is set in every fixed update, whether or not shifts are synchronized.
    gearbox.SetGear(gear);
    if (synchronizeGearShifts)
        gearbox.ShiftInto(gear);
}

void TrailerModuleWrapper::OnCreate() {
    if (module)
        PrepareCouplingPoint(*this, *module);
}

} // namespace game
