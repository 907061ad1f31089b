// Saves the game into the active slot, and puts the truck where the save left it when a scene starts.
// A checkpoint, and the target of a journey to another scene, are texts of the form "scene#point".
#pragma once

#include "game/cargo/PackageData.h"
#include "game/foundation/saving/SavedTexts.h"
#include "game/foundation/saving/SceneStoredData.h"
#include "game/session/points/IPOI.h"

namespace game {

class CollectibleConfig;
struct SaveSnapshot;

class GameProgressController final : public Component, public SavedTexts {
    DESCRIBED(GameProgressController)

    static std::optional<CargoData> LoadCargo();
    static void SaveEnvironment();
    static SceneStoredData* StoredData() { return SceneStoredData::Current(); } // null until the scene is set up

    // The checkpoint's scene; empty unless the checkpoint is well formed and the content has that scene.
    static std::string CheckpointScene();
    static bool IsGameCompleted() { return IsSlotGameCompleted(SaveSlot::Active()); }
    static bool IsSlotGameCompleted(SaveSlotType slot);

    // These flush the store.
    static void SaveGame(const std::string& sceneName, const std::string& poi); // everything
    static void SaveCollectible(const CollectibleConfig& collectible);          // into the last save, and nothing else
    static void MarkGameCompleted();
    static void ClearSavedPosition();
    // For a new game. Achievements, play time and the world's save points stay.
    static void ClearProgress();

    // The explore slot: a copy of a completed story, made on first use, in which the player roams.
    static constexpr std::string_view TeresaRestartPoiId = "POI_TERESA_RESTART";
    static bool HasExploreSlot();
    static bool CanSeedExploreSlot();
    static bool IsExploreAvailable() { return HasExploreSlot() || CanSeedExploreSlot(); }
    static bool TryPrepareExploreSlot();
    static void ConvertExploreSlotIfNeeded(); // right after the switch to it

    // Where the next scene puts the truck, in place of the checkpoint.
    static void SetLoadTargetPoint(const std::string& poi, const std::string& sceneName);
    static bool TargetSceneGateExists() { return !s_TargetSceneGate.empty(); }
    static void RequestDirtClearOnTargetSceneGate() { s_ClearDirtOnTargetSceneGate = true; }
    static void ClearTargetSceneGate();

    // The scene's points. They register in the layer POIPreregistration.
    static void RegisterPOI(Ref<IPOI> poi);
    Ref<IPOI> TryFindPOI(std::string_view poiId, POIType poiType) const;

    static void SpawnPlayerInPoint(const Object& point);
    // Metres above the ground at which a truck with these parameters rests on its springs.
    static float CalculateOffset(float weight, float suspension);
    static void PlayArrivalEffect(Ref<Component> component);

    static void ResetStatics() { RunStatic::ResetAllOf<GameProgressController>(); }
    void OnCreate() override;
    void OnDestroy() override;

private:
    static void SeedExploreSlot(const SaveSnapshot& source);
    static void GiveBackScrapOfSavedCargo();
    static bool SetCheckpointAtTeresa(); // false when no scene has that point

    void Initialization();
    void TryLoadGame();
    void TryLoadTargetSceneGate();
    bool TryLoadGameFromCheckpoint();
    bool TryFindTargetPOI(std::string_view poiId, std::string_view sceneName, POIType poiType);
    static void MovePlayerToLoadedPoint(const Object& point);

    static inline Ref<GameProgressController> s_Instance;
    static inline PerRun<std::string, GameProgressController> s_TargetSceneGate;
    static inline PerRun<bool, GameProgressController> s_ClearDirtOnTargetSceneGate = false;

    std::vector<Ref<IPOI>> m_POIs;
};

} // namespace game
