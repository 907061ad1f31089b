/*
 * Turns logical keys into store keys by putting the slot's prefix in front, except for shared
 * keys. The key lists are built with the same Key method as single lookups, so the two can't
 * disagree.
 */
#include "game/foundation/saving/SaveSlot.h"

#include "engine/platform/Prefs.h"

namespace game {

DESCRIBE(SaveSlot) {
    OPERATION(Active);
    OPERATION(SavePrefs);
}

SaveSlotType SaveSlot::Active() {
    // Any number but Explore's reads as FirstPass.
    return Prefs::GetInt(ActiveSlotKey) == int(SaveSlotType::Explore) ? SaveSlotType::Explore : SaveSlotType::FirstPass;
}

void SaveSlot::SetActive(SaveSlotType slot) {
    Prefs::SetIntInPassing(ActiveSlotKey, int(slot)); // the title switches back at every start
    SavePrefs();
}

std::string_view SaveSlot::GetPrefix(SaveSlotType slot) {
    return slot == SaveSlotType::Explore ? ExplorePrefix : "";
}

bool SaveSlot::IsShared(std::string_view logicalKey) {
    return std::ranges::count(SaveKeyNames::SharedKeys, logicalKey) > 0;
}

std::string SaveSlot::Key(SaveSlotType slot, std::string_view logicalKey) {
    // In Explore, "CHECKPOINT_KEY" becomes "X_CHECKPOINT_KEY", while "ACHIEVEMENTS_KEY" stays as
    // it is in both slots.
    return std::string(IsShared(logicalKey) ? "" : GetPrefix(slot)).append(logicalKey);
}

std::vector<std::string> SaveSlot::GetSaveKeys(SaveSlotType slot) {
    std::vector<std::string> keys;
    for (std::string_view logicalKey : SaveKeyNames::AllKeys)
        keys.push_back(Key(slot, logicalKey));
    return keys;
}

std::vector<std::string> SaveSlot::GetSlotOnlyKeys(SaveSlotType slot) {
    std::vector<std::string> keys = GetSaveKeys(slot);
    // These are full store keys, but shared ones carry no prefix and so still match their logical
    // names.
    std::erase_if(keys, IsShared);
    return keys;
}

bool SaveSlot::SavePrefs() {
    return Prefs::Flush();
}

} // namespace game
