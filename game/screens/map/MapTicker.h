// The ticking of the map while it is zoomed or moved: the stronger the input, the sooner the next tick.
#pragma once

#include "game/audio/GameAudioSettings.h"

namespace game {

class MapTicker {
public:
    explicit MapTicker(GameAudioSettings::Slot sound, float timeModifier)
        : m_Sound(sound), m_TimeModifier(timeModifier) {}

    void Reset() { m_ClipLeft = m_WaitLeft = m_Strength = 0; }
    // Once a frame, with the input from 0 to 1.
    void Advance(float input, float seconds);
    // Unless the last tick still sounds; the second also keeps the wait after it.
    void Tick();
    void TickIfDue();

private:
    GameAudioSettings::Slot m_Sound;
    float m_TimeModifier; // the longest wait is its inverse

    float m_ClipLeft = 0; // below 0 for good, once the sound has turned out to have no clip
    float m_WaitLeft = 0;
    float m_Strength = 0; // that the wait was last fitted to
};

} // namespace game
