/*
 * Reads and writes four texts of the active slot: checkpoint, cargo, destructibles and shown
 * tutorials. The key is built anew in each call, so a text belongs to the slot that is active at
 * that moment, and a read after a switch gives the other slot's text.
 */
#include "game/foundation/saving/SavedTexts.h"

#include "engine/platform/Prefs.h"

namespace game {

std::string SavedTexts::CurrentSaveJson() {
    return Prefs::GetString(CheckpointKey());
}

void SavedTexts::SetCurrentSaveJson(std::string text) {
    Prefs::SetString(CheckpointKey(), std::move(text));
}

std::string SavedTexts::CurrentCargoJson() {
    return Prefs::GetString(CargoKey());
}

void SavedTexts::SetCurrentCargoJson(std::string text) {
    Prefs::SetString(CargoKey(), std::move(text));
}

std::string SavedTexts::DestructableEnviroJson() {
    return Prefs::GetString(DestructiblesKey());
}

void SavedTexts::SetDestructableEnviroJson(std::string text) {
    Prefs::SetString(DestructiblesKey(), std::move(text));
}

std::string SavedTexts::ShownTutorialsJson() {
    return Prefs::GetString(ShownTutorialsKey());
}

void SavedTexts::SetShownTutorialsJson(std::string text) {
    Prefs::SetString(ShownTutorialsKey(), std::move(text));
}

// Replaces the whole checkpoint, for example with "Town#Gate".
void SavedTexts::SetCheckpoint(const std::string& sceneName, const std::string& poi) {
    SetCurrentSaveJson(sceneName + "#" + poi);
}

// Differs from SetCurrentCargoJson only by the log line.
void SavedTexts::SaveCargo(const std::string& cargoJson) {
    SetCurrentCargoJson(cargoJson);
    Log::Info("[CARGO] Save: {}", cargoJson);
}

} // namespace game
