// Switches a vehicle's lights: brake and reverse lights follow the driving, the others the driver's requests.
#pragma once

#include "game/vehicle/effects/Effect.h"
#include "game/vehicle/effects/VehicleLight.h"

namespace game {

struct VehicleInputStates;

class LightsMananger : public Effect {
    DESCRIBED(LightsMananger)

    // Whether a blinker that is on would be lit now: the first half of every second since it was switched on.
    bool LeftBlinkerState() const { return IsLitAfter(_leftBlinkerTurnOnTime); }
    bool RightBlinkerState() const { return IsLitAfter(_rightBlinkerTurnOnTime); }

    void TurnOnLowBeam(); // with the tail lights
    void TurnOffAllLights();
    // From bit 0: brake, tail, reverse, low beam, high beam, left blinkers, right blinkers, extra lights.
    int GetIntState() const;
    void SetStateFromInt(int intState);

    void VC_Update() override;
    bool VC_Disable(bool calledByParent) override;

    VehicleLight brakeLights, extraLights, highBeamLights, leftBlinkers;
    VehicleLight lowBeamLights, reverseLights, rightBlinkers, tailLights;

private:
    void UpdateBrakeLights();
    void ToggleLowBeam();
    void ToggleHighBeam();
    void UpdateBlinkers(VehicleInputStates& requests);
    bool IsLitAfter(float turnOnTime) const;

    bool _hazardLightsOn = false, _leftBlinkersOn = false, _rightBlinkersOn = false;
    float _leftBlinkerTurnOnTime = 0, _rightBlinkerTurnOnTime = 0; // s of real time
};

} // namespace game
