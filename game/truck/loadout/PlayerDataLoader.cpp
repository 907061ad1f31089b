#include "game/truck/loadout/PlayerDataLoader.h"

#include "engine/platform/Prefs.h"
#include "game/foundation/saving/SaveSlot.h"
#include "game/foundation/settings/GameplaySetup.h"

namespace game {

namespace {

// A member that is null counts as missing, and so keeps its default.
Json WithoutNulls(const Json& json) {
    if (!json.IsObject())
        return json;
    Json kept = Json::Object();
    for (const Json& member : json.Members())
        if (!member.IsNull())
            kept.Set(member.Key(), WithoutNulls(member));
    return kept;
}

} // namespace

std::string PlayerDataLoader::PlayerConfigKey() {
    return SaveSlot::Key(SaveKeyNames::PlayerConfig);
}

void PlayerDataLoader::SaveData(const std::optional<PlayerData>& playerData) {
    if (!playerData)
        return Log::Warning("Cannot save - player data is null!");
    const std::string text = GetSerializedData(playerData);
    Prefs::SetString(PlayerConfigKey(), text);
    if (SaveSlot::SavePrefs())
        Log::Info("PlayerData has been saved successfully!: {}", text);
}

std::string PlayerDataLoader::GetSerializedData(const std::optional<PlayerData>& playerData) {
    if (playerData)
        return WriteRecord(*playerData);
    Log::Warning("Cannot serialize - player data is null!");
    return {};
}

std::optional<PlayerData> PlayerDataLoader::LoadData() {
    const std::string text = Prefs::GetString(PlayerConfigKey());
    std::optional<PlayerData> data = LoadData(text);
    if (!data && !text.empty())
        Prefs::SetString(PlayerConfigKey() + "_DAMAGED", text);
    return data;
}

std::optional<PlayerData> PlayerDataLoader::LoadData(std::string_view jsonData) {
    if (jsonData.empty())
        return std::nullopt;
    try {
        const Json json = Json::Parse(jsonData);
        if (!json.IsObject())
            json.Fail("it is no record");
        PlayerData data;
        data.Currency_Coins = Core::GameplaySetup::CurrencyStartingCoins();
        data.Currency_Scrap = Core::GameplaySetup::CurrencyStartingScrap();
        Reading reading;
        FromJson(WithoutNulls(json), data, reading);
        return data;
    } catch (const JsonError& error) {
        Log::Error("[PlayerDataLoader] The stored PlayerData can't be read: {}", error.what());
        return std::nullopt;
    }
}

} // namespace game
