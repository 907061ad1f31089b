/*
 * Starts a countdown when the main menu has loaded and a start is allowed, and plays the default
 * session if it runs out. A button press or any further scene load stops it, and only another load
 * of the menu begins a new one. The conditions are tested before the countdown and again after it,
 * since they can change in between.
 */
#include "game/session/replay/DefaultSessionAutoStarter.h"

#include "engine/input/Input.h"
#include "game/progression/ContentManager.h"
#include "game/session/QuorinSceneManager.h"
#include "game/session/cloud/CloudSaveSync.h"
#include "game/session/replay/AutoplayBundle.h"
#include "game/session/replay/SessionPlayer.h"
#include "game/session/replay/SessionRecorder.h"

namespace game::Autoplay {

DESCRIBE(DefaultSessionAutoStarter) {
    BASE(Component);
}

STARTUP_HOOK(BeforeFirstScene, DefaultSessionAutoStarter::Bootstrap);

void DefaultSessionAutoStarter::Bootstrap() {
    Object::Create("[DefaultSessionAutoStarter]")->Add<DefaultSessionAutoStarter>();
}

void DefaultSessionAutoStarter::OnCreate() {
    GetObject().KeepAcrossScenes();
    Scenes::Loaded.Subscribe(this, &DefaultSessionAutoStarter::OnSceneLoaded);
    Input::AnyButtonPressed.Subscribe(this, [this] { m_Countdown.Stop(); });
}

void DefaultSessionAutoStarter::OnSceneLoaded(const std::string& sceneName, SceneLoadMode mode) {
    m_Countdown.Stop();
    if (MayStart() && ContentManager::ActiveInstance() && sceneName == QuorinSceneManager::MainMenuSceneName())
        m_Countdown = StartRoutine(CountDown());
}

bool DefaultSessionAutoStarter::MayStart() const {
    // A bundle that isn't ready doesn't rule the start out: Play then waits for the unpacking and
    // logs an error if the session is absent.
    return !m_Triggered && !SessionPlayer::IsPlaying() && !SessionRecorder::IsRecording() &&
           (!AutoplayBundle::IsReady() || AutoplayBundle::HasSession(DefaultSessionId));
}

Routine DefaultSessionAutoStarter::CountDown() {
    co_await UnscaledSeconds{IdleSeconds};
    // A replay overwrites the save.
    if (!MayStart() || CloudSaveSync::HasLocalProgress() || CloudSaveSync::IsInitialSyncPending())
        co_return;
    // A countdown that was stopped leaves this unset, so the next visit to the menu counts down
    // again.
    m_Triggered = true;
    Log::Info("[AUTO] No menu input for {0}s; starting default autoplay session.", IdleSeconds);
    SessionPlayer::Play(DefaultSessionId, 1, true);
}

} // namespace game::Autoplay
