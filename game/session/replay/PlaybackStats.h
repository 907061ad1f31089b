// How smoothly a replay ran.
#pragma once

#include "game/Game.h"

namespace game::Autoplay {

// Collects frame lengths from its construction on, with totals for the whole replay and a short
// window that is begun anew for each fragment.
class PlaybackStats {
public:
    void BeginFragment();
    void CountFrame(float seconds);
    std::string BuildStats(std::string_view sessionId) const;

private:
    static constexpr float SceneChangeGraceSeconds = 3, MinFpsWindowSeconds = 1;

    float m_PlayStartRealtime = Clock::RealTime(), m_GraceUntilRealtime = 0;
    int m_TotalFrames = 0, m_WindowFrames = 0;
    float m_TotalSeconds = 0, m_WindowSeconds = 0, m_WorstFrameSeconds = 0;
    // Empty until a window has been filled outside the grace time.
    std::optional<float> m_MinFps;
};

} // namespace game::Autoplay
