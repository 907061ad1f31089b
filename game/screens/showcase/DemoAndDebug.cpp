/*
 * Runs a countdown whose length and on/off flag are kept in Prefs, and loads levels by index with
 * a log of the time taken. The static methods set the shared time left, and OnFrame counts it
 * down. Listeners hear when the timer is turned on or off through the active instance, which is
 * the one created last; without one, those two events are dropped.
 */
#include "game/screens/showcase/DemoAndDebug.h"

#include "engine/animation/Tweens.h"
#include "engine/console/Console.h"
#include "engine/core/Stopwatch.h"
#include "engine/platform/Prefs.h"
#include "game/devtools/cameras/DebugCamera.h"
#include "game/progression/ContentManager.h"
#include "game/session/QuorinSceneManager.h"

namespace game {

DESCRIBE(DemoAndDebug) {
    BASE(Component);
    FIELD(SkipTimeLimitInScene);
    FIELD(OnDemoTimedOut);
    FIELD(OnDemoTimerTurnedOn);
    FIELD(OnDemoTimerTurnedOff);
    FIELD(m_ListTweens);
    FIELD(m_AutoCommand);
    STATE(AllowNoCargo);
    OPERATION(TimeLeft);
}

namespace {

constexpr std::string_view k_LastSetTimeLimitKey = "LastSetTimeLimit", k_GameTimerActiveKey = "IsGameTimerActive";
// A frame of 3 seconds, say while a scene loads, takes only 0.5 off the countdown.
constexpr float k_LongestCountedFrame = 0.5f; // seconds

bool IsGameTimerActive() {
    return Prefs::GetInt(k_GameTimerActiveKey) == 1;
}

Stopwatch s_LoadTime;

void OnLevelLoaded(const std::string& sceneName, SceneLoadMode) {
    Log::Info("Scene {0} loaded in {1:F2} seconds.", sceneName, s_LoadTime.Seconds());
    // Leaves after one load, so later loads that nobody asked to time aren't logged.
    Scenes::Loaded.Unsubscribe(&OnLevelLoaded);
}

} // namespace

void DemoAndDebug::LoadLevel(int levelIndex) {
    std::vector<std::string> levels = ContentManager::GetAllSceneNames();
    // With the title in front, the first content scene has index 1.
    levels.insert(levels.begin(), QuorinSceneManager::MainMenuSceneName());
    if (levelIndex < 0 || levelIndex >= int(levels.size()))
        return Log::Warning("[CHEAT] LoadLevel: index must be in range 0..{0}.", levels.size() - 1);
    LogNextLoadTime();
    Scenes::Load(levels[levelIndex]);
}

void DemoAndDebug::LogNextLoadTime() {
    s_LoadTime = {};
    // Two requests before one load would otherwise log it twice.
    Scenes::Loaded.Unsubscribe(&OnLevelLoaded);
    Scenes::Loaded.Subscribe(&OnLevelLoaded);
}

void DemoAndDebug::OnFirstFrame() {
    InitializeTimer();
    if (!m_AutoCommand.empty())
        Tween::Start(*this).At(1).Call([this] { Console::Run(m_AutoCommand); });
}

void DemoAndDebug::OnFrame() {
    DebugCamera::UpdateDebugCameraRestore();
    if (m_ListTweens)
        for (const Ref<Component>& owner : Tweens::Owners())
            Log::Info("Tween on target: {0}, active: {1}, type: {2}", owner->Label(), true, "Tween");
    CountDown();
}

void DemoAndDebug::CountDown() {
    // A value of 0 or less means that the time has run out, so the event below comes once for each
    // period.
    if (SkipTimeLimitInScene || s_TimeLeft <= 0 || !IsGameTimerActive())
        return;
    s_TimeLeft -= std::min(Clock::TrueFrameLength(), k_LongestCountedFrame);
    if (s_TimeLeft > 0)
        return;
    Log::Info("DEMO TIMED OUT!");
    // A fixed end value, whatever the overshoot: 0.2 left and a frame of 0.5 would give -0.3.
    s_TimeLeft = -1;
    OnDemoTimedOut.Raise();
}

void DemoAndDebug::InitializeTimer() {
    if (IsGameTimerActive())
        SetTimeValue(LastSetTimeLimit());
    Raise(IsGameTimerActive() ? &DemoAndDebug::OnDemoTimerTurnedOn : &DemoAndDebug::OnDemoTimerTurnedOff);
}

void DemoAndDebug::SetTimer(float seconds) {
    // Only whole seconds are stored. ShowTimer reads them back, so 90.7 ends up as a limit of 90.
    Prefs::SetFloat(k_LastSetTimeLimitKey, std::trunc(seconds));
    if (Near(seconds, 0)) {
        Prefs::SetInt(k_GameTimerActiveKey, 0);
        return Log::Info("Timer turned off.");
    }
    SetTimeValue(seconds);
    ShowTimer();
    Log::Info("Timer set to {0} seconds.", float(s_TimeLimit));
}

void DemoAndDebug::ShowTimer() {
    if (LastSetTimeLimit() == 0)
        return Log::Warning("LastSetTimeLimit equals 0. Use 'SetTimer' method instead and set value bigger than 0!");
    SetTimeValue(LastSetTimeLimit());
    Raise(&DemoAndDebug::OnDemoTimerTurnedOn);
}

void DemoAndDebug::HideTimer() {
    // The length stays stored, so ShowTimer can start a full period of it again.
    Prefs::SetInt(k_GameTimerActiveKey, 0);
    Raise(&DemoAndDebug::OnDemoTimerTurnedOff);
}

float DemoAndDebug::LastSetTimeLimit() {
    // With nothing stored the current limit is used, which starts as k_DefaultTimeLimit.
    return Prefs::GetFloat(k_LastSetTimeLimitKey, s_TimeLimit);
}

void DemoAndDebug::SetTimeValue(float time) {
    // Setting a time also restarts the period and turns the timer on.
    s_TimeLimit = s_TimeLeft = time;
    Prefs::SetInt(k_GameTimerActiveKey, 1);
}

void DemoAndDebug::Raise(WiredEvent<> DemoAndDebug::* event) {
    if (s_ActiveInstance)
        (*s_ActiveInstance.*event).Raise();
}

} // namespace game
