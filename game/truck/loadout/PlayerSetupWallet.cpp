// PlayerSetup: earning, paying, buying and unlocking.
#include "game/foundation/GeneralMediator.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/parts/CarPartsDatabase.h"

namespace game {

namespace {

constexpr int64_t k_LargestCount = std::numeric_limits<int32_t>::max();

// A gain that would pass the limit is dropped whole, not cut to fit: with 2147483600 in hand, a
// gain of 100 leaves the count unchanged, while 47 brings it to exactly 2147483647. The sum is
// made in 64 bits so that it can't overflow before the comparison.
void Gain(int& count, int value) {
    if (value > 0 && int64_t(count) + value <= k_LargestCount)
        count += value;
}

bool IsValidCount(int64_t count) {
    return count >= 0 && count <= k_LargestCount;
}

// None unless the part is a skill and the player owns it.
Ref<SkillSetting> FindOwnedSkill(std::string_view partName) {
    const CarPart* part = CarPartsDatabase::GetCarPart(partName);
    return part && part->IsBought() ? CarPart::SettingOf<SkillSetting>(part) : nullptr;
}

} // namespace

// The event is raised even if Gain refused the value, and then carries the unchanged sum.
void PlayerSetup::GainMoney(int value) {
    MutateStoredData([&](PlayerData& data) { Gain(data.Currency_Coins, value); });
    MoneyValueChanged.Raise(MoneyValue());
}

void PlayerSetup::GainScrap(int value) {
    MutateStoredData([&](PlayerData& data) { Gain(data.Currency_Scrap, value); });
    ScrapValueChanged.Raise(ScrapValue());
}

// Without data nothing can be paid, not even a price of zero.
bool PlayerSetup::CanPay(int coins, int scrap) const {
    const std::optional<PlayerData> data = ReadStoredOrCachedData();
    return data && data->Currency_Coins >= coins && data->Currency_Scrap >= scrap;
}

// Events follow the write, so listeners hear of a payment that is already in the data.
bool PlayerSetup::TryPay(int coins, int scrap) {
    if (!CanPay(coins, scrap))
        return false;
    NotifyPaid(MutateStoredData([&](PlayerData& data) { Pay(data, coins, scrap); }), coins, scrap);
    return true;
}

// Doesn't check the funds; callers ask CanPay first, or the wallet could go below zero.
void PlayerSetup::Pay(PlayerData& playerData, int coins, int scrap) {
    playerData.Currency_Coins -= coins;
    playerData.Currency_Scrap -= scrap;
}

// Raises an event just for the currency that was spent.
void PlayerSetup::NotifyPaid(const PlayerData& playerData, int coins, int scrap) const {
    if (coins > 0)
        MoneyValueChanged.Raise(playerData.Currency_Coins);
    if (scrap > 0)
        ScrapValueChanged.Raise(playerData.Currency_Scrap);
}

// A positive delta buys scrap for coins, a negative one sells it. Were a scrap worth 10 coins, -2
// would take 2 scrap and add 20 coins. Both results must lie between 0 and the int limit, and the
// 64-bit sums keep the test itself from overflowing.
bool PlayerSetup::CanExchangeScrap(int scrapDelta) const {
    const std::optional<PlayerData> data = ReadStoredOrCachedData();
    return scrapDelta != 0 && data && IsValidCount(data->Currency_Scrap + int64_t(scrapDelta)) &&
           IsValidCount(data->Currency_Coins - int64_t(scrapDelta) * k_CoinsPerScrap);
}

bool PlayerSetup::TryExchangeScrap(int scrapDelta) {
    if (!CanExchangeScrap(scrapDelta))
        return false;
    const PlayerData after = MutateStoredData([&](PlayerData& data) {
        data.Currency_Scrap += scrapDelta;
        // The cast back to int loses nothing, since CanExchangeScrap has checked the range.
        data.Currency_Coins = int(data.Currency_Coins - int64_t(scrapDelta) * k_CoinsPerScrap);
    });
    MoneyValueChanged.Raise(after.Currency_Coins);
    ScrapValueChanged.Raise(after.Currency_Scrap);
    return true;
}

bool PlayerSetup::TryBuyCarPart(const CarPart& carPart) {
    const int coins = carPart.Price(), scrap = carPart.ScrapPrice();
    if (!CanPay(coins, scrap))
        return false;
    // In one write, so that the price is never gone without the part.
    const PlayerData after = MutateStoredData([&](PlayerData& data) {
        Pay(data, coins, scrap);
        data.BuyCarPart(carPart.Name());
    });
    // Uses the record returned by the write, so the events carry the sums after the purchase. The
    // database learns of the purchase before the mediator announces it.
    NotifyPaid(after, coins, scrap);
    CarPartsDatabase::SetBoughtParts({carPart.Name()});
    GeneralMediator::UpdateCarPartBought(carPart.Name());
    return true;
}

// Returns false, and changes nothing, if the part was unlocked before. Otherwise the skill may be
// put on at once: a predefined one in its own place, another in a free slot.
bool PlayerSetup::UnlockCarPart(const std::string& carPartName, bool notifyUnlocked) {
    const std::optional<PlayerData> before = ReadStoredOrCachedData();
    if (before && std::ranges::count(before->UnlockedCarParts, carPartName) > 0)
        return false;

    CarPartsDatabase::UnlockParts({carPartName});
    const SkillType predefined = TryEquipPredefinedSkill(carPartName);
    const std::optional<SkillSlot> slot = TryAutoEquipSlotSkill(carPartName, before);
    // The unlock and the equipping go into one write. It has to precede ApplyConfiguration, which
    // fits the parts by the names in the player data.
    MutateStoredData([&](PlayerData& data) {
        data.UnlockCarPart(carPartName);
        if (predefined == SkillType::Lights)
            data.UpdateLights(carPartName);
        if (predefined == SkillType::Horn)
            data.UpdateHorn(carPartName);
        if (slot)
            data.UpdateSkill(*slot, carPartName);
    });

    // Rebuilding the truck is needed only if something was equipped.
    if (predefined != SkillType::None || slot) {
        ApplyConfiguration();
        GeneralMediator::UpdatePlayerSetup(this);
    }
    if (notifyUnlocked)
        GeneralMediator::UpdateCarPartUnlocked(carPartName);
    return true;
}

// Changes Configuration alone; UnlockCarPart writes the name to the record. A predefined skill
// other than Lights is treated as a horn. None means that nothing was equipped.
SkillType PlayerSetup::TryEquipPredefinedSkill(std::string_view carPartName) {
    const Ref<SkillSetting> skill = FindOwnedSkill(carPartName);
    if (!skill || !skill->IsPredefinedSkill())
        return SkillType::None;
    if (skill->GrantedSkill == SkillType::Lights)
        Configuration.ApplyLights(skill);
    else
        Configuration.ApplyHorn(skill);
    return skill->GrantedSkill;
}

// Picks the first empty slot in the order of k_SkillSlots, and gives up if all are taken, so no
// chosen skill is pushed out. currentData is the record from before the unlock.
std::optional<SkillSlot> PlayerSetup::TryAutoEquipSlotSkill(std::string_view carPartName,
                                                            const std::optional<PlayerData>& currentData) {
    const Ref<SkillSetting> skill = FindOwnedSkill(carPartName);
    if (!skill || skill->IsPredefinedSkill() || !skill->AutoEquipOnUnlock)
        return std::nullopt;
    if (!currentData || currentData->Skills.IsInSlot(carPartName))
        return std::nullopt;
    for (const SkillSlot slot : k_SkillSlots) {
        if (currentData->Skills.GetSkillName(slot).empty()) {
            Configuration.ApplySkill(slot, skill);
            return slot;
        }
    }
    return std::nullopt;
}

} // namespace game
