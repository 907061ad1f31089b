// The content check of whole scenes: none may lack what the game expects to find, and gates come in pairs.
#include "engine/scene/Assets.h"
#include "engine/scene/ContentCheck.h"
#include "engine/scene/Validation.h"
#include "game/progression/content/ContentCollection.h"
#include "game/session/points/OnSceneGatePOI.h"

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

void CheckScene(Validation& validation) {
    for (const Ref<ContentCollection>& content : Assets::LoadAll<ContentCollection>()) {
        if (content->MenuScene.SceneName == validation.sceneName)
            RequireComponents(validation, k_NeededEverywhere);
        for (const SceneData& valley : content->Scenes) {
            if (valley.SceneName != validation.sceneName)
                continue;
            RequireComponents(validation, k_NeededEverywhere);
            RequireComponents(validation, k_NeededInValleys);
            if (valley.Config)
                CheckGates(validation, *valley.Config);
        }
    }
}

void RegisterSceneCheck() {
    ContentCheck::SceneChecked.Subscribe(&CheckScene);
}

STARTUP_HOOK(Registration, RegisterSceneCheck);

} // namespace

} // namespace game
