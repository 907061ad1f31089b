/*
 * A change of scene usually starts with a fade, whose action calls OpenScene by name or by id.
 * That resets what belonged to the old scene and hands over to LoadSceneByName, which times the
 * load and keeps the platform in its fast-load mode until the engine reports the scene loaded. The
 * instance holds only the starting scene and the index of the current one; the static functions
 * look it up when they need it. A successful OpenScene sets the current name, while the index
 * comes from LocateScene or from the overload that takes an id.
 */
#include "game/session/QuorinSceneManager.h"

#include "engine/animation/Tweens.h"
#include "engine/scene/World.h"
#include "game/input/InputController.h"
#include "game/performance/PlatformPerformance.h"
#include "game/progression/ContentManager.h"
#include "game/progression/content/ContentCollection.h"
#include "game/session/points/OnScenePOI.h"
#include "game/session/replay/SessionPlayer.h"
#include "game/session/replay/SessionRecorder.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/ui/UIManager.h"
#include "game/ui/popups/PopupManager.h"

namespace game {

DESCRIBE(QuorinSceneManager) {
    BASE(Component);
    FIELD(m_StartingSceneName);
    FIELD(m_PreventDestructionOnLoad);
    STATE(m_CurrentSceneIndex);
    STATE(IsLeavingScene);
    STATE(CurrentSceneName);
    OPERATION(CurrentScene);
    OPERATION(EnteredFromSceneGate);
    OPERATION(IsWorldInteractionBlocked);
    OPERATION(OpenLevel);
    OPERATION(OpenMainMenu);
    OPERATION(OpenDefaultLevel);
    OPERATION(RestartScene);
    OPERATION_AS("OpenScene", static_cast<bool (*)(std::string, bool, bool)>(&OpenScene));
}

void QuorinSceneManager::ResetStatics() {
    CurrentSceneName.clear();
    m_EnteredFromSceneGate = IsLeavingScene = false;
}

void QuorinSceneManager::OnCreate() {
    // The first instance wins: a second one, brought in by a later scene, destroys itself before
    // it subscribes to anything.
    if (s_Instance && s_Instance != this) {
        GetObject().Destroy();
        return;
    }
    s_Instance = this;
    Scenes::Loaded.Subscribe(this, &QuorinSceneManager::OnSceneLoaded);
    if (m_PreventDestructionOnLoad)
        GetObject().KeepAcrossScenes();
    CurrentSceneName = Scenes::CurrentName();
}

void QuorinSceneManager::OnSceneLoaded(const std::string& sceneName, SceneLoadMode) {
    OnScenePOI::PromotePendingTeleportTarget(sceneName);
}

Ref<QuorinSceneManager> QuorinSceneManager::Instance() {
    Adopt(Search::IncludeInactive);
    return s_Instance;
}

bool QuorinSceneManager::LocateQuorinSceneManagerInstance() {
    Adopt(Search::ActiveOnly);
    return bool(s_Instance);
}

// Searches only while no instance is known. The name is taken over here as well, since an instance
// found this way may not have run OnCreate yet.
void QuorinSceneManager::Adopt(Search search) {
    if (s_Instance)
        return;
    s_Instance = World::FindFirst<QuorinSceneManager>(search);
    if (s_Instance)
        CurrentSceneName = Scenes::CurrentName();
}

bool QuorinSceneManager::HasInstanceOrComplain() {
    if (!Instance())
        Log::Error("Quorin Scene Manager is not initialized");
    return bool(s_Instance);
}

void QuorinSceneManager::LeaveScene(Delegate<void()> openScene, float fadeTime) {
    // The flag goes up before the fade starts, so a second request during the fade is dropped
    // together with its action.
    if (!std::exchange<bool>(IsLeavingScene, true))
        UIManager::TweenFade(true, std::move(openScene), fadeTime);
}

bool QuorinSceneManager::OpenScene(std::string sceneName, bool skipLocateScene, bool usesSceneGate) {
    // Checked before any state changes, so a refusal leaves the name, the index and the input of
    // the current scene as they were.
    if (!Scenes::CanLoad(sceneName)) {
        // Otherwise the player would sit before a black screen.
        if (std::exchange<bool>(IsLeavingScene, false) || UIManager::IsFadeOpaque())
            UIManager::TweenFade(false, nullptr, k_DefaultFadeTime);
        PopupManager::ShowWaiting();
        return false;
    }
    Autoplay::SessionRecorder::NotifySceneOpening(sceneName);
    Autoplay::SessionPlayer::NotifySceneOpening(sceneName);
    m_EnteredFromSceneGate = PlayerCar::UseFlyingStart = usesSceneGate;
    IsLeavingScene = false;
    Tweens::Clear();
    InputController::ClearInput();
    // The id overload skips this because it stores the index itself: a lookup by name yields
    // k_UnregisteredId for a menu outside the content's list, and k_MainMenuId would be lost.
    if (!skipLocateScene)
        LocateScene(sceneName);
    CurrentSceneName = sceneName;
    // Must follow the assignment above, as the test compares the new name with the menu's. Without
    // a content manager the menu's name is empty and there is nothing to compare with.
    if (ContentManager::ActiveInstance() && IsCurrentSceneMainMenu())
        CameraZoom::ResetUserOffset();
    LoadSceneByName(sceneName);
    return true;
}

void QuorinSceneManager::OpenScene(int id) {
    if (HasInstanceOrComplain() && OpenScene(GetSceneName(id), true, false))
        s_Instance->m_CurrentSceneIndex = id;
}

void QuorinSceneManager::OpenDefaultLevel() {
    if (HasInstanceOrComplain())
        OpenScene(s_Instance->m_StartingSceneName);
}

void QuorinSceneManager::RestartScene() {
    // The menu's id, -1, passes this test too, so the menu restarts by id; only -5 falls through
    // to the name.
    if (Instance() && s_Instance->m_CurrentSceneIndex != k_UnregisteredId)
        return OpenScene(s_Instance->m_CurrentSceneIndex);
    Log::Warning("Scene, which has been restarted, hasn't been registered in Content Manager or the list of scenes");
    OpenScene(Scenes::CurrentName());
}

void QuorinSceneManager::LoadSceneByName(const std::string& sceneName) {
    s_LoadStartTime = {};
    PlatformPerformance::BeginFastLoad();
    // If a load is requested before the last one has finished, this leaves one handler subscribed
    // instead of two.
    Scenes::Loaded.Unsubscribe(&OnLoadFinished);
    Scenes::Loaded.Subscribe(&OnLoadFinished);
    Scenes::Load(sceneName);
}

void QuorinSceneManager::OnLoadFinished(const std::string& sceneName, SceneLoadMode) {
    Scenes::Loaded.Unsubscribe(&OnLoadFinished);
    PlatformPerformance::EndFastLoad();
    Log::Info("Scene {0} loaded in {1:F2} s", sceneName, s_LoadStartTime.Seconds());
}

std::string QuorinSceneManager::MainMenuSceneName() {
    const auto manager = ContentManager::ActiveInstance();
    return manager && manager->Content() ? manager->Content()->MenuScene.SceneName : "";
}

void QuorinSceneManager::LocateScene(std::string_view sceneName) {
    if (Instance())
        s_Instance->m_CurrentSceneIndex = GetSceneID(sceneName);
}

std::string QuorinSceneManager::GetSceneName(int id) {
    const auto names = GetAllScenesNames();
    // With four scenes, ids 0 to 3 pick from the list and -1 gives the menu; 4 or -5 is logged and
    // gives an empty name.
    if (id >= 0 && id < std::ssize(names))
        return names[id];
    if (id == k_MainMenuId)
        return MainMenuSceneName();
    Log::Error("The scene with id [id == {0} ] wasn't be able to be loaded", id);
    return {};
}

int QuorinSceneManager::GetSceneID(std::string_view sceneName) {
    const auto names = GetAllScenesNames();
    const auto found = std::ranges::find(names, sceneName);
    return found == names.end() ? k_UnregisteredId : int(found - names.begin());
}

std::vector<std::string> QuorinSceneManager::GetAllScenesNames() {
    return ContentManager::GetAllSceneNames();
}

} // namespace game
