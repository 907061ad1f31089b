/*
 * Maps language codes to languages and back through one table, searched from the top in both
 * directions. Codes from settings must match an entry as a whole, while system locales first lose
 * their region and have a few special cases settled before they reach the table.
 */
#include "game/foundation/settings/TranslationUtilities.h"

#include "game/Game.h"

namespace game {

namespace {

using enum Language;

// The first code of a language is the one that is written.
constexpr std::pair<std::string_view, Language> k_Codes[] = {{"en", English},
                                                             {"ar", Arabic},
                                                             {"bg", Bulgarian},
                                                             {"cs", Czech},
                                                             {"da", Danish},
                                                             {"de", German},
                                                             {"el", Greek},
                                                             {"es", Spanish},
                                                             {"es-419", Spanish},
                                                             {"fi", Finnish},
                                                             {"fr", French},
                                                             {"hu", Hungarian},
                                                             {"id", Indonesian},
                                                             {"it", Italian},
                                                             {"ja", Japanese},
                                                             {"ko", Korean},
                                                             {"nl", Dutch},
                                                             {"no", Norwegian},
                                                             {"pl", Polish},
                                                             {"pt", Portuguese},
                                                             {"pt-BR", Portuguese},
                                                             {"ro", Romanian},
                                                             {"ru", Russian},
                                                             {"sv", Swedish},
                                                             {"th", Thai},
                                                             {"tr", Turkish},
                                                             {"uk", Ukrainian},
                                                             {"vi", Vietnamese},
                                                             {"vn", Vietnamese},
                                                             {"zh", ChineseSimplified},
                                                             {"zh-CN", ChineseSimplified},
                                                             {"zhtc", ChineseTraditional},
                                                             {"zh-TW", ChineseTraditional}};

} // namespace

Language TranslationUtilities::GetLanguageFromLanguageId(std::string_view code) {
    // No region is cut off here: "pt-BR" is found because it has its own entry, whereas "de-AT"
    // gives Unknown.
    for (const auto& [known, language] : k_Codes)
        if (EqualsIgnoringCase(known, code))
            return language;
    return Unknown;
}

std::string TranslationUtilities::GetLanguageIdFromLanguage(Language language) {
    // The order of the table decides the result, so converting there and back can change a code:
    // "pt-BR" becomes Portuguese and then "pt", and "zh-TW" becomes "zhtc". Chinese and Hindi have
    // no entry and give an empty text.
    for (const auto& [code, known] : k_Codes)
        if (known == language)
            return std::string(code);
    return {};
}

Language TranslationUtilities::GetLanguageFromLocale(std::string_view locale) {
    // Without a separator the whole name is the code; "de_AT" gives "de".
    const std::string_view code = locale.substr(0, locale.find_first_of("_-"));
    // Has to come before the table, which would answer ChineseSimplified for the same text.
    if (locale == "zh")
        return Chinese;
    // Testing the end of the name also accepts a script in between, as in "zh-Hant-TW". Other
    // regions, such as "zh_CN", fall through to the table as "zh" and become ChineseSimplified.
    if (code == "zh" && (locale.ends_with("TW") || locale.ends_with("HK") || locale.ends_with("MO")))
        return ChineseTraditional;
    // The two written forms of Norwegian have codes of their own, which the table lacks; it knows
    // only "no".
    return code == "nb" || code == "nn" ? Norwegian : GetLanguageFromLanguageId(code);
}

} // namespace game
