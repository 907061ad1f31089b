/*
 * Raises signals by comparing the animator's time with that of the last late frame.
 */
#include "engine/animation/TimelinePlayer.h"

namespace engine {

DESCRIBE(TimelinePlayer::Signal) {
    FIELD(time);
    FIELD(calls);
}

DESCRIBE(TimelinePlayer) {
    BASE(Animator);
    FIELD(signals);
    OPERATION(Pause);
    OPERATION(Seconds);
}

void TimelinePlayer::OnLateFrame() {
    const float now = Seconds();
    // A signal exactly at the present time waits for the next frame; while paused, the range is
    // empty.
    float from = std::exchange(m_SignalledUntil, now);
    if (from > now) // it has begun anew
        from = 0;
    for (const Signal& signal : signals)
        if (signal.time >= from && signal.time < now)
            signal.calls.Raise();
}

} // namespace engine
