// Stands in every scene for the developers: it runs the showcase's countdown, and watches the keys of the camera slots.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/session/points/POIStateHandler.h"

namespace game {

class DemoAndDebug final : public Component {
    DESCRIBED(DemoAndDebug)

    static Ref<DemoAndDebug> ActiveInstance() { return s_ActiveInstance; }
    static inline auto& AllowNoCargo = POIStateHandler::AllowNoCargo;
    static void LoadLevel(int levelIndex); // 0 is the title, then the content's scenes; without a fade or a save
    static void LogNextLoadTime();

    // The countdown. Whether it is on, and its length, outlast a restart.
    static void InitializeTimer(); // a fresh period, if it is on
    static void SetTimer(float seconds);
    static void ShowTimer();
    static void HideTimer();
    static float TimeLeft() { return s_TimeLeft; } // seconds; -1 once it has run out

    static void ResetStatics() { RunStatic::ResetAllOf<DemoAndDebug>(); }
    int ExecutionOrder() const override { return -500; }

    bool SkipTimeLimitInScene = false;
    WiredEvent<> OnDemoTimedOut, OnDemoTimerTurnedOn, OnDemoTimerTurnedOff;

private:
    static constexpr float k_DefaultTimeLimit = 420;

    void OnCreate() override { s_ActiveInstance = this; }
    void OnFirstFrame() override;
    void OnFrame() override;

    static float LastSetTimeLimit();
    static void SetTimeValue(float time);
    static void Raise(WiredEvent<> DemoAndDebug::* event);
    void CountDown();

    bool m_ListTweens = false;
    std::string m_AutoCommand; // run a second after the start

    static inline Ref<DemoAndDebug> s_ActiveInstance;
    static inline PerRun<float, DemoAndDebug> s_TimeLimit = k_DefaultTimeLimit, s_TimeLeft = 1;
};

} // namespace game
