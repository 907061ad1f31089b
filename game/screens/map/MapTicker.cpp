/*
 * Times the ticks with two countdowns, the rest of the sounding clip and the wait that follows it.
 * Advance runs them down, and TickIfDue plays once the wait is 0.
 */
#include "game/screens/map/MapTicker.h"

#include "game/audio/AudioManager.h"

namespace game {

void MapTicker::Advance(float input, float seconds) {
    constexpr float k_Exponent = 4;
    if (m_ClipLeft > 0)
        m_ClipLeft = std::max(0.0f, m_ClipLeft - seconds);
    if (m_ClipLeft == 0) {
        const float strength = AudioManager::Expo01Out(input, k_Exponent);
        // A change of strength shifts a running wait instead of restarting it: with a modifier of
        // 2, a rise from 0.2 to 0.6 takes 0.2 seconds off.
        m_WaitLeft =
            m_WaitLeft == 0 ? (1 - strength) / m_TimeModifier : m_WaitLeft - (strength - m_Strength) / m_TimeModifier;
        m_Strength = strength;
    }
    m_WaitLeft = std::max(0.0f, m_WaitLeft - seconds);
}

void MapTicker::Tick() {
    if (const Ref<AudioManager> hub = AudioManager::Instance(); hub && hub->Settings && m_ClipLeft == 0)
        hub->PlayScroll((*hub->Settings).*m_Sound, m_ClipLeft);
}

void MapTicker::TickIfDue() {
    if (m_WaitLeft == 0)
        Tick();
}

} // namespace game
