// The position of every control of a vehicle.
#pragma once

#include "engine/core/Describe.h"

namespace game {

// The horn and the skills are held states. The other flags are requests, which stay set until the part that acts on
// them clears them.
struct VehicleInputStates {
    DESCRIBED(VehicleInputStates)

    static constexpr int k_NoShiftRequest = -999;

    void Reset() { *this = {}; }

    float steering = 0; // -1 left .. 1 right; the other numbers 0..1
    float throttle = 0;
    float brakes = 0;
    float clutch = 0;
    bool engineStartStop = false;
    bool extraLights = false;
    bool highBeamLights = false;
    float handbrake = 0;
    bool hazardLights = false;
    bool horn = false;
    bool leftBlinker = false;
    bool lowBeamLights = false;
    bool rightBlinker = false;
    bool shiftDown = false;
    int shiftInto = k_NoShiftRequest;
    bool shiftUp = false;
    bool trailerAttachDetach = false;
    bool cruiseControl = false;
    bool primarySkill = false;
    bool secondarySkill = false;
    bool tertiarySkill = false;
    bool flipOver = false;
};

} // namespace game
