/*
 * Draws out of a snapshot what one slot holds, so that two saves can be compared by content. The
 * loadout and the progress are read separately, and one that can't be read leaves its members at
 * their defaults.
 */
#include "game/session/cloud/SlotContents.h"

#include "game/progression/ProgressionLogic.h"
#include "game/truck/loadout/PlayerDataLoader.h"

namespace game {

SlotContents::SlotContents(const SaveSnapshot& save, SaveSlotType slot)
    : isCompleted(!save.GetValue(slot, SaveKeyNames::GameCompleted).empty()), savedAtTicks(save.GetSavedAtTicks(slot)) {
    const std::string loadout = save.GetValue(slot, SaveKeyNames::PlayerConfig);
    isWhole = PlayerDataLoader::IsWhole(loadout);
    if (const std::optional<PlayerData> data = PlayerDataLoader::LoadData(loadout)) {
        parts = {data->ReadyParts.begin(), data->ReadyParts.end()};
        coins = data->Currency_Coins;
        scrap = data->Currency_Scrap;
    }
    if (auto progress = ProgressionLogic::TryReadProgressSummary(save.GetValue(slot, SaveKeyNames::ProgressionLogic))) {
        // Both entries have to be whole: sound progress can't make up for a damaged loadout.
        isWhole &= progress->isWhole;
        missions = std::move(progress->completedMissions);
        collectibles = std::move(progress->foundCollectibles);
    }
    begunAt = slot == SaveSlotType::FirstPass ? save.begunAt : save.exploreBegunAt;
    for (const auto time : SplitWords(slot == SaveSlotType::FirstPass ? save.goesOnFrom : save.exploreGoesOnFrom))
        goesOnFrom.insert(ParseInteger(time).value_or(0));
}

// The sets are sorted, as std::ranges::includes requires. Equal saves hold all of each other; with
// missions {a, b} against {a, c} neither does, so a false answer doesn't mean that the other side
// is further.
bool SlotContents::HoldsAllOf(const SlotContents& other) const {
    return isCompleted >= other.isCompleted && std::ranges::includes(missions, other.missions) &&
           std::ranges::includes(collectibles, other.collectibles) && std::ranges::includes(parts, other.parts);
}

} // namespace game
