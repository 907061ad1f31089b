// Tells when a stick or keys are pushed outward, for whoever takes a step by each push. The way back, a wobble and a
// spring past the middle are none.
#pragma once

#include "engine/input/InputDevice.h"
#include "game/Game.h"

namespace game {

class PushDetector {
public:
    explicit PushDetector(float pressPoint = k_PressPoint, float releasePoint = k_ReleasePoint)
        : m_PressPoint(pressPoint), m_ReleasePoint(releasePoint) {}

    // For every change of the value: where it has just gone to, as -1, 0 or 1 on each axis. A stick that is pushed
    // askew goes one way; keys that overlap count one by one.
    Vec2i Take(Vec2 value);

private:
    float m_PressPoint, m_ReleasePoint;
    Vec2i m_Out{0};
};

} // namespace game
