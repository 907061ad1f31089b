#include "game/vehicle/wheel/VirtualBumpGenerator.h"

#include "engine/core/Random.h"
#include "game/Game.h"

namespace game {

void VirtualBumpGenerator::SetSurface(const Surface& surface) {
    m_Enqueued.reset();
    if (IsBumpRunning()) {
        m_Enqueued = surface;
        return;
    }
    m_Surface = surface;
    m_TimeInCycle = std::max(m_TimeInCycle, surface.duration + 1); // a longer duration must not revive the last bump
}

void VirtualBumpGenerator::Advance(float speed, float dt) {
    if (m_Surface.amplitude <= 1e-6f) {
        height = 0;
        return;
    }
    const float pace = std::min(speed / 12, 1.0f);
    if (pace < 0.01f)
        return;
    const float period = 1 / m_Surface.frequency;
    m_AccumulatedTime += pace * dt;
    m_TimeInCycle += pace * dt;

    if (m_Enqueued && !IsBumpRunning()) {
        m_Surface = *std::exchange(m_Enqueued, std::nullopt);
        m_TimeInCycle = m_Surface.duration + 1;
    }
    if (m_AccumulatedTime >= period) {
        m_AccumulatedTime -= period;
        if (PhysicsRandom::Range(0, 4) == 0 && !IsBumpRunning())
            m_TimeInCycle = m_AccumulatedTime = 0;
    }
    // The sine takes seconds, not the share of the duration: a bump ends in an edge, and surfaces are tuned on that.
    height = m_TimeInCycle <= m_Surface.duration ? std::sin(k_Pi * m_TimeInCycle) * m_Surface.amplitude : 0;
}

} // namespace game
