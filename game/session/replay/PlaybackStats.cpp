/*
 * Sums up frame lengths over a replay and turns them into a text. The average takes in every
 * counted frame, while the lowest rate and the worst frame leave out a grace time, which
 * BeginFragment must start before the frames of each fragment are counted.
 */
#include "game/session/replay/PlaybackStats.h"

namespace game::Autoplay {

void PlaybackStats::BeginFragment() {
    // A half-filled window is dropped, so that none spans two scenes.
    m_WindowFrames = 0;
    m_WindowSeconds = 0;
    m_GraceUntilRealtime = Clock::RealTime() + SceneChangeGraceSeconds;
}

void PlaybackStats::CountFrame(float seconds) {
    ++m_TotalFrames;
    m_TotalSeconds += seconds;
    if (Clock::RealTime() < m_GraceUntilRealtime)
        return;
    m_WorstFrameSeconds = std::max(m_WorstFrameSeconds, seconds);
    ++m_WindowFrames;
    m_WindowSeconds += seconds;
    // 50 frames that add up to 1 s give 50 FPS; a single frame of 2 s fills an empty window alone
    // and gives 0.5.
    if (m_WindowSeconds >= MinFpsWindowSeconds) {
        const float fps = float(std::exchange(m_WindowFrames, 0)) / std::exchange(m_WindowSeconds, 0);
        m_MinFps = std::min(m_MinFps.value_or(fps), fps);
    }
}

std::string PlaybackStats::BuildStats(std::string_view sessionId) const {
    const std::string lines[] = {
        Format("Autoplay {}", sessionId),
        Format("real time {0:F1} s from AP.Play to end", Clock::RealTime() - m_PlayStartRealtime),
        Format("{0} frames in {1:F1} s of playback (loading excluded)", m_TotalFrames, m_TotalSeconds),
        Format("avg {0:F1} FPS", m_TotalSeconds > 0 ? float(m_TotalFrames) / m_TotalSeconds : 0),
        Format("min {0} FPS ({1:F0} s window, first {2:F0} s after each scene load excluded)",
               m_MinFps ? Format("{0:F1}", *m_MinFps) : "n/a", MinFpsWindowSeconds, SceneChangeGraceSeconds),
        Format("worst frame {0:F1} ms", 1000 * m_WorstFrameSeconds),
    };
    return Join(lines, "\n");
}

} // namespace game::Autoplay
