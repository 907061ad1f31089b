// Makes smooth ground feel bumpy: now and then it lifts the wheel's contact along the start of a sine.
#pragma once

#include <optional>

namespace game {

class VirtualBumpGenerator {
public:
    struct Surface {
        float amplitude = 0;   // m
        float frequency = 8;   // chances of a bump per second
        float duration = 0.2f; // s
    };

    // Takes effect when no bump is running.
    void SetSurface(const Surface& surface);
    // Once per physics step. Below 12 m/s its time runs slower.
    void Advance(float speed, float dt);

    float height = 0; // m

private:
    bool IsBumpRunning() const { return m_TimeInCycle < m_Surface.duration; }

    Surface m_Surface;
    std::optional<Surface> m_Enqueued;
    float m_AccumulatedTime = 0; // s since the last chance
    float m_TimeInCycle = 1000;  // s since the last bump began
};

} // namespace game
