// Saves the game into the active slot, and puts the truck where the save left it when a scene starts.
// A checkpoint, and the target of a journey to another scene, are texts of the form "scene#point".
#pragma once

#include "game/cargo/PackageData.h"
#include "game/foundation/saving/SaveSlot.h"
#include "game/foundation/saving/SceneStoredData.h"
#include "game/session/points/IPOI.h"

namespace game {

struct SaveSnapshot;

class GameProgressController final : public Component {
    DESCRIBED(GameProgressController)

    // The store's keys in the active slot.
    static std::string DestructiblesKey() { return SaveSlot::Key(SaveKeyNames::Destructibles); }
    static std::string CheckpointKey() { return SaveSlot::Key(SaveKeyNames::Checkpoint); }
    static std::string CargoKey() { return SaveSlot::Key(SaveKeyNames::Cargo); }
    static std::string ProgressionLogicKey() { return SaveSlot::Key(SaveKeyNames::ProgressionLogic); }
    static std::string ShownTutorialsKey() { return SaveSlot::Key(SaveKeyNames::ShownTutorials); }
    static std::string SavedSpotKey() { return SaveSlot::Key(SaveKeyNames::SavedSpot); }
    static std::string SavedCargoKey() { return SaveSlot::Key(SaveKeyNames::SavedCargo); }
    static std::string PlaytimeSecondsKey() { return std::string(SaveKeyNames::PlaytimeSeconds); }
    static std::string StoryModeKey() { return SaveSlot::Key(SaveKeyNames::StoryMode); }
    static std::string GameCompletedKey() { return SaveSlot::Key(SaveKeyNames::GameCompleted); }
    static std::vector<std::string> SaveKeys() { return SaveSlot::GetSaveKeys(SaveSlot::Active()); }

    // The stored texts, empty when absent. Writing one doesn't flush the store.
    static std::string CurrentSaveJson(); // the checkpoint
    static void SetCurrentSaveJson(std::string text);
    static std::string CurrentCargoJson();
    static void SetCurrentCargoJson(std::string text);
    static std::string DestructableEnviroJson();
    static void SetDestructableEnviroJson(std::string text);
    static std::string ShownTutorialsJson();
    static void SetShownTutorialsJson(std::string text);
    static void SetCheckpoint(const std::string& sceneName, const std::string& poi);
    static void SaveCargo(const std::string& cargoJson);
    static std::optional<CargoData> LoadCargo();
    static void SaveEnvironment();
    static SceneStoredData* StoredData(); // null until the scene is set up

    // The checkpoint's scene; empty unless the checkpoint is well formed and the content has that scene.
    static std::string CheckpointScene();
    static bool IsGameCompleted() { return IsSlotGameCompleted(SaveSlot::Active()); }
    static bool IsSlotGameCompleted(SaveSlotType slot);

    // These flush the store.
    static void SaveGame(const std::string& sceneName, const std::string& poi); // everything
    static void SaveAllButTheCheckpoint(); // for what the player decides away from one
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

    static void ResetStatics();
    void OnCreate() override;

private:
    static void SeedExploreSlot(const SaveSnapshot& source);

    void Initialization();
    void TryLoadGame();
    void TryLoadTargetSceneGate();
    bool TryLoadGameFromCheckpoint();
    bool TryFindTargetPOI(std::string_view poiId, std::string_view sceneName, POIType poiType);
    static void MovePlayerToLoadedPoint(const Object& point);
    static void MovePlayerToLoadedPoint(const Vec3& place, const Quat& heading);

    static inline Ref<GameProgressController> s_Instance;
    static inline std::string s_TargetSceneGate;
    static inline bool s_ClearDirtOnTargetSceneGate = false;

    std::vector<Ref<IPOI>> m_POIs;
    std::optional<SceneStoredData> m_SceneStored;
};

} // namespace game
