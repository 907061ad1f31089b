// The half of `GameProgressController` that knows under which keys the store holds the active slot's texts.
#pragma once

#include "game/foundation/saving/SaveSlot.h"

namespace game {

// Has no state of its own. The keys depend on the active slot, so one that is kept across
// SaveSlot::SetActive still points into the slot that was left.
class SavedTexts {
public:
    // "DESTRUCTIBLES_KEY" in FirstPass, "X_DESTRUCTIBLES_KEY" in Explore.
    static std::string DestructiblesKey() { return SaveSlot::Key(SaveKeyNames::Destructibles); }
    static std::string CheckpointKey() { return SaveSlot::Key(SaveKeyNames::Checkpoint); }
    static std::string CargoKey() { return SaveSlot::Key(SaveKeyNames::Cargo); }
    static std::string ProgressionLogicKey() { return SaveSlot::Key(SaveKeyNames::ProgressionLogic); }
    static std::string ShownTutorialsKey() { return SaveSlot::Key(SaveKeyNames::ShownTutorials); }
    static std::string SavedSpotKey() { return SaveSlot::Key(SaveKeyNames::SavedSpot); }
    // Not the entry of CargoKey: this one is "SavedCargo", the other "SAVED_CARGO_KEY", each with
    // the slot's prefix.
    static std::string SavedCargoKey() { return SaveSlot::Key(SaveKeyNames::SavedCargo); }
    // Playtime is shared by both slots, so its logical name is already the store's key and the
    // active slot needn't be looked up.
    static std::string PlaytimeSecondsKey() { return std::string(SaveKeyNames::PlaytimeSeconds); }
    static std::string StoryModeKey() { return SaveSlot::Key(SaveKeyNames::StoryMode); }
    static std::string GameCompletedKey() { return SaveSlot::Key(SaveKeyNames::GameCompleted); }
    // Includes the shared keys, which come without a prefix even in Explore.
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
};

} // namespace game
