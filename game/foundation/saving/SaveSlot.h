// The two save slots that share the preference store, and the store's key for a logical key in a slot.
#pragma once

#include "game/Game.h"
#include "game/foundation/saving/SaveKeyNames.h"

namespace game {

enum class SaveSlotType { FirstPass, Explore };
DESCRIBE_ENUM(SaveSlotType, FirstPass, Explore)

class SaveSlot {
    DESCRIBED(SaveSlot)

    static constexpr std::string_view ActiveSlotKey = "ACTIVE_SAVE_SLOT";
    static constexpr std::string_view ExplorePrefix = "X_";

    // Read from the store each time, so that a switch holds from the very next key on.
    static SaveSlotType Active();
    static bool IsExplore() { return Active() == SaveSlotType::Explore; }
    static void SetActive(SaveSlotType slot);

    static std::string_view GetPrefix(SaveSlotType slot);
    static bool IsShared(std::string_view logicalKey);
    static std::string Key(SaveSlotType slot, std::string_view logicalKey);
    static std::string Key(std::string_view logicalKey) { return Key(Active(), logicalKey); }
    static std::vector<std::string> GetSaveKeys(SaveSlotType slot);
    static std::vector<std::string> GetSlotOnlyKeys(SaveSlotType slot);

    // Flushes the store. Every writer of the save calls it after its group of writes. False, and logged, if the
    // writes are only in memory.
    static bool SavePrefs();
};

} // namespace game
