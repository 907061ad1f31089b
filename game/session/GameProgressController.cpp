/*
 * Writes the player's progress into the active slot's keys in Prefs, and deletes it from there.
 * SaveGame has each system put its state into the store, then requests the upload and flushes; the
 * other savers change only their own part. The store and the running systems hold separate copies,
 * so code that deletes keys must also reset what is in memory, or a later save brings the old
 * state back.
 */
#include "game/session/GameProgressController.h"

#include "engine/platform/Prefs.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/SavedCargo.h"
#include "game/devtools/GameState.h"
#include "game/progression/ContentManager.h"
#include "game/progression/achievements/AchievementManager.h"
#include "game/session/StoryMode.h"
#include "game/session/cloud/CloudSaveSync.h"
#include "game/session/cloud/StoryPeakSave.h"
#include "game/truck/parts/CarPartsDatabase.h"
#include "game/ui/tutorials/TutorialManager.h"

namespace game {

DESCRIBE(GameProgressController) {
    BASE(Component);
    STATE(s_TargetSceneGate);
    OPERATION(CurrentSaveJson);
    OPERATION(IsGameCompleted);
    OPERATION(IsExploreAvailable);
    OPERATION(SaveGame);
    OPERATION(MarkGameCompleted);
    OPERATION(ClearSavedPosition);
    OPERATION(ClearProgress);
    OPERATION(SpawnPlayerInPoint);
}

std::optional<CargoData> GameProgressController::LoadCargo() {
    return SavedCargo::Read(CurrentCargoJson());
}

void GameProgressController::SaveEnvironment() {
    // Until a scene has set up its data, the text of the last save stays untouched.
    if (const SceneStoredData* stored = StoredData())
        SetDestructableEnviroJson(stored->ToSerializedString());
}

bool GameProgressController::IsSlotGameCompleted(SaveSlotType slot) {
    // Any text that isn't empty counts as completed, so the flag is taken back by deleting the
    // key, as ClearProgress does, and not by writing another value.
    return !Prefs::GetString(SaveSlot::Key(slot, SaveKeyNames::GameCompleted)).empty();
}

void GameProgressController::SaveGame(const std::string& sceneName, const std::string& poi) {
    SetCheckpoint(sceneName, poi);
    SaveEnvironment();
    GeneralCargoController::SaveCargo();
    if (const Ref<ContentManager> content = ContentManager::ActiveInstance())
        content->SaveProgressionToPrefs();
    if (const Ref<AchievementManager> achievements = AchievementManager::ActiveInstance())
        achievements->SaveToPrefs();
    CloudSaveSync::RequestUpload(); // first, so that the save and its time reach the disk together
    // The result is kept because GameState is told of the save whether or not the flush worked;
    // only the log line depends on it.
    const bool isSaved = SaveSlot::SavePrefs();
    GameState::OnGameSaved();
    if (!isSaved)
        return;
    Log::Info("[PROGRESS] Save Point updated. [Scene_Name#POI = {}]", CurrentSaveJson());
}

bool GameProgressController::SetCheckpointAtTeresa() {
    const Ref<SceneConfig> scene = ContentManager::FindSceneConfigWithPoi(TeresaRestartPoiId);
    if (scene)
        SetCheckpoint(ContentManager::GetSceneName(scene), std::string(TeresaRestartPoiId));
    return bool(scene);
}

void GameProgressController::SaveCollectible(const CollectibleConfig& collectible) {
    if (CurrentSaveJson().empty()) // before the first save, and without one there is nothing to continue
        SetCheckpointAtTeresa();
    const ProgressionLogic& story = *ContentManager::ProgressionLogic();
    // The id is added to the stored text, not to the running story, so that mission progress made
    // since the last save isn't saved along with it.
    Prefs::SetString(ProgressionLogicKey(),
                     story.AddCollectibleTo(Prefs::GetString(ProgressionLogicKey()), collectible.CollectibleId));
    CloudSaveSync::RequestUpload(); // which flushes the store
}

void GameProgressController::MarkGameCompleted() {
    Prefs::SetString(GameCompletedKey(), "1");
    SaveSlot::SavePrefs();
    GameState::OnGameSaved();
    // The flag has to be in the store before this, for the capture takes the save as it is stored.
    StoryPeakSave::CaptureStoredSave();
    CloudSaveSync::RequestUpload();
}

void GameProgressController::ClearSavedPosition() {
    // Both kinds of position go, the checkpoint and the world save point, each with its cargo.
    // Story progress and the environment stay.
    for (const std::string& key : {CheckpointKey(), CargoKey(), SavedSpotKey(), SavedCargoKey()})
        Prefs::Delete(key);
    SaveSlot::SavePrefs();
}

void GameProgressController::ClearProgress() {
    // This and the next step read the store, so they must come before the keys are deleted.
    StoryPeakSave::CaptureStoredSave();
    const bool hadProgress = CloudSaveSync::HasProgress(SaveSnapshot::Capture(), SaveSlot::Active());
    // The keys of the world save point, SavedSpotKey and SavedCargoKey, are left out on purpose:
    // they outlast a new game.
    for (const std::string& key :
         {DestructiblesKey(), CheckpointKey(), CargoKey(), ProgressionLogicKey(),
          SaveSlot::Key(SaveKeyNames::PlayerConfig), ShownTutorialsKey(), StoryModeKey(), GameCompletedKey()})
        Prefs::Delete(key);
    // With the keys gone, the systems drop or reload what they hold in memory. If they ran before
    // the deletion, the reloads would read the old progress again.
    TutorialManager::ResetShownTutorials();
    StoryMode::ReloadFromPrefs();
    ContentManager::ReloadProgressionFromPrefs();
    CarPartsDatabase::ResetRuntimeFlags();
    // Whether there was progress can't be found out here any more, hence the answer taken before
    // the deletion.
    CloudSaveSync::OnLocalProgressCleared(hadProgress);
}

} // namespace game
