// A vehicle's controls, as its other sub-systems read them.
#pragma once

#include "game/vehicle/VehicleComponent.h"
#include "game/vehicle/input/VehicleInputStates.h"

namespace game {

class VehicleInputHandler : public VehicleComponent {
    DESCRIBED(VehicleInputHandler)

    float Steering() const { return states.steering; }
    float Clutch() const { return states.clutch; }
    float Handbrake() const { return states.handbrake; }
    // In a reverse gear the two pedals swap roles.
    bool IsInputSwapped() const;
    float InputSwappedThrottle() const { return IsInputSwapped() ? states.brakes : states.throttle; }
    float InputSwappedBrakes() const { return IsInputSwapped() ? states.throttle : states.brakes; }
    void ResetShiftFlags();

    bool autoSetInput = true;
    bool swapInputInReverse = true;

    VehicleInputStates states;
};

} // namespace game
