// What a player would miss of a saved slot. Two machines' saves are compared by it, for neither clock can be trusted.
#pragma once

#include "game/session/cloud/SaveSnapshot.h"

#include <set>

namespace game {

struct SlotContents {
    SlotContents(const SaveSnapshot& save, SaveSlotType slot);

    bool GoesOnFrom(const SlotContents& other) const { return goesOnFrom.contains(other.savedAtTicks); }
    bool HoldsAllOf(const SlotContents& other) const; // but for the wallet
    bool HasSameWallet(const SlotContents& other) const { return coins == other.coins && scrap == other.scrap; }

    std::set<std::string> missions, collectibles, parts; // completed, found and bought
    bool isCompleted = false;
    int coins = 0, scrap = 0;
    int64_t savedAtTicks = 0;
    std::set<int64_t> goesOnFrom; // the times of the cloud's saves before it, but for very old ones
    std::string begunAt;          // tells a new game from the one before it
    bool isWhole = false;         // nothing of it is damaged or missing
};

} // namespace game
