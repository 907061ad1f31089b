// Converts between languages and their codes, as the settings and the translation table write them.
#pragma once

#include "game/foundation/settings/Language.h"

namespace game {

class TranslationUtilities {
public:
    // In any letter case; Unknown for an unknown code.
    static Language GetLanguageFromLanguageId(std::string_view code);
    // Empty for a language without a code.
    static std::string GetLanguageIdFromLanguage(Language language);
    // Of a name as the system gives it: "de_AT", "zh_TW", "ja".
    static Language GetLanguageFromLocale(std::string_view locale);
};

} // namespace game
