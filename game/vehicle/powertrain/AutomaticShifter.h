// The mind of an automatic gearbox: from pedals, speed and incline it chooses the gear to be in.
#pragma once

namespace game {

class VehicleController;

class AutomaticShifter {
public:
    // Once per physics step. The present gear means: stay.
    int ChooseGear(const VehicleController& vehicle, float dt);

    float UpshiftRPM() const { return _targetUpshiftRPM; }
    float DownshiftRPM() const { return _targetDownshiftRPM; }

private:
    struct Situation;

    void UpdateShiftPoints(const VehicleController& vehicle, float dt);
    void UpdateRepeatInput(const Situation& now, float dt);
    void UpdateWedged(const Situation& now);
    void UpdateSinking(const Situation& now, float dt);
    int FromNeutral(const Situation& now) const;
    int FromForward(const Situation& now) const;
    int FromReverse(const Situation& now) const;
    int HigherGear(const Situation& now) const;
    int LowerGear(const Situation& now) const;

    float _targetUpshiftRPM = 0, _targetDownshiftRPM = 0;
    float _smoothedThrottleInput = 0;
    float _sinking = 0; // m/s: how fast it has rolled back of late, for all its throttle
    bool _isBraking = false, _repeatInputFlag = false;
    bool _wasUnderWay = false, _isWedged = false;
};

} // namespace game
