// A vehicle's controls: gathered from the scene's input sources once a frame, and read by its other sub-systems.
#pragma once

#include "game/vehicle/VehicleComponent.h"
#include "game/vehicle/input/VehicleInputStates.h"

namespace game {

class VehicleInputHandler : public VehicleComponent {
    DESCRIBED(VehicleInputHandler)

    void VC_Update() override;
    bool VC_Disable(bool calledByParent) override;

    float Steering() const { return states.steering; }
    float Throttle() const { return states.throttle; }
    float Brakes() const { return states.brakes; }
    float Clutch() const { return states.clutch; }
    float Handbrake() const { return states.handbrake; }
    void SetSteering(float value) { states.steering = std::clamp(value, -1.0f, 1.0f); }
    void SetThrottle(float value) { states.throttle = std::clamp(value, 0.0f, 1.0f); }
    void SetBrakes(float value) { states.brakes = std::clamp(value, 0.0f, 1.0f); }
    void SetClutch(float value) { states.clutch = std::clamp(value, 0.0f, 1.0f); }
    void SetHandbrake(float value) { states.handbrake = std::clamp(value, 0.0f, 1.0f); }
    // Both pedals as one axis: throttle above 0, brakes below.
    float Vertical() const { return states.throttle - states.brakes; }
    void SetVertical(float value);

    // In a reverse gear the two pedals swap roles for the drivetrain. Worked out once a frame, and at every shift.
    bool IsInputSwapped() const;
    float InputSwappedThrottle() const { return _inputSwappedThrottle; }
    float InputSwappedBrakes() const { return _inputSwappedBrakes; }

    bool ShiftUp() const { return states.shiftUp; }
    bool ShiftDown() const { return states.shiftDown; }
    int ShiftInto() const { return states.shiftInto; }
    void ResetShiftFlags();

    bool EngineStartStop() const { return states.engineStartStop; }
    bool ExtraLights() const { return states.extraLights; }
    bool HighBeamLights() const { return states.highBeamLights; }
    bool HazardLights() const { return states.hazardLights; }
    bool Horn() const { return states.horn; }
    bool LeftBlinker() const { return states.leftBlinker; }
    bool LowBeamLights() const { return states.lowBeamLights; }
    bool RightBlinker() const { return states.rightBlinker; }
    bool CruiseControl() const { return states.cruiseControl; }
    bool TrailerAttachDetach() const { return states.trailerAttachDetach; }
    bool FlipOver() const { return states.flipOver; }
    bool PrimarySkill() const { return states.primarySkill; }
    bool SecondarySkill() const { return states.secondarySkill; }
    bool TertiarySkill() const { return states.tertiarySkill; }

    void SetEngineStartStop(bool value) { states.engineStartStop = value; }
    void SetExtraLights(bool value) { states.extraLights = value; }
    void SetHighBeamLights(bool value) { states.highBeamLights = value; }
    void SetHazardLights(bool value) { states.hazardLights = value; }
    void SetHorn(bool value) { states.horn = value; }
    void SetLeftBlinker(bool value) { states.leftBlinker = value; }
    void SetLowBeamLights(bool value) { states.lowBeamLights = value; }
    void SetRightBlinker(bool value) { states.rightBlinker = value; }
    void SetCruiseControl(bool value) { states.cruiseControl = value; }
    void SetTrailerAttachDetach(bool value) { states.trailerAttachDetach = value; }
    void SetFlipOver(bool value) { states.flipOver = value; }
    void SetPrimarySkill(bool value) { states.primarySkill = value; }
    void SetSecondarySkill(bool value) { states.secondarySkill = value; }
    void SetTertiarySkill(bool value) { states.tertiarySkill = value; }

    bool autoSetInput = true; // off for vehicles whose own logic writes the controls
    bool swapInputInReverse = true;

    VehicleInputStates states;
    Event<> inputMergeCallback;  // after every gathering, for further controls of the driver, which the next must see
    Event<> inputModifyCallback; // after that; listeners may overwrite any value

protected:
    void VC_Initialize() override;

private:
    void Gather();
    void UpdateSwappedValues();

    float _inputSwappedThrottle = 0;
    float _inputSwappedBrakes = 0;
};

} // namespace game
