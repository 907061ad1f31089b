/*
 * Drives a vehicle's light groups on each update: brake and reverse lights are derived from the
 * brakes and the gear, the rest from request flags that are cleared as they are read. Low beam,
 * high beam and tail lights are coupled, so switching one may switch the others. Blinkers keep
 * their on flags and start times apart from the lit state, which flashes. The groups can also be
 * packed into an integer and restored from it.
 */
#include "game/vehicle/effects/LightsMananger.h"

#include "game/vehicle/Brakes.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {
namespace {

// The position in this array is the bit number, so a change of order changes the meaning of stored
// states. Low beam with tail lights, for example, is 8 + 2 = 10.
constexpr std::array k_LightsByBit{&LightsMananger::brakeLights,    &LightsMananger::tailLights,
                                   &LightsMananger::reverseLights,  &LightsMananger::lowBeamLights,
                                   &LightsMananger::highBeamLights, &LightsMananger::leftBlinkers,
                                   &LightsMananger::rightBlinkers,  &LightsMananger::extraLights};

bool Take(bool& request) {
    // Reading clears the request, so one request toggles once and not again on the next update.
    return std::exchange(request, false);
}

// Brake and tail lights may share a lamp: when one group goes off, the other must light it again.
void Relight(VehicleLight& light) {
    if (light.isOn) {
        // LightSource ignores TurnOn while it counts as on, so the group goes off first to have
        // its lamps set again.
        light.TurnOff();
        light.TurnOn();
    }
}

} // namespace

DESCRIBE(LightsMananger) {
    BASE(Effect);
    FIELD(brakeLights);
    FIELD(extraLights);
    FIELD(highBeamLights);
    FIELD(leftBlinkers);
    FIELD(lowBeamLights);
    FIELD(reverseLights);
    FIELD(rightBlinkers);
    FIELD(tailLights);
    OPERATION(GetIntState);
    OPERATION(SetStateFromInt);
}

void LightsMananger::TurnOnLowBeam() {
    lowBeamLights.TurnOn();
    tailLights.TurnOn();
}

void LightsMananger::TurnOffAllLights() {
    for (VehicleLight* light : {&brakeLights, &lowBeamLights, &tailLights, &reverseLights, &highBeamLights,
                                &leftBlinkers, &rightBlinkers, &extraLights})
        light->TurnOff();
}

int LightsMananger::GetIntState() const {
    int intState = 0;
    for (std::size_t bit = 0; bit < k_LightsByBit.size(); ++bit)
        intState |= int((this->*k_LightsByBit[bit]).isOn) << bit;
    return intState;
}

void LightsMananger::SetStateFromInt(int intState) {
    // Bits above 7 are ignored. Brake, reverse and blinker states last only until VC_Update next
    // works them out afresh.
    for (std::size_t bit = 0; bit < k_LightsByBit.size(); ++bit)
        (this->*k_LightsByBit[bit]).SetState(intState >> bit & 1);
}

void LightsMananger::VC_Update() {
    VehicleInputStates& requests = vehicleController->input->states;
    UpdateBrakeLights();
    reverseLights.SetState(vehicleController->powertrain->transmission.Gear() < 0);
    if (Take(requests.lowBeamLights))
        ToggleLowBeam();
    if (Take(requests.highBeamLights))
        ToggleHighBeam();
    UpdateBlinkers(requests);
    if (Take(requests.extraLights))
        extraLights.Toggle();
}

bool LightsMananger::VC_Disable(bool calledByParent) {
    if (!Effect::VC_Disable(calledByParent))
        return false;
    TurnOffAllLights();
    return true;
}

void LightsMananger::UpdateBrakeLights() {
    brakeLights.SetState(vehicleController->brakes->IsBraking());
    if (!brakeLights.isOn)
        Relight(tailLights);
}

void LightsMananger::ToggleLowBeam() {
    lowBeamLights.Toggle();
    tailLights.SetState(lowBeamLights.isOn);
    // The high beam does not stay on without the low beam.
    if (!lowBeamLights.isOn) {
        Relight(brakeLights);
        highBeamLights.TurnOff();
    }
}

void LightsMananger::ToggleHighBeam() {
    highBeamLights.Toggle();
    // Switching the high beam on brings low beam and tail lights along; switching it off leaves
    // them on as long as the low beam is.
    if (highBeamLights.isOn) {
        TurnOnLowBeam();
    } else if (!lowBeamLights.isOn) {
        tailLights.TurnOff();
    }
}

void LightsMananger::UpdateBlinkers(VehicleInputStates& requests) {
    const float now = vehicleController->realtimeSinceStartup;
    if (Take(requests.hazardLights)) {
        // All three flags change together, so ending the hazard lights also ends a blinker that
        // was on before them. The shared start time keeps both sides in step.
        _leftBlinkersOn = _rightBlinkersOn = _hazardLightsOn = !_hazardLightsOn;
        if (_hazardLightsOn)
            _leftBlinkerTurnOnTime = _rightBlinkerTurnOnTime = now;
    }
    const auto serve = [&](bool& request, bool& isOn, float& turnOnTime, bool& otherIsOn) {
        // Take comes first in the test, so a blinker request made during hazard lights is used up
        // and not served later.
        if (!Take(request) || _hazardLightsOn)
            return;
        isOn = !isOn;
        if (isOn) {
            turnOnTime = now;
            otherIsOn = false;
        }
    };
    serve(requests.leftBlinker, _leftBlinkersOn, _leftBlinkerTurnOnTime, _rightBlinkersOn);
    serve(requests.rightBlinker, _rightBlinkersOn, _rightBlinkerTurnOnTime, _leftBlinkersOn);

    leftBlinkers.SetState(_leftBlinkersOn && LeftBlinkerState());
    rightBlinkers.SetState(_rightBlinkersOn && RightBlinkerState());
}

bool LightsMananger::IsLitAfter(float turnOnTime) const {
    // Half seconds are counted and the even ones are lit: after 0.3 s int(0.6) is 0, lit; after
    // 0.7 s int(1.4) is 1, dark; after 1.2 s int(2.4) is 2, lit again.
    return int(2 * (vehicleController->realtimeSinceStartup - turnOnTime)) % 2 == 0;
}

} // namespace game
