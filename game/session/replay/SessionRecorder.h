// Records a play session: one fragment for every visit to a scene that has the player's truck.
#pragma once

#include "engine/scene/Scenes.h"
#include "game/foundation/CurrentRun.h"
#include "game/session/replay/format/ReplayFrame.h"

namespace game::Autoplay {

class FragmentRecording;

class SessionRecorder final : public Component {
    DESCRIBED(SessionRecorder)

    // 1 from Start until Stop: a game that starts meanwhile goes on recording, under a new name.
    static constexpr std::string_view AutoStartPrefKey = "Autoplay.AutoStart";

    SessionRecorder();
    ~SessionRecorder() override;

    static Ref<SessionRecorder> Instance() { return s_Instance; }
    static bool IsRecording() { return CurrentRun::IsRecorded; }

    // Both give the session's name, or none if they fail. Start begins a new game; without a name it makes one up.
    static std::optional<std::string> Start(const std::string& sessionName);
    static std::optional<std::string> ReRecord(const std::string& sessionName, int fragmentNumber);
    static void Stop();

    static void NotifySceneOpening(const std::string& targetSceneName);
    static void TryAutoStart();

private:
    static SessionRecorder& EnsureBootstrapped();
    static bool WarnIfRecording();

    void OnCreate() override;
    void OnFrame() override;
    void OnPhysicsStep() override;
    void OnApplicationQuit() override { StopSessionInternal(); }
    void OnDestroy() override { StopSessionInternal(); }

    bool StartSessionInternal(std::string sessionName);
    bool StartReRecordInternal(const std::string& sessionName, int fragmentNumber);
    void StopSessionInternal();
    void OnSceneLoaded(const std::string& sceneName, SceneLoadMode mode);
    void BeginFragmentNow();
    void Write(void (FragmentRecording::*frame)());
    void CloseFragment(SceneEndReason reason);

    static inline Ref<SessionRecorder> s_Instance;

    std::string m_SessionId;       // empty while idle
    int m_GlobalFragmentIndex = 0; // of the last one begun
    bool m_SingleFragment = false;
    SceneEndReason m_NextEndReason = SceneEndReason::OpenScene;
    std::unique_ptr<FragmentRecording> m_Fragment;
};

} // namespace game::Autoplay
