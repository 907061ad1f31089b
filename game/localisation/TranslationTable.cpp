/*
 * Turns one text of lines and ";" cells into a dictionary for each known language plus one for the
 * data column. Load takes the text from Read and hands it to Parse, which first maps the header's
 * columns to languages and then files each row's cells under the key in its first cell. Find looks
 * in the one language it is given, so falling back to another is up to the caller.
 */
#include "game/localisation/TranslationTable.h"

#include "engine/core/Unicode.h"
#include "engine/platform/Folders.h"
#include "engine/scene/Assets.h"
#include "game/Game.h"
#include "game/foundation/settings/TranslationUtilities.h"

namespace game {

namespace {

constexpr std::string_view k_AssetName = "Translations";
constexpr std::string_view k_ShippedFile = "Data_Dunmoray_Text.csv";
constexpr size_t k_FirstLanguageCell = 3;

// Of two columns of one language the later one counts.
std::map<Language, size_t> LanguageColumns(std::span<const std::string_view> header) {
    // A column whose header names no known language stays out of this map and its cells are never
    // stored, yet every row must still have a cell for it.
    std::map<Language, size_t> columns;
    for (size_t column = k_FirstLanguageCell; column < header.size(); ++column) {
        const Language language = TranslationUtilities::GetLanguageFromLanguageId(header[column]);
        if (language != Language::Unknown)
            columns[language] = column;
        else if (!header[column].empty())
            Log::Warning("Unknown language ID: {}", header[column]);
    }
    return columns;
}

// Cells are split at every ";", even between quotes, so the table writes "=?=" for one inside a
// text. The outer quotes go before the doubled ones are halved: "a=?=b ""c""" becomes a;b "c".
std::string CellText(std::string_view cell) {
    std::string text = TrimWhiteSpace(cell);
    if (text.size() > 1 && text.starts_with('"') && text.ends_with('"'))
        text = text.substr(1, text.size() - 2);
    return ReplaceAll(ReplaceAll(text, "=?=", ";"), "\"\"", "\"");
}

} // namespace

std::string TranslationTable::Read() {
    const Ref<TextAsset> asset = Assets::Load<TextAsset>(k_AssetName);
    return asset ? asset->text : ReadFile(Folders::Shipped() / k_ShippedFile).value_or("");
}

TranslationTable TranslationTable::Load() {
    const std::string text = Read();
    if (text.empty())
        Log::Error("The translation table is missing; texts show as their keys.");
    return Parse(text);
}

TranslationTable TranslationTable::Parse(std::string_view text) {
    TranslationTable table;
    if (text.empty()) {
        table.languagesToDictionaries[Language::English] = {};
        return table;
    }
    // The pairs must go first, or each "\r\n" would turn into two line ends with an empty line
    // between the rows.
    std::string plain = ReplaceAll(ReplaceAll(text, "\r\n", "\n"), "\r", "\n");
    if (plain.ends_with('\n'))
        plain.pop_back();
    const std::vector<std::string_view> lines = Split(plain, "\n");
    const std::vector<std::string_view> header = Split(lines.front(), ";");
    const std::map<Language, size_t> columns = LanguageColumns(header);
    for (const auto& [language, column] : columns)
        table.languagesToDictionaries[language] = {};

    for (const std::string_view line : std::span(lines).subspan(1)) {
        const std::vector<std::string_view> cells = Split(line, ";");
        // Equal counts keep cells[column] below within the row for every language column.
        if (cells.size() != header.size()) {
            Log::Warning("SKIPPING Incorrect number of translations: {}", line);
            continue;
        }
        const std::string key = TrimWhiteSpace(cells[0]);
        if (std::string data = cells.size() > 1 ? TrimWhiteSpace(cells[1]) : ""; !data.empty())
            table.idToData[key] = std::move(data);
        // An empty cell makes no entry, so Find gives null for it, while a cell of mere blanks is
        // stored as an empty text. If a key comes twice, the later row's filled cells win.
        for (const auto& [language, column] : columns)
            if (!cells[column].empty())
                table.languagesToDictionaries[language][key] = CellText(cells[column]);
    }
    return table;
}

const std::string* TranslationTable::Find(Language language, std::string_view key) const {
    const auto dictionary = languagesToDictionaries.find(language);
    if (dictionary == languagesToDictionaries.end())
        return nullptr;
    const auto entry = dictionary->second.find(key);
    return entry == dictionary->second.end() ? nullptr : &entry->second;
}

} // namespace game
