/*
 * Counts held time and adds up fractions of steps, so the rate doesn't depend on the frame length.
 */
#include "game/ui/popups/HoldRepeat.h"

namespace game {

DESCRIBE(HoldRepeat) {
    FIELD(RepeatDelay);
    FIELD(RepeatRate);
    FIELD(RepeatMaxRate);
    FIELD(RepeatRampTime);
}

int HoldRepeat::Advance(int direction, float seconds) {
    if (std::exchange(m_Direction, direction) != direction) {
        m_HoldTime = m_Budget = 0;
        return direction;
    }
    m_HoldTime += seconds;
    const float ramp = (m_HoldTime - RepeatDelay) / RepeatRampTime;
    if (direction == 0 || ramp < 0)
        return 0;
    // The squared ramp starts gently: after 1.6 s it is 0.5, which gives 8 + 0.25 * 142 = 43.5
    // steps a second.
    m_Budget += seconds * Lerp(RepeatRate, RepeatMaxRate, ramp * ramp);
    const int steps = int(m_Budget);
    m_Budget -= float(steps);
    return direction * steps;
}

} // namespace game
