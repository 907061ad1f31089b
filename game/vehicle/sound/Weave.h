// What counts as weaving: much steering at some speed. Angles are degrees to either side, speeds m/s.
#pragma once

namespace game::weave {

constexpr bool IsOver(float steerAngle) {
    return steerAngle < 5;
}

constexpr bool IsSlight(float steerAngle, float speed) {
    return steerAngle > 10 && speed >= 4;
}

constexpr bool IsHard(float steerAngle, float speed) {
    return steerAngle >= 30 && speed >= 6;
}

} // namespace game::weave
