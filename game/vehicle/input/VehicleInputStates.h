// The position of every control of a vehicle. Requests stay set until the part that acts on them clears them.
#pragma once

namespace game {

struct VehicleInputStates {
    static constexpr int k_NoShiftRequest = -999;

    void Reset() { *this = {}; }

    float steering = 0;                                        // -1 left .. 1 right
    float throttle = 0, brakes = 0, clutch = 0, handbrake = 0; // 0..1
    bool engineStartStop = false;
    bool shiftUp = false, shiftDown = false;
    int shiftInto = k_NoShiftRequest;
};

} // namespace game
