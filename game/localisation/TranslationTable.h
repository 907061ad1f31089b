// The texts of all languages and the data column, by key, as read from one table of cells separated by ";".
#pragma once

#include "game/foundation/settings/Language.h"

#include <map>

namespace game {

struct TranslationTable {
    using Dictionary = std::map<std::string, std::string, std::less<>>;

    // The built-in text "Translations", or else the table that lies with the shipped data.
    static std::string Read();
    static TranslationTable Load();
    static TranslationTable Parse(std::string_view text);

    // Null if that language doesn't have the key itself.
    const std::string* Find(Language language, std::string_view key) const;

    std::map<Language, Dictionary> languagesToDictionaries;
    Dictionary idToData;
};

} // namespace game
