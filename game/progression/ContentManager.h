// The way to the authored content and to the progression of the current save. Every scene but the preloader has one.
#pragma once

#include "game/progression/ProgressionLogic.h"
#include "game/progression/content/SceneConfig.h"

namespace game {

class ContentCollection;
class MissionConfig;
struct MissionStep;

class ContentManager : public Component {
    DESCRIBED(ContentManager)

    static Ref<ContentManager> ActiveInstance() { return s_ActiveInstance; }
    Ref<ContentCollection> Content() const { return m_Content; }

    // It outlives scenes. None until the first manager has been created.
    static Ref<game::ProgressionLogic> ProgressionLogic();
    // Drops what wasn't saved. The scene's points keep their old states, so follow it with a scene load.
    static void ReloadProgressionFromPrefs();
    void SaveProgressionToPrefs(); // doesn't flush the store
    // A save may be older than a part that one of its finished steps or talks now unlocks.
    static void RestoreMissedCarPartUnlocks();

    // Without a manager the look-ups answer as if the content were empty.
    static std::span<const Ref<MissionConfig>> GetAllMissions();
    static std::vector<std::string> GetAllSceneNames();
    static std::string GetSceneName(Ref<SceneConfig> targetSceneConfig);
    static Ref<SceneConfig> FindSceneConfigWithPoi(std::string_view poiId);
    static std::vector<std::string> GetSceneGatesForCurrentScene();
    static const SceneGatePOI* GetSceneGatePOI(std::string_view id); // of the current scene

    // Translation keys; empty when there is none. A path is "SceneConfig/Point", or a point of the fallback scene.
    static std::string GetAddressKey(Ref<SceneConfig> sceneConfig, std::string_view targetPoi);
    static std::string GetAddressKey(std::string_view scenePoiPath, Ref<SceneConfig> fallbackSceneConfig);
    static std::string GetAddressKey(const MissionStep* step);
    static std::string GetAddressFromKey(Ref<MissionConfig> mission);

    static void OnLoad();
    void OnCreate() override;

private:
    void OnFrame() override;
    void InitializeProgressionLogicForSaveGame();
    void InitializeProgressionLogicPerScene();
    static std::span<const SceneData> AllScenes();

    static inline Ref<ContentManager> s_ActiveInstance;
    static std::unique_ptr<game::ProgressionLogic> s_ProgressionLogic;

    Ref<ContentCollection> m_Content;
};

} // namespace game
