/*
 * Each edit loads the stored player data, changes the copy and saves it whole; if nothing can be
 * loaded it does nothing. The button's visibility is read through the instance created last.
 */
#include "game/devtools/GarageCheats.h"

#include "game/truck/loadout/PlayerDataLoader.h"

namespace game {

DESCRIBE(GarageCheats) {
    BASE(Component);
    FIELD(m_IsGarageButtonVisible);
    FIELD(m_MoneyValue);
    OPERATION(ClearAllBoughtItems);
    OPERATION(AddMoneyCheat);
}

void GarageCheats::ClearAllBoughtItems() const {
    std::optional<PlayerData> data = PlayerDataLoader::LoadData();
    if (!data)
        return;
    data->UnlockedCarParts.clear();
    data->ReadyParts.clear();
    PlayerDataLoader::SaveData(data);
    Log::Info("All bought and unlock items have been cleared.");
}

void GarageCheats::AddMoneyCheat() const {
    std::optional<PlayerData> data = PlayerDataLoader::LoadData();
    if (!data)
        return;
    // Added in 64 bits and then clamped, as an int could overflow: 2147483647 plus 1 stays
    // 2147483647.
    data->Currency_Coins = int(std::clamp<int64_t>(int64_t(data->Currency_Coins) + m_MoneyValue, INT32_MIN, INT32_MAX));
    PlayerDataLoader::SaveData(data);
}

} // namespace game
