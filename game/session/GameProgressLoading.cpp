// GameProgressController: the scene's points, and where the truck starts.
#include "game/cargo/CargoController.h"
#include "game/foundation/startup/GameInitializer.h"
#include "game/session/GameProgressController.h"
#include "game/session/QuorinSceneManager.h"
#include "game/session/cloud/CloudSaveSync.h"
#include "game/session/points/InitialCarSpawnPoint.h"
#include "game/session/points/OnScenePOI.h"
#include "game/session/points/PoiArrivalEffect.h"
#include "game/session/replay/SessionPlayer.h"
#include "game/truck/CarTeleporter.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/dirt/UVDecalPainter.h"

namespace game {

namespace {

struct ScenePoint {
    std::string scene, point;
};

// Exactly one "#" is accepted: "Valley#Gate" gives scene "Valley" and point "Gate", while "Valley"
// and "A#B#C" give nothing. Scene names and point ids therefore can't contain that sign.
std::optional<ScenePoint> ParseScenePoint(std::string_view text) {
    const std::vector<std::string_view> parts = Split(text, "#");
    if (parts.size() != 2)
        return std::nullopt;
    return ScenePoint{std::string(parts[0]), std::string(parts[1])};
}

// A checkpoint in a scene that isn't registered reads as none, so callers needn't check the scene
// before they open it.
std::optional<ScenePoint> ReadCheckpoint() {
    const std::optional<ScenePoint> checkpoint = ParseScenePoint(GameProgressController::CurrentSaveJson());
    const bool isKnown =
        checkpoint && QuorinSceneManager::GetSceneID(checkpoint->scene) != QuorinSceneManager::k_UnregisteredId;
    return isKnown ? checkpoint : std::nullopt;
}

} // namespace

void GameProgressController::OnCreate() {
    s_Instance = this;
    // Loading is left to this layer instead of being done here, since TryLoadGame searches m_POIs
    // and the scene's points must have registered by then.
    Core::GameInitializer::Register(Core::InitLayer::GameProgress, {this, &GameProgressController::Initialization});
}

void GameProgressController::Initialization() {
    TryLoadGame();
    // Comes after TryLoadGame, which may switch the slot; the text read here has to be that of the
    // slot then active.
    SceneStoredData::SetCurrent(SceneStoredData(DestructableEnviroJson()));
}

void GameProgressController::OnDestroy() {
    // If another controller has already taken over as the instance, the current data belongs to it
    // and must stay.
    if (s_Instance == this)
        SceneStoredData::SetCurrent(std::nullopt);
}

std::string GameProgressController::CheckpointScene() {
    return ReadCheckpoint().value_or(ScenePoint{}).scene;
}

void GameProgressController::SetLoadTargetPoint(const std::string& poi, const std::string& sceneName) {
    // The scene is written first, although it is the second parameter, because ParseScenePoint
    // reads the text in that order.
    s_TargetSceneGate = sceneName + "#" + poi;
}

void GameProgressController::ClearTargetSceneGate() {
    s_TargetSceneGate.clear();
    s_ClearDirtOnTargetSceneGate = false;
}

void GameProgressController::RegisterPOI(Ref<IPOI> poi) {
    if (s_Instance)
        s_Instance->m_POIs.push_back(poi);
}

// The type must match as well as the id, so a gate and a default point may share one id. Among
// equal points the first registered wins.
Ref<IPOI> GameProgressController::TryFindPOI(std::string_view poiId, POIType poiType) const {
    for (const Ref<IPOI>& poi : m_POIs)
        if (poi && poi->PointType() == poiType && poi->ID() == poiId)
            return poi;
    return nullptr;
}

// Picks the start in a fixed order: a pending journey, then the checkpoint, then the scene's
// initial spawn point. The main menu places no truck; it drops the journey and goes back to the
// first-pass slot.
void GameProgressController::TryLoadGame() {
    if (QuorinSceneManager::IsCurrentSceneMainMenu()) {
        ClearTargetSceneGate();
        CloudSaveSync::SwitchSlot(SaveSlotType::FirstPass);
        return;
    }

    // A journey keeps the truck's dirt unless a clear was requested, while the two other starts
    // always clear it.
    if (TargetSceneGateExists()) {
        Log::Info("[PROGRESS] Load Game from Scene Gate");
        TryLoadTargetSceneGate();
    } else if (TryLoadGameFromCheckpoint()) {
        Log::Info("[PROGRESS] Load Game from Checkpoint");
        UVDecalPainter::RequestClear();
    } else {
        Log::Info("[PROGRESS] Load Game without Progress");
        UVDecalPainter::RequestClear();
        if (const Ref<InitialCarSpawnPoint> start = InitialCarSpawnPoint::ActiveInstance())
            MovePlayerToLoadedPoint(start->GetObject());
    }
    // Comes after every way of placing the truck, so that the cargo is loaded where the truck now
    // stands.
    if (const Ref<CargoController> cargo = CargoController::PlayerCargo())
        cargo->LoadCargo();
}

void GameProgressController::TryLoadTargetSceneGate() {
    const ScenePoint target = ParseScenePoint(s_TargetSceneGate).value_or(ScenePoint{});
    const bool isHere = target.scene == QuorinSceneManager::CurrentSceneName;
    // The target then waits for its scene.
    if (!isHere && (Autoplay::SessionPlayer::IsPlaying() || QuorinSceneManager::OpenScene(target.scene)))
        return;

    // A gate is preferred; if it is missing or has no spawn point, a default point with the same
    // id takes its place.
    Ref<IPOI> arrival = TryFindPOI(target.point, POIType::SceneGate);
    if (!arrival || !arrival->SpawnPoint())
        arrival = TryFindPOI(target.point, POIType::Default);
    // The scene is checked again because a failed OpenScene also leads here, and a point of this
    // scene that happens to have the same id must not be used.
    if (isHere && arrival && arrival->SpawnPoint()) {
        if (s_ClearDirtOnTargetSceneGate)
            UVDecalPainter::RequestClear();
        MovePlayerToLoadedPoint(*arrival->SpawnPoint());
        // Only default points play an effect here; coming through a gate is silent, unlike a load
        // from a checkpoint.
        if (arrival->PointType() == POIType::Default)
            PlayArrivalEffect(arrival.As<Component>());
    } else {
        Log::Error("[PROGRESS] Scene gate target POI not found [Scene_Name#POI = {}] - clearing transfer",
                   s_TargetSceneGate);
    }
    // Done after failure too, or the same target would be tried again in each scene that follows.
    ClearTargetSceneGate();
}

bool GameProgressController::TryLoadGameFromCheckpoint() {
    const std::optional<ScenePoint> checkpoint = ReadCheckpoint();
    if (!checkpoint)
        return false;
    // Even when the right scene is being opened the answer is false, since the truck hasn't been
    // placed. TryLoadGame then uses this scene's initial spawn point in the meantime. During a
    // session playback no scene is opened.
    if (checkpoint->scene != QuorinSceneManager::CurrentSceneName) {
        if (!Autoplay::SessionPlayer::IsPlaying())
            QuorinSceneManager::OpenScene(checkpoint->scene);
        return false;
    }
    // The order is the reverse of a journey's: default points come before gates.
    return TryFindTargetPOI(checkpoint->point, checkpoint->scene, POIType::Default) ||
           TryFindTargetPOI(checkpoint->point, checkpoint->scene, POIType::SceneGate);
}

bool GameProgressController::TryFindTargetPOI(std::string_view poiId, std::string_view sceneName, POIType poiType) {
    const Ref<IPOI> poi = TryFindPOI(poiId, poiType);
    if (!poi || !poi->SpawnPoint())
        return false;
    Log::Info("[SPAWN] - [Type = {} -> Spawned Successfully] - [Target Scene = {}] - [Target ID = {}]", poiType,
              sceneName, poiId);
    MovePlayerToLoadedPoint(*poi->SpawnPoint());
    PlayArrivalEffect(poi.As<Component>());
    return true;
}

void GameProgressController::SpawnPlayerInPoint(const Object& point) {
    if (s_Instance)
        MovePlayerToLoadedPoint(point);
}

void GameProgressController::MovePlayerToLoadedPoint(const Object& point) {
    if (const Ref<PlayerCar> truck = PlayerCar::ActiveInstance()) {
        // The point marks the ground, so the truck is raised by its ride height before it is put
        // there.
        const Vec3 position = point.Position() + CarTeleporter::RideHeightLift(*truck);
        CarTeleporter::WarpCamera(truck->RepositionOnSave(position, point.Rotation()));
    }
}

// A fit to measured ride heights.
float GameProgressController::CalculateOffset(float weight, float suspension) {
    // The product term makes weight count for more as suspension grows. With both at 1 the sum is
    // 0.034 - 0.0081 + 0.3067 - 0.1079 - 0.1572, about 0.068 m; with no weight it would be about
    // 0.184 m. The result isn't clamped, and small suspension values make it negative.
    return 0.034f - 0.00805882f * weight + 0.30673528f * suspension - 0.10794118f * weight * suspension - 0.15721765f;
}

void GameProgressController::PlayArrivalEffect(Ref<Component> component) {
    if (!component)
        return;
    // The two effects are independent: one is a separate component found through the point, the
    // other belongs to the point itself, and both may play.
    if (const Ref<PoiArrivalEffect> effect = component->Get<PoiArrivalEffect>())
        effect->Play();
    if (const Ref<OnScenePOI> point = component.As<OnScenePOI>())
        point->PlayFastTravelArrival();
}

} // namespace game
