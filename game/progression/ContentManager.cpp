#include "game/progression/ContentManager.h"

#include "engine/scene/Scenes.h"
#include "game/progression/content/ContentCollection.h"

namespace game {

DESCRIBE(ContentManager) {
    BASE(Component);
    FIELD(m_Content);
}

void ContentManager::OnCreate() {
    s_ActiveInstance = this;
}

std::span<const SceneData> ContentManager::AllScenes() {
    if (!s_ActiveInstance || !s_ActiveInstance->m_Content)
        return {};
    return s_ActiveInstance->m_Content->Scenes;
}

std::vector<std::string> ContentManager::GetAllSceneNames() {
    std::vector<std::string> names;
    for (const SceneData& scene : AllScenes())
        names.push_back(scene.SceneName);
    return names;
}

std::string ContentManager::GetSceneName(Ref<SceneConfig> targetSceneConfig) {
    if (!targetSceneConfig) {
        Log::Error("[ContentManager] GetSceneName:targetSceneConfig is null!");
        return "";
    }
    for (const SceneData& scene : AllScenes())
        if (scene.Config == targetSceneConfig)
            return scene.SceneName;
    Log::Error("Couldn't find scene for this config: {}", targetSceneConfig->Name());
    return "";
}

Ref<SceneConfig> ContentManager::FindSceneConfigWithPoi(std::string_view poiId) {
    for (const SceneData& scene : AllScenes())
        if (!poiId.empty() && scene.Config && scene.Config->FindPOI(poiId))
            return scene.Config;
    return nullptr;
}

std::vector<std::string> ContentManager::GetSceneGatesForCurrentScene() {
    std::vector<std::string> ids;
    for (const SceneData& scene : AllScenes())
        if (scene.Config && scene.SceneName == Scenes::CurrentName())
            std::ranges::copy(scene.Config->SceneGateIds(), std::back_inserter(ids));
    return ids;
}

const SceneGatePOI* ContentManager::GetSceneGatePOI(std::string_view id) {
    for (const SceneData& scene : AllScenes())
        if (scene.Config && scene.SceneName == Scenes::CurrentName())
            if (const SceneGatePOI* gate = scene.Config->FindSceneGate(id))
                return gate;
    Log::Error("Couldn't Find Scene Gate POI: {}", id);
    return nullptr;
}

std::string ContentManager::GetAddressKey(Ref<SceneConfig> sceneConfig, std::string_view targetPoi) {
    const bool isListed = sceneConfig && std::ranges::count(AllScenes(), sceneConfig, &SceneData::Config) > 0;
    const POI* point = isListed ? sceneConfig->FindPOI(targetPoi) : nullptr;
    return point ? point->Address_Key : "";
}

std::string ContentManager::GetAddressKey(std::string_view scenePoiPath, Ref<SceneConfig> fallbackSceneConfig) {
    const size_t slash = scenePoiPath.find('/');
    if (slash == std::string_view::npos)
        return GetAddressKey(fallbackSceneConfig, scenePoiPath);
    for (const SceneData& scene : AllScenes())
        if (scene.Config && scene.Config->Name() == scenePoiPath.substr(0, slash))
            return GetAddressKey(scene.Config, scenePoiPath.substr(slash + 1));
    return "";
}

} // namespace game
