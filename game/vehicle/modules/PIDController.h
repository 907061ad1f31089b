// A proportional, integral and derivative controller whose output and integral share one limit.
#pragma once

#include "game/Game.h"

namespace game {

class PIDController {
public:
    // The derivative is that of the process value, so that a new set point gives no kick.
    float ControlVariable(float setPoint, float processValue, float dt) {
        const float error = setPoint - processValue;
        const float rate = (processValue - std::exchange(_lastProcessValue, processValue)) / dt;
        _integral = Clamp(_integral + gains.y * error * dt, -limit, limit);
        return Clamp(gains.x * error + _integral - gains.z * rate, -limit, limit);
    }

    Vec3 gains; // proportional, integral, derivative
    float limit = 0;

private:
    float _integral = 0, _lastProcessValue = 0;
};

} // namespace game
