// Lowers the frame rate by up to two rungs while a phone is hot, and raises it a rung at a time once it has cooled.
#pragma once

#include "game/Game.h"

namespace engine {
struct ThermalMetrics;
}

namespace game {

class ThermalFrameRateGovernor final : public Component {
    DESCRIBED(ThermalFrameRateGovernor)

    static constexpr int BottomFps = 30;
    static constexpr int LadderCandidateMinFps = 29;
    static constexpr float PollInterval = 1, StepUpDwell = 20; // unscaled seconds
    static constexpr double SameRefreshToleranceHz = 0.05;

    static void Bootstrap();
    // One to three target frame rates that the display paces evenly, the fastest first.
    static std::vector<int> BuildLevels(double ladderHz, int requested);

    int Filter(int requested);
    int MaxLevel() const { return int(m_Levels.size()) - 1; }

    void OnCreate() override;
    void OnDestroy() override;

private:
    void OnFrame() override;
    int DesiredLevel(const ThermalMetrics& thermal) const;
    void SetLevel(int level, const ThermalMetrics& thermal, float now);
    void LogInitialState() const;
    std::string_view LevelName(int level) const;

    std::vector<int> m_Levels; // empty until the settings have asked
    std::vector<double> m_SupportedHz;
    int m_Level = 0, m_Requested = 0;
    double m_RefreshHz = 0, m_SupportedMaxHz = 0, m_LadderHz = 0;
    float m_NextPoll = 0, m_ImprovingSince = -1;
};

} // namespace game
