/*
 * Runs a recording session that outlasts single scenes and fills one file per visit. Start,
 * ReRecord or TryAutoStart names the session, and scene loads then drive it: OnSceneLoaded closes
 * the open fragment and registers BeginFragmentNow, which opens the next one if the scene has a
 * truck. In between, OnFrame and OnPhysicsStep append frames to m_Fragment. m_SessionId and
 * CurrentRun::IsRecorded are set together and cleared together. A session must be started before
 * its scene loads, since only a load leads to a new fragment.
 */
#include "game/session/replay/SessionRecorder.h"

#include "engine/platform/FileNames.h"
#include "engine/platform/Prefs.h"
#include "game/foundation/startup/GameInitializer.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/session/GameProgressController.h"
#include "game/session/QuorinSceneManager.h"
#include "game/session/replay/AutoplayFragments.h"
#include "game/session/replay/AutoplayPaths.h"
#include "game/session/replay/FragmentRecording.h"
#include "game/session/replay/format/FragmentReader.h"
#include "game/truck/PlayerCar.h"

#include <random>

namespace game::Autoplay {

DESCRIBE(SessionRecorder) {
    BASE(Component);
    OPERATION(IsRecording);
}

// Before the first scene, so that the recorder already listens when that scene loads.
STARTUP_HOOK(BeforeFirstScene, SessionRecorder::TryAutoStart);

namespace {

// Scenes that match get no fragment. Besides the menu's exact name, a search in lower case
// decides, so "MainMenu2" matches through "menu". A level that is to be recorded must have none of
// these words in its name.
bool IsMenuOrLoader(const std::string& sceneName) {
    const Ref<ContentManager> content = ContentManager::ActiveInstance();
    if (content && content->Content() && sceneName == content->Content()->MenuScene.SceneName)
        return true;
    const std::string lower = ToLower(sceneName);
    return Contains(lower, "menu") || Contains(lower, "preloader") || Contains(lower, "loading");
}

void SetAutoStart(bool isOn) {
    Prefs::SetInt(SessionRecorder::AutoStartPrefKey, isOn);
    SaveSlot::SavePrefs();
}

// The result is false in every case, so a failed check can log its reason and return in one
// statement.
template <class... Args>
bool Refuse(std::string_view pattern, const Args&... arguments) {
    Log::Error(pattern, arguments...);
    return false;
}

} // namespace

// Defined here because destroying m_Fragment needs the complete FragmentRecording, which the
// header only declares.
SessionRecorder::SessionRecorder() = default;
SessionRecorder::~SessionRecorder() = default;

std::optional<std::string> SessionRecorder::Start(const std::string& sessionName) {
    SessionRecorder& recorder = EnsureBootstrapped();
    // A running session is left alone and its name returned, whatever name was asked for.
    if (WarnIfRecording())
        return recorder.m_SessionId;
    const bool hasStarted = recorder.StartSessionInternal(sessionName);
    // A refused start clears the preference too, so the next launch doesn't record.
    SetAutoStart(hasStarted);
    if (!hasStarted)
        return std::nullopt;
    // The session is open by now, so loading the default level leads to fragment 1, with the
    // progress already cleared.
    GameProgressController::ClearProgress(); // which reloads the progression
    GameProgressController::ClearSavedPosition();
    QuorinSceneManager::OpenDefaultLevel();
    return recorder.m_SessionId;
}

// Unlike Start, this gives no name while a session runs, and it leaves the auto-start preference
// as it is.
std::optional<std::string> SessionRecorder::ReRecord(const std::string& sessionName, int fragmentNumber) {
    if (WarnIfRecording() || !EnsureBootstrapped().StartReRecordInternal(sessionName, fragmentNumber))
        return std::nullopt;
    return sessionName;
}

void SessionRecorder::Stop() {
    // Needs no recorder, so Stop also cancels a recording that would begin at the next launch.
    SetAutoStart(false);
    if (const Ref<SessionRecorder> recorder = std::exchange(s_Instance, nullptr)) {
        recorder->StopSessionInternal();
        recorder->GetObject().Destroy();
    }
}

// The reason waits in m_NextEndReason until OnSceneLoaded closes the fragment with it. Without
// this call the change of scene counts as OpenScene.
void SessionRecorder::NotifySceneOpening(const std::string& targetSceneName) {
    if (IsRecording())
        s_Instance->m_NextEndReason =
            IsMenuOrLoader(targetSceneName) ? SceneEndReason::ToMenu : SceneEndReason::OpenScene;
}

// Keeps the progress, unlike Start. A failure leaves the preference at 1, so the next launch tries
// again.
void SessionRecorder::TryAutoStart() {
    if (Prefs::GetInt(AutoStartPrefKey) == 1)
        EnsureBootstrapped().StartSessionInternal("");
}

SessionRecorder& SessionRecorder::EnsureBootstrapped() {
    return s_Instance ? *s_Instance : *Object::Create("[SessionRecorder]")->Add<SessionRecorder>();
}

// Reads s_Instance unchecked, so CurrentRun::IsRecorded may be true only while a recorder exists.
bool SessionRecorder::WarnIfRecording() {
    if (IsRecording())
        Log::Warning("[REC] Already recording: {}", s_Instance->m_SessionId);
    return IsRecording();
}

void SessionRecorder::OnCreate() {
    // A second recorder goes before it subscribes. Its m_SessionId is empty, so its
    // StopSessionInternal doesn't touch the running session's flag.
    if (s_Instance)
        return GetObject().Destroy();
    s_Instance = this;
    GetObject().KeepAcrossScenes();
    Scenes::Loaded.Subscribe(this, &SessionRecorder::OnSceneLoaded);
}

void SessionRecorder::OnFrame() {
    Write(&FragmentRecording::WriteInputFrame);
}

void SessionRecorder::OnPhysicsStep() {
    Write(&FragmentRecording::WritePhysicsFrame);
}

// After a frame that was written in part, nothing further in that file could be read.
void SessionRecorder::Write(void (FragmentRecording::*frame)()) try {
    if (m_Fragment)
        (*m_Fragment.*frame)();
} catch (const std::exception& error) {
    Log::Error("[REC] Failed to write a frame: {}", error.what());
    // The file ends without a closing frame, as CloseFragment will find nothing to close. The
    // session itself stays open.
    m_Fragment.reset();
}

bool SessionRecorder::StartSessionInternal(std::string sessionName) {
    // The random suffix tells apart sessions that begin within the same second.
    if (sessionName.empty())
        sessionName = UtcTimeText("%Y-%m-%d_%H-%M-%S_") + ToLower(Format("{0:X8}", std::random_device()()));
    if (!StaysInside(sessionName))
        return Refuse("[REC] '{}' can't be the name of a session.", sessionName);
    const Path folder = AutoplayPaths::SessionDir(sessionName);
    std::error_code error;
    // For a folder that exists, create_directories gives false without an error, which is how the
    // two refusals are told apart.
    if (!std::filesystem::create_directories(folder, error))
        return error ? Refuse("[REC] Failed to create {}: {}", folder, error.message())
                     : Refuse("[REC] Session '{}' already exists at {}. Delete it before recording under this name.",
                              sessionName, folder);
    m_SessionId = sessionName;
    CurrentRun::IsRecorded = true;
    m_GlobalFragmentIndex = 0;
    Log::Info("[REC] Session started: {} -> {}", sessionName, folder);
    return true;
}

// The checks that can refuse all come before the session's fields are set, so a refusal leaves the
// recorder idle.
bool SessionRecorder::StartReRecordInternal(const std::string& sessionName, int fragmentNumber) {
    if (sessionName.empty())
        return Refuse("[REC] Re-record requires a session name.");
    if (fragmentNumber < 1)
        return Refuse("[REC] Invalid fragment number {0}; must be >= 1.", fragmentNumber);
    const Path folder = AutoplayPaths::SessionDir(sessionName);
    std::error_code error;
    if (!StaysInside(sessionName) || !std::filesystem::is_directory(folder, error))
        return Refuse("[REC] Session '{}' not found at {}.", sessionName, folder);
    const std::vector<Path> fragments = AutoplayFragments::InPlayOrder(folder);
    const auto fragment = std::ranges::find(fragments, fragmentNumber, AutoplayFragments::GetNumber);
    if (fragment == fragments.end())
        return Refuse("[REC] Fragment #{0} not found in session '{1}'.", fragmentNumber, sessionName);
    try {
        // The restored state comes from the old file's header, so the file may be deleted only
        // after this has succeeded. The temporary reader is gone by then.
        AutoplayFragments::RestoreState(FragmentReader(*fragment).Header());
    } catch (const std::exception& failure) {
        return Refuse("[REC] Failed to read fragment {0}: {1}", *fragment, failure.what());
    }
    if (!std::filesystem::remove(*fragment, error))
        return Refuse("[REC] Failed to delete fragment {0}: {1}", *fragment, error.message());

    m_SessionId = sessionName;
    CurrentRun::IsRecorded = true;
    // BeginFragmentNow counts up before it names the file: for fragment 7 this is 6, and the new
    // file is number 7 again.
    m_GlobalFragmentIndex = fragmentNumber - 1;
    m_SingleFragment = true;
    const std::string scene = AutoplayFragments::ResolveSceneName(*fragment);
    Log::Info("[REC] Re-recording fragment #{0} of '{1}' -> scene '{2}'.", fragmentNumber, sessionName, scene);
    QuorinSceneManager::OpenScene(scene);
    return true;
}

void SessionRecorder::StopSessionInternal() {
    // After Stop, OnDestroy comes here again, and the empty id makes that call do nothing. The
    // auto-start preference isn't touched here, so quitting the game keeps it.
    if (m_SessionId.empty())
        return;
    CloseFragment(SceneEndReason::Quit);
    m_SingleFragment = CurrentRun::IsRecorded = false;
    Log::Info("[REC] Session stopped: {}", std::exchange(m_SessionId, {}));
}

void SessionRecorder::OnSceneLoaded(const std::string& sceneName, SceneLoadMode mode) {
    // Noted before CloseFragment empties m_Fragment. The load that enters a re-recorded scene
    // finds no fragment and the session lives on; the load that leaves it finds one and ends the
    // session.
    const bool hadFragment = m_Fragment != nullptr;
    CloseFragment(std::exchange(m_NextEndReason, SceneEndReason::OpenScene));
    if (hadFragment && m_SingleFragment)
        StopSessionInternal();
    if (!m_SessionId.empty() && !sceneName.empty() && !IsMenuOrLoader(sceneName))
        Core::GameInitializer::Register(Core::InitLayer::LateInit, {this, &SessionRecorder::BeginFragmentNow});
}

void SessionRecorder::BeginFragmentNow() {
    // The session may have stopped since this was registered. A scene without a truck returns
    // before the index goes up, so it leaves no gap in the numbers.
    if (m_SessionId.empty() || !PlayerCar::ActiveInstance())
        return;
    const Ref<ProgressionLogic> progression = ContentManager::ProgressionLogic();
    const Ref<MissionKeeper> mission = progression ? progression->ActiveMission() : nullptr;
    const std::string name = AutoplayFragments::FileName(++m_GlobalFragmentIndex, Scenes::CurrentName(),
                                                         mission ? mission->Config()->MissionId : "");
    m_Fragment = std::make_unique<FragmentRecording>(AutoplayPaths::SessionDir(m_SessionId) / name);
    Log::Info("[REC] Fragment opened: {}", name);
}

// Moving the fragment out empties m_Fragment even if Close throws, so no frame can follow the
// closing one.
void SessionRecorder::CloseFragment(SceneEndReason reason) try {
    if (const std::unique_ptr<FragmentRecording> fragment = std::move(m_Fragment))
        fragment->Close(reason);
} catch (const std::exception& error) {
    Log::Error("[REC] Failed to write closing frame: {}", error.what());
}

} // namespace game::Autoplay
