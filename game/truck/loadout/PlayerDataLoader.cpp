/*
 * Keeps the player's loadout as JSON text in the prefs store, under the key of the save slot.
 * Saving writes the record to text, stores it and flushes the store. Loading first tries a strict
 * parse; when that throws a JsonError, the text is searched member by member for what is still
 * legible, and stock parts go into the categories left empty. Both ways end in the same step,
 * which lays the values found over the starting currency.
 */
#include "game/truck/loadout/PlayerDataLoader.h"

#include "engine/platform/Prefs.h"
#include "game/foundation/saving/SaveSlot.h"
#include "game/foundation/settings/GameplaySetup.h"
#include "game/truck/parts/CarPartsDatabase.h"

namespace game {

namespace {

// What is null counts as missing; a member so keeps its default.
Json WithoutNulls(const Json& json) {
    if (json.IsArray()) {
        std::vector<Json> kept(json.Items().begin(), json.Items().end());
        // Later items move up: ["a", null, "b"] becomes ["a", "b"].
        std::erase_if(kept, [](const Json& item) { return item.IsNull(); });
        return Json::Array(std::move(kept));
    }
    if (!json.IsObject())
        return json;
    Json kept = Json::Object();
    for (const Json& member : json.Members())
        if (!member.IsNull())
            kept.Set(member.Key(), WithoutNulls(member));
    return kept;
}

// The texts between quotes. One that breaks off is none.
std::vector<std::string> QuotedTexts(std::string_view text) {
    std::vector<std::string> found;
    const auto pieces = Split(text, "\"");
    // Quoted texts land at the odd indexes. From "a","b with its last quote lost come four pieces:
    // empty, a, comma, b. Index 1 passes, but 3 + 1 is not below 4, so b is dropped.
    for (size_t index = 1; index + 1 < pieces.size(); index += 2)
        found.emplace_back(pieces[index]);
    return found;
}

// What can still be found of the model's members in a text that may be broken anywhere.
Json Salvage(std::string_view text, const Json& model) {
    // Each name is searched for in the whole text, not within its parent, so broken braces do no
    // harm. The first hit counts, hence a name must stand for one member of the model, nested ones
    // included.
    Json found = Json::Object();
    for (const Json& member : model.Members()) {
        if (member.IsObject()) {
            found.Set(member.Key(), Salvage(text, member));
            continue;
        }
        const std::string key = Format("\"{}\":", member.Key());
        const size_t start = text.find(key);
        if (start == std::string_view::npos)
            continue;
        const std::string_view rest = text.substr(start + key.size());
        // If the text breaks off before an end mark, npos makes substr take all that is left.
        const std::string_view value = Trim(rest.substr(0, rest.find_first_of(member.IsArray() ? "]" : ",}")));
        const std::vector<std::string> texts = QuotedTexts(value);
        // A value of another kind than the model's member is passed over, as is a number beyond
        // int. An array cut off after ["a","b still yields a.
        if (member.IsArray())
            found.Set(member.Key(), value.starts_with('[') ? Json::Array({texts.begin(), texts.end()}) : member);
        else if (member.IsString() && value.starts_with('"') && !texts.empty())
            found.Set(member.Key(), texts[0]);
        else if (const auto number = ParseInteger(value); number && std::in_range<int>(*number) && !member.IsString())
            found.Set(member.Key(), *number);
    }
    return found;
}

PlayerData ReadOver(const Json& json) {
    PlayerData data;
    // Set before reading, so a record without a wallet gets the starting sums and not zero.
    data.Currency_Coins = Core::GameplaySetup::CurrencyStartingCoins();
    data.Currency_Scrap = Core::GameplaySetup::CurrencyStartingScrap();
    Reading reading;
    FromJson(json, data, reading);
    return data;
}

PlayerData ReadWhole(std::string_view text) {
    const Json json = Json::Parse(text);
    if (!json.IsObject())
        json.Fail("it is no record");
    return ReadOver(WithoutNulls(json));
}

// A category without a default part in the database stays empty.
void FitStockPartsForLostOnes(PlayerData& data) {
    for (const CarPartType category : k_SinglePartCategories)
        if (const CarPart* stock = CarPartsDatabase::GetDefaultCarPart(category);
            stock && data.GetPartName(category).empty())
            data.UpdatePart(category, stock->Name());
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
    if (!text.empty() && !IsWhole(text)) {
        Log::Error("[PlayerDataLoader] The stored PlayerData can't be read whole: {}", text);
        Prefs::SetString(PlayerConfigKey() + "_DAMAGED", text);
    }
    return LoadData(text);
}

std::optional<PlayerData> PlayerDataLoader::LoadData(std::string_view jsonData) {
    if (jsonData.empty())
        return std::nullopt;
    try {
        return ReadWhole(jsonData);
    } catch (const JsonError&) {
        // A default record serves as the model: it supplies the names to look for and the kind of
        // each value.
        PlayerData data = ReadOver(Salvage(jsonData, ToJson(PlayerData())));
        FitStockPartsForLostOnes(data);
        return data;
    }
}

// Does the full strict read and drops the result, so it agrees with LoadData on which texts need
// salvaging.
bool PlayerDataLoader::IsWhole(std::string_view jsonData) {
    try {
        ReadWhole(jsonData);
        return true;
    } catch (const JsonError&) {
        return false;
    }
}

} // namespace game
