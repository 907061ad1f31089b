// The content check of the texts: every language has every text, can be drawn, and keeps the English one's tags; and
// every key that a source or a content file names is in the table. A doubled key already stops the content build.
#pragma once

#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "game/localisation/TranslationKeyCollection.h"

#include <set>

namespace game {

class TextCheck {
public:
    // Of the cooked table, whose notes say where each row was written. Faults are logged as errors.
    TextCheck(std::string table, const TranslationKeyCollection& glyphs);
    // The game's own table and, where the program stands in its build folder, the files that it was built from.
    static void Run(const TranslationKeyCollection& glyphs);

    void CheckRows() const;
    // In the folders game and content of a project.
    void CheckUses(const Path& project) const;

private:
    void CheckCell(std::string_view where, std::string_view text, std::string_view english) const;
    void CheckCode(std::string_view code, std::string_view file) const;
    void CheckContent(const Json& value, std::string_view field) const;
    bool LooksLikeKey(std::string_view word) const;
    bool BeginsKeys(const std::string& word) const;
    void Require(const SourcePlace& place, std::string_view key) const;

    std::string m_Table;
    const TranslationKeyCollection& m_Glyphs;
    std::set<std::string, std::less<>> m_Keys;
};

} // namespace game
