#include "game/vehicle/input/VehicleInputHandler.h"

#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputProviderBase.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(VehicleInputHandler) {
    BASE(VehicleComponent);
    FIELD(autoSetInput);
    FIELD(swapInputInReverse);
    STATE(states);
    OPERATION(Steering);
    OPERATION(Throttle);
    OPERATION(Brakes);
    OPERATION(Handbrake);
    OPERATION(Horn);
    OPERATION(IsInputSwapped);
    OPERATION(SetEngineStartStop);
}

void VehicleInputHandler::VC_Initialize() {
    if (autoSetInput && InputProvider::InstanceCount() == 0)
        Log::Warning("No InputProviders are present in the scene. Make sure that one or more InputProviders are "
                     "present (DesktopInputProvider, MobileInputProvider, etc.).");
    vehicleController->powertrain->transmission.onShift.Subscribe(this, &VehicleInputHandler::UpdateSwappedValues);
    states.Reset();
    VehicleComponent::VC_Initialize();
}

void VehicleInputHandler::VC_Update() {
    if (autoSetInput) {
        Gather();
        inputMergeCallback.Raise();
        inputModifyCallback.Raise();
    }
    UpdateSwappedValues();
}

bool VehicleInputHandler::VC_Disable(bool calledByParent) {
    if (!VehicleComponent::VC_Disable(calledByParent))
        return false;
    states.Reset();
    _inputSwappedThrottle = _inputSwappedBrakes = 0;
    return true;
}

void VehicleInputHandler::SetVertical(float value) {
    SetThrottle(value);
    SetBrakes(-value);
}

bool VehicleInputHandler::IsInputSwapped() const {
    return swapInputInReverse && vehicleController && vehicleController->powertrain->transmission.Gear() < 0;
}

void VehicleInputHandler::ResetShiftFlags() {
    states.shiftUp = states.shiftDown = false;
    states.shiftInto = VehicleInputStates::k_NoShiftRequest;
}

void VehicleInputHandler::Gather() {
    using Source = VehicleInputProviderBase;
    SetThrottle(Source::Sum(&Source::Throttle));
    SetBrakes(Source::Sum(&Source::Brakes));
    SetSteering(Source::Sum(&Source::Steering));
    SetClutch(Source::Sum(&Source::Clutch));
    SetHandbrake(Source::Sum(&Source::Handbrake));
    states.shiftInto = Source::Largest(&Source::ShiftInto, VehicleInputStates::k_NoShiftRequest);

    states.shiftUp |= Source::Any(&Source::ShiftUp);
    states.shiftDown |= Source::Any(&Source::ShiftDown);
    states.leftBlinker |= Source::Any(&Source::LeftBlinker);
    states.rightBlinker |= Source::Any(&Source::RightBlinker);
    states.lowBeamLights |= Source::Any(&Source::LowBeamLights);
    states.highBeamLights |= Source::Any(&Source::HighBeamLights);
    states.hazardLights |= Source::Any(&Source::HazardLights);
    states.extraLights |= Source::Any(&Source::ExtraLights);
    states.horn = Source::Any(&Source::Horn);
    states.engineStartStop |= Source::Any(&Source::EngineStartStop);
    states.primarySkill = Source::Any(&Source::PrimarySkill);
    states.secondarySkill = Source::Any(&Source::SecondarySkill);
    states.tertiarySkill = Source::Any(&Source::TertiarySkill);
    states.trailerAttachDetach = states.trailerAttachDetach || Source::Any(&Source::TrailerAttachDetach);
    states.cruiseControl |= Source::Any(&Source::CruiseControl);
    states.flipOver = states.flipOver || Source::Any(&Source::FlipOver);
}

void VehicleInputHandler::UpdateSwappedValues() {
    const bool isSwapped = IsInputSwapped();
    _inputSwappedThrottle = isSwapped ? states.brakes : states.throttle;
    _inputSwappedBrakes = isSwapped ? states.throttle : states.brakes;
}

} // namespace game
