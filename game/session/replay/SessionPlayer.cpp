/*
 * Takes a session from the search for its folder to the closing statistics. Play lists the
 * fragments, after unpacking if need be, and LoadFragment opens the stream and awaits the scene.
 * Once that has loaded, BeginFragmentPlayback runs at late initialization, and OnFrame and
 * PhysicsLoop then drive the playback until it gives an end reason. AdvanceIfEnded loads the next
 * fragment or stops. StopInternal gives back the step length, the input and the replay flag.
 */
#include "game/session/replay/SessionPlayer.h"

#include "engine/Application.h"
#include "game/foundation/startup/GameInitializer.h"
#include "game/input/InputController.h"
#include "game/session/QuorinSceneManager.h"
#include "game/session/replay/AutoplayBundle.h"
#include "game/session/replay/AutoplayFragments.h"
#include "game/session/replay/AutoplayPaths.h"
#include "game/session/replay/FragmentPlayback.h"
#include "game/session/replay/SessionRecorder.h"
#include "game/session/replay/input/ReplayInputInjector.h"
#include "game/truck/PlayerCar.h"
#include "game/ui/popups/PopupManager.h"

namespace game::Autoplay {

DESCRIBE(SessionPlayer) {
    BASE(Component);
    OPERATION(IsPlaying);
}

namespace {

constexpr float k_ShortestStep = 0.001f; // seconds; a damaged header mustn't bring the game to a halt

const char* Word(bool value) {
    return value ? "True" : "False";
}

void PlayOnUnseen() {
    Application::playsByItself = [] { return CurrentRun::IsReplayed || CurrentRun::IsRecorded; }; // a pause is a gap
}

} // namespace

STARTUP_HOOK(Registration, PlayOnUnseen);

// Defined here, where FragmentPlayback and FrameStream are complete types, which the unique_ptr
// members need for destruction.
SessionPlayer::SessionPlayer() = default;
SessionPlayer::~SessionPlayer() = default;

bool SessionPlayer::Play(const std::string& sessionId, int startFragment, bool cascade) {
    if (SessionRecorder::Instance())
        SessionRecorder::Stop();
    SessionPlayer& player = s_Instance ? *s_Instance : *Object::Create("[SessionPlayer]")->Add<SessionPlayer>();
    player.StopInternal();
    player.m_Cascade = cascade;
    return player.PlayInternal(sessionId, startFragment);
}

void SessionPlayer::Stop() {
    if (s_Instance)
        s_Instance->StopInternal();
}

// The game may come to the next scene a moment before the recording does.
void SessionPlayer::NotifySceneOpening(const std::string& sceneName) {
    // Without a playback the player is idle or already waiting for a scene, and an opening scene
    // mustn't move it on by another fragment.
    if (!s_Instance || !s_Instance->m_Playback || !s_Instance->m_Cascade || !s_Instance->HasNext())
        return;
    const size_t next = s_Instance->m_FragmentIndex + 1;
    if (AutoplayFragments::ResolveSceneName(s_Instance->m_Fragments[next]) != sceneName)
        return;
    Log::Info("[PLAY] Game opens '{0}' on its own; switching to fragment #{1} without reloading.", sceneName, next + 1);
    s_Instance->LoadFragment(next, false, false);
}

void SessionPlayer::OnCreate() {
    if (s_Instance)
        return GetObject().Destroy();
    s_Instance = this;
    GetObject().KeepAcrossScenes();
    Scenes::Loaded.Subscribe(this, &SessionPlayer::OnSceneLoaded);
}

void SessionPlayer::OnFrame() {
    if (!m_Playback)
        return;
    m_Stats.CountFrame(Clock::TrueFrameLength());
    m_Playback->ApplyDueInputFrames();
    // Comes last, since it may destroy m_Playback.
    AdvanceIfEnded();
}

bool SessionPlayer::PlayInternal(const std::string& sessionId, int startFragment) {
    m_SessionId = sessionId;
    m_Stats = {};
    const Path folder = AutoplayPaths::SessionDir(sessionId);
    // A folder among the saved data wins over a shipped session of the same id. With the error
    // code, a failed lookup counts as no folder instead of throwing.
    if (std::error_code missing; std::filesystem::is_directory(folder, missing))
        return StartFromDirectory(folder, startFragment);
    if (AutoplayBundle::IsReady() && !AutoplayBundle::HasSession(sessionId)) {
        Log::Error("[PLAY] Session not found: {} (not bundled in ShippedData either)", folder);
        return false;
    }
    CurrentRun::IsReplayed = true; // from the unpacking on
    Log::Info("[PLAY] Session {} not in {}; using the ShippedData bundle.", sessionId, AutoplayPaths::SessionsRoot());
    // The callback keeps the token of its own request. If that is 5 and a stop or another Play has
    // since raised the member to 6, the result is ignored.
    const auto onReady = [this, token = ++m_PrepareToken, startFragment](const std::optional<Path>& extracted) {
        if (token != m_PrepareToken)
            return;
        // Cleared first, because StartFromDirectory sets it again only if it finds fragments.
        CurrentRun::IsReplayed = false;
        if (extracted)
            StartFromDirectory(*extracted, startFragment);
        else
            Log::Error("[PLAY] Session not found: {}", m_SessionId);
    };
    AutoplayBundle::Prepare(sessionId, {this, onReady});
    // Says only that the unpacking was asked for; a session that turns out to be missing is
    // reported in the log.
    return true;
}

bool SessionPlayer::StartFromDirectory(const Path& folder, int startFragment) {
    m_Fragments = AutoplayFragments::InPlayOrder(folder);
    if (m_Fragments.empty()) {
        Log::Error("[PLAY] No .sav fragments in {}", folder);
        return false;
    }
    m_Playing = CurrentRun::IsReplayed = true;
    // With 4 fragments, 0 becomes 1 and 9 becomes 4.
    const int first = std::clamp(startFragment, 1, int(m_Fragments.size()));
    Log::Info("[PLAY] Session {0}: {1} fragment(s), starting at #{2}, cascade={3}", m_SessionId, m_Fragments.size(),
              first, Word(m_Cascade));
    // Only the first fragment restores the saved state; those that follow build on what the replay
    // has done so far.
    LoadFragment(first - 1, true, true);
    return true;
}

void SessionPlayer::LoadFragment(size_t index, bool restoreState, bool openScene) {
    EndFragment();
    m_FragmentIndex = index;
    const Path& path = m_Fragments[index];
    const std::string scene = AutoplayFragments::ResolveSceneName(path);
    try {
        if (!Scenes::CanLoad(scene))
            throw std::runtime_error("its scene can't be loaded");
        m_Frames = std::make_unique<FrameStream>(path);
    } catch (const std::exception& error) {
        Log::Error("[PLAY] Failed to open fragment {0}: {1}", path, error.what());
        return StopInternal();
    }
    // Done before the scene is opened, so that it starts from the restored state.
    if (restoreState)
        AutoplayFragments::RestoreState(m_Frames->Reader().Header());
    m_AwaitedScene = scene;
    Log::Info("[PLAY] Fragment {} -> scene '{}'", path.filename(), scene);
    if (openScene)
        QuorinSceneManager::OpenScene(scene);
}

void SessionPlayer::OnSceneLoaded(const std::string& sceneName, SceneLoadMode mode) {
    if (m_AwaitedScene != sceneName)
        return;
    // A second load of the same scene then doesn't start the playback twice.
    m_AwaitedScene.reset();
    Core::GameInitializer::Register(Core::InitLayer::LateInit, {this, &SessionPlayer::BeginFragmentPlayback});
}

void SessionPlayer::BeginFragmentPlayback() {
    // The session may have been stopped between the loading of the scene and this call.
    if (!m_Playing)
        return;
    if (!PlayerCar::ActiveInstance() || !PlayerCar::ActiveInstance()->CarRigidbody) {
        Log::Error("[PLAY] No PlayerCar after scene load; aborting playback.");
        return StopInternal();
    }
    const FragmentReader& reader = m_Frames->Reader();
    // Keeps the game's own step length from before the first fragment. If that was 0.02 s and
    // fragment 1 set 0.01 s, fragment 2 still leaves 0.02 s to be restored.
    m_OriginalFixedDeltaTime = m_OriginalFixedDeltaTime.value_or(Clock::StepLength());
    if (const float step = reader.Header().meta.fixedDeltaTime; step > 0)
        Clock::SetStepLength(Clamp(step, k_ShortestStep, Clock::k_LongestFrame));
    // Injection lasts for the whole session and ends in StopInternal, so later fragments only
    // reattach it.
    ReplayInputInjector::IsActive() ? ReplayInputInjector::Reattach() : ReplayInputInjector::Begin();

    m_Playback = std::make_unique<FragmentPlayback>(*m_Frames);
    m_PhysicsRoutine = StartRoutine(PhysicsLoop());
    m_Stats.BeginFragment();
    Log::Info("[PLAY] Playback started for {0} ({1} package(s) mapped, {2}).", reader.FilePath().filename(),
              m_Playback->MappedPackageCount(),
              reader.HasRecordedTime() ? "recorded timeline" : "format v1, input timing estimated from frame ratio");
}

Routine SessionPlayer::PhysicsLoop() {
    // Has no exit of its own: EndFragment stops the routine before it drops m_Playback, which is
    // used here unchecked.
    for (;;) {
        co_await NextPhysicsStep{};
        m_Playback->ApplyPhysicsStep();
        AdvanceIfEnded();
    }
}

void SessionPlayer::AdvanceIfEnded() {
    const std::optional<SceneEndReason> reason = m_Playback->EndReason();
    if (!reason)
        return;
    // A recording that ended because the player quit ends the replay too, even if more fragments
    // follow.
    if (HasNext() && m_Cascade && reason != SceneEndReason::Quit)
        return LoadFragment(m_FragmentIndex + 1, false, true);
    Log::Info("[PLAY] Playback finished (reason={0}, cascade={1}, hasNext={2}).", *reason, Word(m_Cascade),
              Word(HasNext()));
    StopInternal();
}

void SessionPlayer::EndFragment() {
    // The order matters: the routine uses the playback, and the playback holds a reference to the
    // stream.
    m_PhysicsRoutine.Stop();
    m_Playback.reset();
    m_Frames.reset();
    m_AwaitedScene.reset();
}

void SessionPlayer::StopInternal() {
    // Makes the result of an unpacking still under way unwanted.
    ++m_PrepareToken;
    EndFragment();
    ReplayInputInjector::End();
    if (const std::optional<float> step = std::exchange(m_OriginalFixedDeltaTime, std::nullopt))
        Clock::SetStepLength(*step);
    CurrentRun::IsReplayed = false;
    // Calling this on an idle player, as Play does, cleans up but shows no statistics.
    if (!std::exchange(m_Playing, false))
        return;
    const std::string stats = m_Stats.BuildStats(m_SessionId);
    Log::Info("[PLAY] {}", stats);
    StartRoutine(ShowStats(stats));
    Log::Info("[PLAY] Stopped.");
}

// Takes the text by value, as the routine outlives the caller's string.
Routine SessionPlayer::ShowStats(std::string text) {
    co_await NextFrame{}; // a scene that was asked for in this frame would drop the pop-up
    co_await Until{[] {
        return !QuorinSceneManager::IsLeavingScene && PopupManager::ActiveInstance() && InputController::InputActions();
    }};
    if (!IsPlaying()) // it would take the input of the replay that has followed
        PopupManager::ShowConfirm(text);
}

} // namespace game::Autoplay
