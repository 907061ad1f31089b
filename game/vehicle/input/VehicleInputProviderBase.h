// A source of vehicle controls. Every answer is neutral, so a kind of source overrides only what it has.
#pragma once

#include "game/vehicle/input/InputProvider.h"
#include "game/vehicle/input/VehicleInputStates.h"

namespace game {

class VehicleInputProviderBase : public InputProvider {
public:
    virtual float Throttle() const { return 0; }
    virtual float Brakes() const { return 0; }
    virtual float Steering() const { return 0; }
    virtual float Handbrake() const { return 0; }
    virtual float Clutch() const { return 0; }
    virtual int ShiftInto() const { return VehicleInputStates::k_NoShiftRequest; }

    virtual bool EngineStartStop() const { return false; }
    virtual bool ExtraLights() const { return false; }
    virtual bool HighBeamLights() const { return false; }
    virtual bool HazardLights() const { return false; }
    virtual bool Horn() const { return false; }
    virtual bool LeftBlinker() const { return false; }
    virtual bool LowBeamLights() const { return false; }
    virtual bool RightBlinker() const { return false; }
    virtual bool ShiftDown() const { return false; }
    virtual bool ShiftUp() const { return false; }
    virtual bool TrailerAttachDetach() const { return false; }
    virtual bool FlipOver() const { return false; }
    virtual bool PrimarySkill() const { return false; }
    virtual bool SecondarySkill() const { return false; }
    virtual bool TertiarySkill() const { return false; }
    virtual bool CruiseControl() const { return false; }
};

} // namespace game
