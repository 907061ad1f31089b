// The one asset that lists every scene and story record, and answers questions about how they hang together.
#pragma once

#include "game/progression/content/DialogConfig.h"
#include "game/progression/content/MissionConfig.h"
#include "game/progression/content/VariableConfig.h"

namespace game {

class ContentCollection : public Asset {
    DESCRIBED(ContentCollection)

    // The time to beat between two fast-travel points, in both directions.
    struct FastTravelRoute {
        DESCRIBED(FastTravelRoute)
        float Time() const { return float(Minutes) * 60 + Seconds; }

        std::string From;
        std::string To;
        int Minutes = 10;
        float Seconds = 0;
    };

    std::vector<Ref<VariableConfig>> AllVariables() const;
    std::vector<const POI*> GetFastTravelPOIs() const;
    // The path is "SceneConfig/Point", or a point of the fallback scene. Null unless a listed scene has it.
    const POI* FindPOI(std::string_view scenePoiPath, Ref<SceneConfig> fallbackSceneConfig) const;

    // The missions that lead to this one, each after those that reveal it.
    std::vector<Ref<MissionConfig>> GetRevealChain(Ref<MissionConfig> mission) const;
    std::vector<Ref<MissionConfig>> GetSideMissionsInRevealOrder() const;
    Ref<MissionConfig> FindCollectibleGiver(Ref<CollectibleConfig> collectible) const;
    Ref<DialogConfig> FindCollectibleGiverDialog(Ref<CollectibleConfig> collectible) const;

    // All steps of the reveal chain, then the mission's own below the index.
    void ForEachStepBefore(Ref<MissionConfig> mission, int stepIndex,
                           const std::function<void(const MissionStep&)>& action) const;
    std::vector<std::string> CollectCarPartsToUnlockBefore(Ref<MissionConfig> mission, int stepIndex) const;

    int IndexOf(Ref<MissionConfig> mission) const; // -1 when it isn't listed

    void Validate(Validation& validation) override;

    SceneData MenuScene;
    std::vector<SceneData> Scenes; // a scene's place here is its content index
    std::vector<Ref<SceneConfig>> FogOnlyScenes;
    std::vector<Ref<MissionConfig>> Missions; // in story order
    Ref<Asset> ForceSaveLoadout;              // a text for developers
    std::vector<Ref<DialogConfig>> Dialogs;
    std::vector<Ref<DialogConfig>> LoreDialogs;
    std::vector<Ref<VariableConfig>> Variables;
    std::vector<Ref<VariableConfig>> ZiderVariables;
    std::vector<Ref<CollectibleConfig>> Collectibles;
    float FastTravelDefaultSeconds = 600;
    std::vector<FastTravelRoute> FastTravelRoutes;
};

} // namespace game
