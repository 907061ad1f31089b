/*
 * Picks the target frame rate according to how hot the device is. Bootstrap puts the component on
 * an object that outlives scenes, and OnCreate hooks Filter into the settings, which then pass
 * their wanted rate through it. Filter rebuilds the ladder of rates and answers with the rung at
 * m_Level. OnFrame polls the thermal state, moves m_Level and has the settings reapply their rate,
 * so a new level takes effect through Filter and not directly.
 */
#include "game/performance/scaling/ThermalFrameRateGovernor.h"

#include "engine/render/scaling/PerformanceService.h"
#include "game/foundation/settings/GameSetup.h"
#include "game/foundation/settings/RealFrameRates.h"
#include "game/foundation/startup/BuildMode.h"
#include "game/performance/scaling/PerformanceServiceGate.h"

namespace game {

using Core::GameSetup;
using Core::RealFrameRates;

DESCRIBE(ThermalFrameRateGovernor) {
    BASE(Component);
    STATE(m_Level);
}

STARTUP_HOOK(AfterFirstScene, ThermalFrameRateGovernor::Bootstrap);

void ThermalFrameRateGovernor::Bootstrap() {
    const Ref<PerformanceService> service = PerformanceService::Instance();
    // Without a provider there is no thermal state to read, and the settings' rate stays
    // unfiltered. OnFrame relies on this test, as it has none of its own for the provider.
    if (BuildMode::IsAndroidOnPC() || !service || !service->Provider())
        return;
    const Ref<Object> object = Object::Create("ThermalFrameRateGovernor");
    object->KeepAcrossScenes();
    object->Add<ThermalFrameRateGovernor>();
}

// Keeps the full rate, the rung nearest to half of it, and the slowest. With steps of 120, 60, 40
// and 30 and 120 requested, slower is {60, 40, 30}, the goal is 60 and the result {120, 60, 30}.
// With steps of 60 and 30 there is no middle rung, which gives {60, 30}.
std::vector<int> ThermalFrameRateGovernor::BuildLevels(double ladderHz, int requested) {
    const Core::RealFrameRate full = RealFrameRates::StepFor(ladderHz, requested);
    std::vector<int> slower; // the fastest first
    for (const Core::RealFrameRate& step : RealFrameRates::Enumerate(ladderHz, LadderCandidateMinFps))
        if (step.SwapInterval > full.SwapInterval && step.TargetFrameRate >= BottomFps)
            slower.push_back(step.TargetFrameRate);

    std::vector<int> levels{full.TargetFrameRate};
    const int goal = std::max(full.TargetFrameRate / 2, BottomFps);
    // The last one stays out of the search because it is added below, or it could appear twice. On
    // a tie the earlier one wins.
    if (slower.size() > 1)
        levels.push_back(*std::ranges::min_element(slower.begin(), slower.end() - 1, {},
                                                   [goal](int fps) { return std::abs(fps - goal); }));
    if (!slower.empty())
        levels.push_back(slower.back());
    return levels;
}

int ThermalFrameRateGovernor::Filter(int requested) {
    if (requested <= 0)
        return requested;
    m_Requested = requested;
    m_RefreshHz = RealFrameRates::CurrentRefreshHz();
    if (m_SupportedMaxHz <= 0) {
        RealFrameRates::SupportedRefreshHz(m_SupportedHz);
        m_SupportedMaxHz = m_SupportedHz.front();
    }
    m_LadderHz = std::max(m_RefreshHz, m_SupportedMaxHz);
    // BuildLevels gives at least the full rate, so the old ladder is empty just once, and the log
    // then reads the new one.
    if (std::exchange(m_Levels, BuildLevels(m_LadderHz, requested)).empty())
        LogInitialState();
    // A new ladder may be shorter: level 2 of {120, 60, 30} becomes level 1 of {60, 30}.
    m_Level = std::min(m_Level, MaxLevel());
    return m_Levels[m_Level];
}

void ThermalFrameRateGovernor::OnCreate() {
    GameSetup::TargetFrameRateFilter = {this, &ThermalFrameRateGovernor::Filter};
    GameSetup::ReapplyFPS();
}

void ThermalFrameRateGovernor::OnDestroy() {
    if (!GameSetup::TargetFrameRateFilter.BelongsTo(this))
        return;
    // Cleared before the rate is reapplied, so that the settings don't call into this object
    // again.
    GameSetup::TargetFrameRateFilter = nullptr;
    GameSetup::ReapplyFPS();
}

void ThermalFrameRateGovernor::OnFrame() {
    const Ref<PerformanceService> service = PerformanceService::Instance();
    const float now = Clock::UnscaledTime();
    if (!service || !service->IsActive() || m_Levels.empty() || now < m_NextPoll)
        return;
    m_NextPoll = now + PollInterval;
    // A move from 60 to 59.94 Hz differs by 0.06 and so counts as a change. The zero makes Filter
    // ask for the supported rates again.
    if (std::abs(RealFrameRates::CurrentRefreshHz() - m_RefreshHz) > SameRefreshToleranceHz) {
        m_SupportedMaxHz = 0;
        GameSetup::ReapplyFPS();
    }

    const ThermalMetrics thermal = service->Provider()->Thermal();
    // Heat acts at once, cooling slowly. If the warning goes at 100 s on level 2, level 1 comes at
    // about 120 s; the next poll starts the timer anew, so level 0 follows at about 141 s. One
    // poll that wants the present level or a higher one resets the timer.
    if (const int wanted = DesiredLevel(thermal); wanted >= m_Level) {
        m_ImprovingSince = -1;
        if (wanted > m_Level)
            SetLevel(wanted, thermal, now);
    } else if (m_ImprovingSince < 0) {
        m_ImprovingSince = now;
    } else if (now - m_ImprovingSince >= StepUpDwell) {
        SetLevel(m_Level - 1, thermal, now);
        m_ImprovingSince = -1;
    }
}

int ThermalFrameRateGovernor::DesiredLevel(const ThermalMetrics& thermal) const {
    if (thermal.warningLevel == WarningLevel::NoWarning)
        return 0;
    // With a single rung both cases give 0, and with two rungs both give 1.
    return thermal.warningLevel == WarningLevel::Throttling ? MaxLevel() : std::min(1, MaxLevel());
}

void ThermalFrameRateGovernor::SetLevel(int level, const ThermalMetrics& thermal, float now) {
    // The level has to change before ReapplyFPS, as Filter reads it, and the old rate has to be
    // read before, as Filter replaces m_Levels.
    const int old = std::exchange(m_Level, level), oldRate = m_Levels[old];
    GameSetup::ReapplyFPS();
    PerformanceServiceGate::SetResolutionCapped(m_Level > 0);
    Log::Info("ThermalFrameRateGovernor: {0} -> {1}, targetFrameRate {2} -> {3}, warning {4}, headroom {5:0.00}, trend "
              "{6:0.00}, "
              "ladder {7:0.##} Hz, panel {8:0.##} Hz, uptime {9:0} s",
              LevelName(old), LevelName(m_Level), oldRate, Screen::TargetFrameRate(), thermal.warningLevel,
              thermal.temperatureLevel, thermal.temperatureTrend, m_LadderHz, m_RefreshHz, now);
}

void ThermalFrameRateGovernor::LogInitialState() const {
    const Ref<PerformanceService> service = PerformanceService::Instance();
    const PerformanceProvider* provider = service ? service->Provider() : nullptr;
    const auto word = [](bool value) { return value ? "True" : "False"; };
    std::string text =
        Format("ThermalFrameRateGovernor: AP active {0}, warning level {1}, headroom {2}, player setting {3}, "
               "ladder {4:0.##} Hz, panel {5:0.##} Hz, Android mode {6:0.##} Hz, modes:",
               word(service && service->IsActive()), word(provider && provider->SupportsWarningLevel()),
               word(provider && provider->SupportsTemperatureLevel()), m_Requested, m_LadderHz, m_RefreshHz,
               RealFrameRates::AndroidCurrentModeRefreshHz());
    for (const double hz : m_SupportedHz)
        text += Format(" {0:0.##}", hz);
    text += ", tiers:";
    for (int level = 0; level <= MaxLevel(); ++level)
        text += Format(" {0}/{1}", LevelName(level), m_Levels[level]);
    Log::Info(text);
}

std::string_view ThermalFrameRateGovernor::LevelName(int level) const {
    // On a ladder of two rungs level 1 is the last, and is therefore called slowest.
    return level <= 0 ? "full" : level < MaxLevel() ? "slower" : "slowest";
}

} // namespace game
