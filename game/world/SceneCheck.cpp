// The content check of whole scenes: none may lack what the game expects to find, gates come in pairs, points lie where
// the story takes them to be, and whoever goes on the ground does.
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsQuery.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Assets.h"
#include "engine/scene/ContentCheck.h"
#include "engine/scene/SplineContainer.h"
#include "engine/scene/Validation.h"
#include "game/progression/content/ContentCollection.h"
#include "game/session/points/OnSceneGatePOI.h"
#include "game/session/points/OnScenePOI.h"
#include "game/truck/PlayerCar.h"
#include "game/world/creatures/NPCController.h"
#include "game/world/creatures/SimpleSplineAnimal.h"
#include "game/world/enemies/BossSpawner.h"

namespace game {

namespace {

// Names are compared as text with those of the components' types, so a class that is renamed must
// be renamed here too.
constexpr std::array k_NeededEverywhere{"GameInitializer",  "GameInitializerLauncher", "QuorinSceneManager",
                                        "ContentManager",   "InputController",         "UIManager",
                                        "CarPartsDatabase", "GameProgressController",  "Camera"};
constexpr std::array k_NeededInValleys{"PlayerCar",      "InitialCarSpawnPoint",    "CommonObjectReferences",
                                       "GameplayAssets", "SceneBrightnessProvider", "CameraZoom"};

// Gathers the scene's components once, inactive ones included, and reports each listed name that
// none of them bears.
void RequireComponents(Validation& validation, std::span<const char* const> classNames) {
    const auto components = validation.scene->FindAllInChildren<Component>(Search::IncludeInactive);
    for (const std::string_view name : classNames)
        if (std::ranges::none_of(components, [&](const auto& component) { return component->Type()->Name() == name; }))
            validation.Error("the scene {} has no {}", validation.sceneName, name);
}

// Compares both ways by ID: each gate in the scene needs a record with a target, and each record
// needs a gate in the scene.
void CheckGates(Validation& validation, const SceneConfig& config) {
    const auto gates = validation.scene->FindAllInChildren<OnSceneGatePOI>(Search::IncludeInactive);
    for (const Ref<OnSceneGatePOI>& gate : gates) {
        const SceneGatePOI* record = config.FindSceneGate(gate->ID());
        // The record is tested first, as the other two conditions read from it.
        if (!record || !record->TargetConfig || record->ValidateGateWarningVisible())
            validation.ErrorAt(gate->Source(), "the gate \"{}\" has no partner", gate->ID());
    }
    for (const SceneGatePOI& record : config.SceneGates)
        if (std::ranges::none_of(gates, [&](const auto& gate) { return gate->ID() == record.Id; }))
            validation.Error("the scene {} has no gate \"{}\" to arrive at", validation.sceneName, record.Id);
}

// Whoever adds or moves a point is told here what to write.
void CheckPoints(Validation& validation, const SceneConfig& config) {
    // A point without a place in the land is compared with itself, so its distance is 0 and it
    // passes here. Up to 1 m is let through: a record 0.8 m off stays silent, one 1.2 m off is
    // reported with the place's position.
    const auto check = [&](const auto& point) {
        const Ref<Object> place = validation.scene->FindChild("Land/Places/" + point.Id);
        const Vec3 at = place ? place->Position() : point.PositionOnScene;
        if (Distance(point.PositionOnScene, at) > 1)
            validation.ErrorAt(config.Source(), "\"{}\" lies at [{:F1}, {:F1}, {:F1}]", point.Id, at.x, at.y, at.z);
    };
    std::ranges::for_each(config.POIs, check);
    std::ranges::for_each(config.SceneGates, check);

    // Gates are left out here, as CheckGates looks for theirs.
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

// Whoever goes on the ground has heights of its own, which stay behind when the land is changed.
void CheckHeights(Validation& validation) {
    // k_Most bounds both depth and height; k_Leap replaces it only as the greatest height of route
    // knots. A ray starts k_Reach above the point and ends as far below it, so ground further off
    // than 30 m counts as none.
    constexpr float k_Most = 0.25f, k_Leap = 1.5f, k_Reach = 30; // m
    const auto check = [&](const Component& who, const Vec3& point, float highest = k_Most) {
        std::array<CastHit, 4> floors;
        // Infinity stands until a floor is hit, and fails the test below as too high. For a point
        // at 12 m with ground at 11.9 and a bridge at 17, the heights are 0.1 and -5, and 0.1 is
        // kept.
        float height = k_Infinity; // over the nearest, for a bridge lies above other ground
        for (const CastHit& floor : PhysicsQuery::RayAll(point + k_Reach * k_Up, -k_Up, 2 * k_Reach, floors))
            if (std::abs(point.y - floor.point.y) < std::abs(height))
                height = point.y - floor.point.y;
        if (height >= -k_Most && height <= highest)
            return;
        // Infinity means that the ray met no floor, so there is no height to print.
        const std::string fault = height == k_Infinity
                                      ? "off the land"
                                      : Format("{:F2} m in the {}", std::abs(height), height < 0 ? "earth" : "air");
        validation.ErrorAt(who.Source(), "{} is {} at [{:F1}, {:F1}, {:F1}]", who.GetObject().PathName(), fault,
                           point.x, point.y, point.z);
    };

    const Object& scene = *validation.scene;
    // Has to run before the checks, whose rays need this ground to hit.
    for (const auto& floor : scene.FindAllInChildren<Collider>(Search::IncludeInactive))
        if (floor->GetObject().GetLayer() == Layer::Ground)
            floor->OnEnable(); // the scene is asleep; whoever frees it takes them out again
    for (const auto& figure : scene.FindAllInChildren<MeshRenderer>(Search::IncludeInactive))
        if (figure->GetObject().Tag() == "Creature")
            check(*figure, figure->GetObject().Position());
    // Besides where it stands, each target that either horn can send it to is checked.
    for (const auto& animal : scene.FindAllInChildren<NPCController>(Search::IncludeInactive)) {
        check(*animal, animal->GetObject().Position());
        for (const auto* actions : {&animal->ActionsForSmallHorn, &animal->ActionsForBigHorn})
            for (const auto& action : *actions)
                for (const Vec3& target : action.Targets)
                    check(*animal, animal->TransformTarget(target, false));
    }
    // Knots are kept in the route's own space, so they are taken to the world first. Either route
    // may be missing. An error names the route's object, not the animal's.
    for (const auto& animal : scene.FindAllInChildren<SimpleSplineAnimal>(Search::IncludeInactive))
        for (const auto& route : {animal->splineRoute, animal->splineRouteReturn})
            if (route)
                for (const Vec3& knot : route->Local().Knots())
                    check(*route, route->GetObject().PointToWorld(knot), k_Leap);
    // Tests each pose in Locations, so every bad one gets an error of its own.
    for (const auto& spawner : scene.FindAllInChildren<BossSpawner>(Search::IncludeInactive))
        if (spawner->BossType == BossSpawner::BasicBossType::Car) // a train takes to its rails
            for (int pose = 0; pose < std::ssize(spawner->Locations); ++pose)
                check(*spawner, spawner->GetWorldLocation(pose));
}

// Holds the scene against all content collections. A menu scene needs the common components alone,
// a valley also those of valleys. Gates, points and heights are checked only for a valley with a
// Config.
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
            CheckHeights(validation);
        }
    }
    // A truck marks a scene as a valley, so it must be listed as one; a scene without a truck
    // passes unlisted. Only valleys set isListed, so a menu scene with a truck is reported as
    // well.
    if (!isListed && validation.scene->FindInChildren<PlayerCar>(Search::IncludeInactive))
        validation.Error("the story's content doesn't list the valley {}", validation.sceneName);
}

// Startup only subscribes; CheckScene runs when SceneChecked is raised.
void RegisterSceneCheck() {
    ContentCheck::SceneChecked.Subscribe(&CheckScene);
}

STARTUP_HOOK(Registration, RegisterSceneCheck);

} // namespace

} // namespace game
