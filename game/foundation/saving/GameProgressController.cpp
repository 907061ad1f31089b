/*
 * Writes the checkpoint and the cargo under the active slot's keys, and reads the cargo back.
 * SaveGame is the full save: it sets the checkpoint, lets the cargo controller and the content
 * manager add their parts, and flushes the store once at the end.
 */
#include "game/foundation/saving/GameProgressController.h"

#include "engine/platform/Prefs.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/foundation/saving/SaveSlot.h"
#include "game/progression/ContentManager.h"

namespace game {

std::string GameProgressController::ProgressionLogicKey() {
    return SaveSlot::Key(SaveKeyNames::ProgressionLogic);
}

std::string GameProgressController::CurrentSaveJson() {
    return Prefs::GetString(SaveSlot::Key(SaveKeyNames::Checkpoint));
}

void GameProgressController::SaveGame(const std::string& sceneName, const std::string& poi) {
    // Scene "Town" and point "Gate" are stored as "Town#Gate".
    Prefs::SetString(SaveSlot::Key(SaveKeyNames::Checkpoint), sceneName + "#" + poi);
    GeneralCargoController::SaveCargo();
    ContentManager::ActiveInstance()->SaveProgressionToPrefs();
    SaveSlot::SavePrefs();
    Log::Info("[PROGRESS] Save Point updated. [Scene_Name#POI = {}]", CurrentSaveJson());
}

// Doesn't flush, so the caller has to do that after its last write.
void GameProgressController::SaveCargo(const std::string& cargoJson) {
    Prefs::SetString(SaveSlot::Key(SaveKeyNames::Cargo), cargoJson);
    Log::Info("[CARGO] Save: {}", cargoJson);
}

std::optional<CargoData> GameProgressController::LoadCargo() {
    try {
        return ReadRecord<CargoData>(Prefs::GetString(SaveSlot::Key(SaveKeyNames::Cargo)));
    } catch (const JsonError& error) {
        // The unreadable text stays in the store; the caller just gets no cargo.
        Log::Error("[CARGO] The saved cargo can't be read: {}", error.what());
        return std::nullopt;
    }
}

} // namespace game
