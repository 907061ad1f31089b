// The content check of whole scenes: none may lack what the game expects to find, gates come in pairs, and points lie
// where the story takes them to be.
#include "engine/scene/Assets.h"
#include "engine/scene/ContentCheck.h"
#include "engine/scene/Validation.h"
#include "game/progression/content/ContentCollection.h"
#include "game/session/points/OnSceneGatePOI.h"
#include "game/session/points/OnScenePOI.h"
#include "game/truck/PlayerCar.h"

namespace game {

namespace {

constexpr std::array k_NeededEverywhere{"GameInitializer",  "GameInitializerLauncher", "QuorinSceneManager",
                                        "ContentManager",   "InputController",         "UIManager",
                                        "CarPartsDatabase", "GameProgressController",  "Camera"};
constexpr std::array k_NeededInValleys{"PlayerCar",      "InitialCarSpawnPoint",    "CommonObjectReferences",
                                       "GameplayAssets", "SceneBrightnessProvider", "CameraZoom"};

void RequireComponents(Validation& validation, std::span<const char* const> classNames) {
    const auto components = validation.scene->FindAllInChildren<Component>(Search::IncludeInactive);
    for (const std::string_view name : classNames)
        if (std::ranges::none_of(components, [&](const auto& component) { return component->Type()->Name() == name; }))
            validation.Error("the scene {} has no {}", validation.sceneName, name);
}

void CheckGates(Validation& validation, const SceneConfig& config) {
    const auto gates = validation.scene->FindAllInChildren<OnSceneGatePOI>(Search::IncludeInactive);
    for (const Ref<OnSceneGatePOI>& gate : gates) {
        const SceneGatePOI* record = config.FindSceneGate(gate->ID());
        if (!record || !record->TargetConfig || record->ValidateGateWarningVisible())
            validation.ErrorAt(gate->Source(), "the gate \"{}\" has no partner", gate->ID());
    }
    for (const SceneGatePOI& record : config.SceneGates)
        if (std::ranges::none_of(gates, [&](const auto& gate) { return gate->ID() == record.Id; }))
            validation.Error("the scene {} has no gate \"{}\" to arrive at", validation.sceneName, record.Id);
}

// Whoever adds or moves a point is told here what to write.
void CheckPoints(Validation& validation, const SceneConfig& config) {
    const auto check = [&](const auto& point) {
        const Ref<Object> place = validation.scene->FindChild("Land/Places/" + point.Id);
        const Vec3 at = place ? place->Position() : point.PositionOnScene;
        if (Distance(point.PositionOnScene, at) > 1)
            validation.ErrorAt(config.Source(), "\"{}\" lies at [{:F1}, {:F1}, {:F1}]", point.Id, at.x, at.y, at.z);
    };
    std::ranges::for_each(config.POIs, check);
    std::ranges::for_each(config.SceneGates, check);

    const auto points = validation.scene->FindAllInChildren<OnScenePOI>(Search::IncludeInactive);
    for (const POI& record : config.POIs)
        if (std::ranges::none_of(points, [&](const auto& point) { return point->ID() == record.Id; }))
            validation.Error("the scene {} has no point \"{}\"", validation.sceneName, record.Id);

    // What names no point of the land is a child of its own, and lies at the land's origin.
    if (const Ref<Object> places = validation.scene->FindChild("Land/Places"))
        for (const Ref<Object>& place : places->Children())
            if (place->LocalPosition() == Vec3(0))
                validation.Error("the land of {} has no point \"{}\"", validation.sceneName, place->Name());
}

void CheckScene(Validation& validation) {
    bool isListed = false;
    for (const Ref<ContentCollection>& content : Assets::LoadAll<ContentCollection>()) {
        if (content->MenuScene.SceneName == validation.sceneName)
            RequireComponents(validation, k_NeededEverywhere);
        for (const SceneData& valley : content->Scenes) {
            if (valley.SceneName != validation.sceneName)
                continue;
            isListed = true;
            RequireComponents(validation, k_NeededEverywhere);
            RequireComponents(validation, k_NeededInValleys);
            if (!valley.Config)
                continue;
            CheckGates(validation, *valley.Config);
            CheckPoints(validation, *valley.Config);
        }
    }
    if (!isListed && validation.scene->FindInChildren<PlayerCar>(Search::IncludeInactive))
        validation.Error("the story's content doesn't list the valley {}", validation.sceneName);
}

void RegisterSceneCheck() {
    ContentCheck::SceneChecked.Subscribe(&CheckScene);
}

STARTUP_HOOK(Registration, RegisterSceneCheck);

} // namespace

} // namespace game
