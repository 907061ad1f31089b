// Reads and writes the loadout record of the active save slot.
#pragma once

#include "game/truck/loadout/PlayerData.h"

namespace game {

class PlayerDataLoader {
public:
    static std::string PlayerConfigKey();

    // Flushes the store.
    static void SaveData(const std::optional<PlayerData>& playerData);
    static std::string GetSerializedData(const std::optional<PlayerData>& playerData);

    // None for an empty text. Of a damaged one, all is kept that can be read, and the truck gets stock parts for the
    // rest. A damaged stored text is about to be written over, so a copy stays under the key with "_DAMAGED" appended.
    static std::optional<PlayerData> LoadData();
    static std::optional<PlayerData> LoadData(std::string_view jsonData);
    static bool IsWhole(std::string_view jsonData);
};

} // namespace game
