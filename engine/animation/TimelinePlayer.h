// Plays a cutscene once, from when its object becomes active. The graph's first state holds its length and what moves;
// signals make wired calls at their times:
//
//   "signals": [{"time": 2.5, "calls": [{"target": "Gate/Lamp:Light", "call": "SetEnabled", "with": true}]}]
#pragma once

#include "engine/animation/Animator.h"
#include "engine/scene/WiredEvent.h"

namespace engine {

class TimelinePlayer final : public Animator {
    DESCRIBED(TimelinePlayer)

    struct Signal {
        DESCRIBED(Signal)
        float time = 0; // seconds
        WiredEvent<> calls;
    };

    void Pause() { speed = 0; }
    float Seconds() { return StateSeconds(); }

    std::vector<Signal> signals; // those that fall into one frame are raised in this order

private:
    void OnLateFrame() override;

    float m_SignalledUntil = 0;
};

} // namespace engine
