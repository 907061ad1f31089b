// The mind of an automatic gearbox: from pedals, speed and incline it chooses the gear to be in.
#pragma once

namespace game {

class VehicleController;

class AutomaticShifter {
public:
    // Once per physics step. The present gear means: stay.
    int ChooseGear(const VehicleController& vehicle, float dt);
    // The box has gone to neutral: where reverse needs a repeated press, the pedals must first be let go.
    void AwaitReleasedPedals() { _repeatInputFlag = false; }

    float UpshiftRPM() const { return _targetUpshiftRPM; }
    float DownshiftRPM() const { return _targetDownshiftRPM; }

private:
    struct Situation;

    void UpdateShiftPoints(const VehicleController& vehicle, float dt);
    int FromNeutral(const Situation& now);
    int FromForward(const Situation& now) const;
    int FromReverse(const Situation& now) const;
    int HigherGear(const Situation& now) const;
    int LowerGear(const Situation& now) const;

    float _targetUpshiftRPM = 0, _targetDownshiftRPM = 0;
    float _smoothedThrottleInput = 0;
    bool _repeatInputFlag = false;
};

} // namespace game
