// Replays a recorded session: opens the scene of each fragment and plays it there, and at the end tells the frame rate.
#pragma once

#include "engine/core/Files.h"
#include "engine/scene/Scenes.h"
#include "game/foundation/CurrentRun.h"
#include "game/session/replay/PlaybackStats.h"

namespace game::Autoplay {

class FragmentPlayback;
class FrameStream;

class SessionPlayer final : public Component {
    DESCRIBED(SessionPlayer)

    SessionPlayer();
    ~SessionPlayer() override;

    static bool IsPlaying() { return CurrentRun::IsReplayed; }
    // False if there is no such session. Fragments count from 1; with `cascade` it goes on through those that follow.
    static bool Play(const std::string& sessionId, int startFragment, bool cascade);
    static void Stop();

    static void NotifySceneOpening(const std::string& sceneName);

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnApplicationQuit() override { StopInternal(); }

    bool PlayInternal(const std::string& sessionId, int startFragment);
    bool StartFromDirectory(const Path& folder, int startFragment);
    void LoadFragment(size_t index, bool restoreState, bool openScene);
    void OnSceneLoaded(const std::string& sceneName, SceneLoadMode mode);
    void BeginFragmentPlayback();
    Routine PhysicsLoop();
    void AdvanceIfEnded();
    bool HasNext() const { return m_FragmentIndex + 1 < m_Fragments.size(); }
    void EndFragment();
    void StopInternal();
    Routine ShowStats(std::string text);

    static inline Ref<SessionPlayer> s_Instance;

    std::string m_SessionId;
    bool m_Playing = false, m_Cascade = false;
    int m_PrepareToken = 0; // tells an unpacking that is still wanted from an earlier one
    std::vector<Path> m_Fragments;
    size_t m_FragmentIndex = 0;
    std::optional<std::string> m_AwaitedScene;
    std::unique_ptr<FrameStream> m_Frames;
    std::unique_ptr<FragmentPlayback> m_Playback; // none while a scene loads
    RoutineHandle m_PhysicsRoutine;
    std::optional<float> m_OriginalFixedDeltaTime;
    PlaybackStats m_Stats;
};

} // namespace game::Autoplay
