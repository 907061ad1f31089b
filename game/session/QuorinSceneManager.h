// Every change of scene goes through here: fading out, resetting tweens and input, loading, and knowing where we are.
#pragma once

#include "engine/core/Stopwatch.h"
#include "engine/scene/Scenes.h"
#include "game/foundation/CurrentRun.h"
#include "game/ui/Turn.h"

namespace game {

class QuorinSceneManager : public Component {
    DESCRIBED(QuorinSceneManager)

    // A scene's id is its place in the content's list, or one of these.
    static constexpr int k_MainMenuId = -1;
    static constexpr int k_UnregisteredId = -5;
    static constexpr float k_DefaultFadeTime = -1;

    static Ref<QuorinSceneManager> Instance();
    static bool LocateQuorinSceneManagerInstance();

    // Fades to black, then runs the action, which should open a scene. Ignored while a scene is being left already.
    static void LeaveScene(Delegate<void()> openScene, float fadeTime = k_DefaultFadeTime);

    // False if the scene can't be loaded: the current one then goes on.
    static bool OpenScene(std::string sceneName, bool skipLocateScene = false, bool usesSceneGate = false);
    static void OpenScene(int id);
    static void OpenLevel(int id) { OpenScene(id); }
    static void OpenMainMenu() { OpenScene(k_MainMenuId); }
    static void OpenDefaultLevel();
    static void RestartScene();
    // Only the load, with its time in the log.
    static void LoadSceneByName(const std::string& sceneName);

    static bool EnteredFromSceneGate() { return m_EnteredFromSceneGate; }
    static bool IsWorldInteractionBlocked() { return Turn::IsRunEnding(); }
    static std::string MainMenuSceneName();
    static bool IsCurrentSceneMainMenu() { return CurrentSceneName == MainMenuSceneName(); }
    static const std::string& CurrentScene() { return Scenes::CurrentName(); }

    static void LocateScene(std::string_view sceneName);
    static std::string GetSceneName(int id);
    static int GetSceneID(std::string_view sceneName);
    static std::vector<std::string> GetAllScenesNames();
    std::vector<std::string> GetAllSceneNames() const { return GetAllScenesNames(); }

    static inline auto& IsLeavingScene = Turn::IsLeavingScene;
    static inline auto& CurrentSceneName = CurrentRun::SceneName;

    static void ResetStatics();
    void OnCreate() override;

private:
    static void Adopt(Search search);
    static bool HasInstanceOrComplain();
    static void OnLoadFinished(const std::string& sceneName, SceneLoadMode mode);
    void OnSceneLoaded(const std::string& sceneName, SceneLoadMode mode);

    std::string m_StartingSceneName;
    bool m_PreventDestructionOnLoad = true;

    static inline Ref<QuorinSceneManager> s_Instance;
    static inline PerRun<bool> m_EnteredFromSceneGate = false;
    static inline Stopwatch s_LoadStartTime;
    int m_CurrentSceneIndex = k_UnregisteredId;
};

} // namespace game
