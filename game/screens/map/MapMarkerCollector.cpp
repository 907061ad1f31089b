/*
 * Gathers markers from the content, the progression, the dropped cargo and the truck into one
 * list. The helpers each append to that list, and the public methods choose which of them run and
 * in what order. The order matters in places: starting dialogs look at the markers already there,
 * and the list for fast travel is filtered before the truck joins it. Every marker added here has
 * a scene, which MapInstance relies on when it places one. Filtering by discovered scene or by
 * sheet is left to the map.
 */
#include "game/screens/map/MapMarkerCollector.h"

#include "engine/scene/Scenes.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/progression/content/ContentCollection.h"
#include "game/screens/map/EditorMapController.h"
#include "game/truck/PlayerCar.h"

namespace game {

namespace {

using Markers = MapMarkerCollector::Markers;

void TryAddPoint(Ref<SceneConfig> scene, const std::string& id, MapMarkerKind kind, ContractorKey contractor,
                 const MissionConfig& mission, Markers& markers) {
    // A missing scene, an empty id or a point that the scene doesn't have adds nothing, so callers
    // pass on their data untested.
    if (const POI* point = scene && !id.empty() ? scene->FindPOI(id) : nullptr)
        markers.push_back({kind, scene, point->MapPosition(), point->Id, contractor, mission.IsSideMission});
}

void CollectActiveMissionSteps(const MissionKeeper& mission, Markers& markers) {
    const Ref<MissionConfig> config = mission.Config();
    if (!config)
        return;
    // Several steps can be active at once, and each with a valid point gets its own marker.
    mission.ForeachActiveStep([&](int, const MissionStep& step) {
        const ContractorKey contractor = step.GetMapMarkerContractor(step.GetContractorTo(config->ContractorTo));
        TryAddPoint(step.SceneConfig, step.POI, MapMarkerKind::MissionTo, contractor, *config, markers);
    });
}

void CollectAvailableMissionPickups(const ProgressionLogic& logic, Markers& markers) {
    for (const Ref<MissionKeeper> mission : logic.GetAllRevealedMissions()) {
        const Ref<MissionConfig> config = mission->Config();
        // Only missions exactly in this state count, so one that has moved on loses its pickup
        // marker. The config is tested before its steps are read, and the first step below needs
        // the list not to be empty.
        if (mission->State() != MissionKeeperState::RevealedInJournal || logic.IsMissionInvalidated(mission) ||
            logic.IsMaskedByProgression(mission) || !config || config->Steps.empty())
            continue;
        // The pickup lies at the first step's point, but shows the contractor the mission comes
        // from.
        const MissionStep& step = config->Steps[0];
        TryAddPoint(step.SceneConfig, step.POI, MapMarkerKind::MissionFrom,
                    step.GetMapMarkerContractor(config->ContractorFrom), *config, markers);
    }
}

// Only at points that have no marker yet.
void CollectMissionStartingDialogs(const ContentCollection& content, const ProgressionLogic& logic, Markers& markers) {
    for (const Ref<MissionConfig>& mission : content.Missions) {
        const Ref<DialogConfig> dialog = mission ? mission->StartDialog() : nullptr;
        if (!dialog || !logic.IsMissionAwaitingStartDialog(logic.GetMission(mission->MissionId)))
            continue;
        const auto& [scene, id] = dialog->POI;
        // Both scene and id must match. A pickup collected earlier thus wins over a dialog at the
        // same point, and of two dialogs there the first in the content's order wins.
        if (std::ranges::none_of(markers, [&](const MapMarker& it) { return it.Scene == scene && it.PoiId == id; }))
            TryAddPoint(scene, id, MapMarkerKind::MissionFrom, mission->ContractorFrom, *mission, markers);
    }
}

// A running mission hides all the others: only its active steps are listed. With neither a mission
// nor progression the list is empty.
Markers CollectForMission(const ContentCollection& content, Ref<MissionKeeper> activeMission) {
    Markers markers;
    if (activeMission) {
        CollectActiveMissionSteps(*activeMission, markers);
    } else if (const Ref<ProgressionLogic> logic = ContentManager::ProgressionLogic()) {
        CollectAvailableMissionPickups(*logic, markers);
        CollectMissionStartingDialogs(content, *logic, markers);
        // Markers of one kind share a container, where later ones are drawn over earlier ones.
        // Story A, side B, story C become B, A, C. This has to follow both collectors, as either
        // may add side missions.
        std::ranges::stable_partition(markers, &MapMarker::SideMission); // so that the story's lie on top
    }
    return markers;
}

void CollectExtras(const ContentCollection& content, Markers& markers) {
    constexpr std::pair<POIExtras, MapMarkerKind> k_Services[] = {{POIExtras::Garage, MapMarkerKind::Garage},
                                                                  {POIExtras::Scrapyard, MapMarkerKind::Scrapyard},
                                                                  {POIExtras::Exchange, MapMarkerKind::Exchange},
                                                                  {POIExtras::FastTravel, MapMarkerKind::FastTravel}};
    const Ref<ProgressionLogic> logic = ContentManager::ProgressionLogic();
    // Without progression everything is known. A fast travel stop must be both revealed and
    // discovered; for the other services being revealed is enough.
    const auto isKnown = [&](const POI& point, POIExtras service) {
        return !logic || (logic->IsPOIExtrasRevealed(point) &&
                          (service != POIExtras::FastTravel || logic->IsFastTravelDiscovered(point.Id)));
    };
    // A point with several services gets a marker for each, with the same place and id; only the
    // kind tells them apart.
    for (const SceneData& scene : content.Scenes)
        if (scene.Config)
            for (const POI& point : scene.Config->POIs)
                for (const auto& [service, kind] : k_Services)
                    if (point.HasExtras(service) && isKnown(point, service))
                        markers.push_back({kind, scene.Config, point.MapPosition(), point.Id});
}

void CollectDroppedPackages(Ref<ContentCollection> content, Markers& markers) {
    // A package whose scene isn't in the content is left out, since its position couldn't be
    // converted.
    for (const auto& package : GeneralCargoController::GetAllDroppedPackages())
        if (const Ref<SceneConfig> scene = MapMarkerCollector::ResolveSceneConfig(content, package->SceneName))
            markers.push_back({package->IsScrapSource() ? MapMarkerKind::DroppedScrap : MapMarkerKind::DroppedPackage,
                               scene, package->RealPosition, package->PackageId});
}

void CollectPlayerCar(Ref<ContentCollection> content, Markers& markers) {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    // No truck means no scene either, so the truck is read only if there is one. The marker's id
    // stays empty, which is how MapInstance::FindMarker finds it by kind alone.
    if (const Ref<SceneConfig> scene = MapMarkerCollector::ResolvePlayerCarScene(content, truck))
        markers.push_back({MapMarkerKind::PlayerCar, scene, truck->GetObject().Position()});
}

} // namespace

Markers MapMarkerCollector::CollectForPreview(Ref<ContentCollection> content, Ref<MissionKeeper> activeMission,
                                              bool showCarPosition) {
    // The test must come first, because the content is dereferenced below.
    if (!content)
        return {};
    Markers markers = CollectForMission(*content, activeMission);
    CollectExtras(*content, markers);
    CollectDroppedPackages(content, markers);
    if (showCarPosition)
        CollectPlayerCar(content, markers);
    return markers;
}

Markers MapMarkerCollector::CollectForFastTravel(Ref<ContentCollection> content) {
    if (!content)
        return {};
    Markers markers;
    CollectExtras(*content, markers);
    // The truck is added after this step, which would otherwise remove it.
    std::erase_if(markers, [](const MapMarker& marker) { return marker.Kind != MapMarkerKind::FastTravel; });
    CollectPlayerCar(content, markers);
    return markers;
}

// Empty if there is no truck, no content or no config for the current scene. The height is dropped
// from the result.
std::optional<Vec2> MapMarkerCollector::TryGetPlayerCarMapPosition(Ref<ContentCollection> content) {
    Markers truck;
    CollectPlayerCar(content, truck);
    if (truck.empty())
        return std::nullopt;
    return EditorMapController::WorldToMapPosition(*truck[0].Scene, truck[0].WorldPos);
}

// The truck is taken to be in the current scene; it only has to exist.
Ref<SceneConfig> MapMarkerCollector::ResolvePlayerCarScene(Ref<ContentCollection> content, Ref<PlayerCar> playerCar) {
    return playerCar ? ResolveSceneConfig(content, Scenes::CurrentName()) : nullptr;
}

// The name must match exactly. Entries without a config are passed over, so a later one of the
// same name can still be found.
Ref<SceneConfig> MapMarkerCollector::ResolveSceneConfig(Ref<ContentCollection> content, std::string_view sceneName) {
    if (content)
        for (const SceneData& scene : content->Scenes)
            if (scene.Config && scene.SceneName == sceneName)
                return scene.Config;
    return nullptr;
}

} // namespace game
