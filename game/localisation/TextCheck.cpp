/*
 * Checks the cooked table and the places that name its keys, and logs an error for each fault. The
 * constructor collects the first cell of each row below the header in m_Keys. CheckRows goes
 * through the cells of each language, and CheckUses through sources and content, where the words
 * that have to be keys end in Require. Run does the second part only where there is a project
 * folder. The check keeps a reference to the glyph collection, which must outlive it.
 */
#include "game/localisation/TextCheck.h"

#include "engine/canvas/Font.h"
#include "engine/core/Unicode.h"
#include "engine/platform/Folders.h"
#include "game/localisation/TranslationTable.h"

namespace game {

namespace {

// Cell 0 of a row is its key, and each column from the English one on is a language.
constexpr size_t k_NoteCell = 2;
constexpr size_t k_EnglishCell = 3;
constexpr std::string_view k_KeyLetters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_";

// What stands in these fields, or first in these calls, is a key however it is spelt. The story checks its own records.
constexpr std::string_view k_KeyFields[] = {"TextForMouse",
                                            "TextForGamepad",
                                            "TextForTouch",
                                            "m_TutorialTextId",
                                            "m_VisualName",
                                            "m_MonumentKey",
                                            "NameKey",
                                            "NameID",
                                            "Name_Key",
                                            "Description_Key",
                                            "m_DefaultNameTranslationKey",
                                            "m_UnknownNameTranslationKey"};
constexpr std::string_view k_KeyCalls[] = {"Translate(",  "TranslateTextIncludingEditor(", "LocalText::Of(",
                                           "UpdateKeys(", "ReadyMadeText::Piece(",         "ShowTutorial("};

// Glyph tags, markup and placeholders. They are sorted, for each language has its own order of words.
std::vector<std::string_view> TagsOf(std::string_view text) {
    std::vector<std::string_view> tags;
    for (size_t at = 0; at < text.size(); ++at) {
        const std::string_view rest = text.substr(at);
        // A glyph tag ends before the first character that no key has, so "##BUTTON_A." gives
        // "##BUTTON_A". A "<" or "{" counts only if its closing mark follows.
        if (rest.starts_with("##"))
            tags.push_back(rest.substr(0, rest.find_first_not_of(k_KeyLetters, 2)));
        else if (const size_t end = rest.find(rest[0] == '<' ? '>' : '}');
                 Contains("<{", rest.substr(0, 1)) && end != rest.npos)
            tags.push_back(rest.substr(0, end + 1));
    }
    std::ranges::sort(tags);
    return tags;
}

} // namespace

TextCheck::TextCheck(std::string table, const TranslationKeyCollection& glyphs)
    : m_Table(std::move(table)), m_Glyphs(glyphs) {
    for (const std::string_view row : Split(m_Table, "\n") | std::views::drop(1))
        m_Keys.emplace(row.substr(0, row.find(';')));
}

void TextCheck::Run(const TranslationKeyCollection& glyphs) {
    const TextCheck check(TranslationTable::Read(), glyphs);
    check.CheckRows();
    if (!Folders::Project().empty())
        check.CheckUses(Folders::Project());
}

void TextCheck::CheckRows() const {
    const std::vector<std::string_view> rows = Split(m_Table, "\n");
    const std::vector<std::string_view> header = Split(rows.at(0), ";");
    for (const std::string_view row : rows | std::views::drop(1)) {
        const std::vector<std::string_view> cells = Split(row, ";");
        // English is compared with itself and so passes the comparison of tags, but its letters
        // and glyph tags are checked like the others'. A row with too few cells makes at throw.
        for (size_t column = k_EnglishCell; column < header.size(); ++column)
            CheckCell(Format("{}: {} in {}", cells.at(k_NoteCell), cells[0], header[column]), cells.at(column),
                      cells[k_EnglishCell]);
    }
}

void TextCheck::CheckCell(std::string_view where, std::string_view text, std::string_view english) const {
    if (TrimWhiteSpace(text).empty())
        return Log::Error("{} has no text", where);

    for (const char32_t letter : ToCodePoints(text))
        if (!IsWhiteSpace(letter) && !Font::FallbackFor(letter))
            Log::Error("{} has the letter {} (U+{:X4}), which no font has", where, ToUtf8({&letter, 1}), int(letter));

    const std::vector<std::string_view> tags = TagsOf(text);
    // An empty English cell gets its own error, so it is not held against the other languages as
    // well.
    if (!english.empty() && tags != TagsOf(english))
        return Log::Error("{} has other tags than the English text", where);
    for (const std::string_view tag : tags)
        if (tag.starts_with("##") &&
            std::ranges::count(m_Glyphs.KeysCollection, tag.substr(2), &TranslationCharPair::KeyCode) == 0)
            Log::Error("{} has the tag {}, which is no button's", where, tag);
}

void TextCheck::CheckUses(const Path& project) const {
    for (const char* folder : {"game", "content/data", "content/scenes", "content/templates"}) {
        for (const Path& file : FilesBelow(project / folder)) {
            const std::string name = file.lexically_relative(project);
            if (file.extension() == ".json")
                CheckContent(Json::Parse(ReadFile(file).value(), name), {});
            else if (file.extension() == ".cpp" || file.extension() == ".h")
                CheckCode(ReadFile(file).value(), name);
        }
    }
}

void TextCheck::CheckCode(std::string_view code, std::string_view file) const {
    SourcePlace place{KeepFileName(file)};
    for (const std::string_view line : Split(code, "\n")) {
        ++place.line;
        // Splitting at the quotes leaves the quoted words at the odd indices: Of("A_B") gives Of(,
        // A_B and ). What follows "//" is cut off first, so that comments are not checked.
        const std::vector<std::string_view> pieces = Split(line.substr(0, line.find("//")), "\"");
        for (size_t quoted = 1; quoted + 1 < pieces.size(); quoted += 2) {
            const auto isCalled = [&](std::string_view call) { return pieces[quoted - 1].ends_with(call); };
            // A word that ends in "_" is not a whole key, so it is not looked up.
            const bool isOnlyABeginning = pieces[quoted].ends_with('_');
            if (!isOnlyABeginning && (LooksLikeKey(pieces[quoted]) || std::ranges::any_of(k_KeyCalls, isCalled)))
                Require(place, pieces[quoted]);
        }
    }
}

void TextCheck::CheckContent(const Json& value, std::string_view field) const {
    if (value.IsObject()) {
        for (const Json& member : value.Members())
            CheckContent(member, member.Key());
    } else if (value.IsArray()) {
        // The items keep the field's name, so strings in an array under NameKey are checked as
        // keys.
        for (const Json& item : value.Items())
            CheckContent(item, field);
    } else if (value.IsString()) {
        const std::string& word = value.AsString();
        // In a key field the word must be in the table. Elsewhere it is checked only if it looks
        // like a key and is not merely the beginning of longer ones.
        if (std::ranges::count(k_KeyFields, field) > 0 || (LooksLikeKey(word) && !BeginsKeys(word)))
            Require(value.Source(), word);
    }
}

// Saves, shaders and buttons have names in capitals too; a key is told from them by its first word.
bool TextCheck::LooksLikeKey(std::string_view word) const {
    // With a key MENU_START in the table, MENU_STRAT looks like a key and is reported, while
    // SAVE_SLOT is passed over as long as no key begins with SAVE_.
    const size_t firstEnd = word.find('_');
    return firstEnd != word.npos && word.find_first_not_of(k_KeyLetters) == word.npos &&
           BeginsKeys(std::string(word.substr(0, firstEnd)));
}

// As the id of a talk or a page does.
bool TextCheck::BeginsKeys(const std::string& word) const {
    // The set is sorted, so if a key begins with the word and "_", the first one not below that
    // prefix does.
    const auto next = m_Keys.lower_bound(word + "_");
    return next != m_Keys.end() && next->starts_with(word + "_");
}

void TextCheck::Require(const SourcePlace& place, std::string_view key) const {
    if (!key.empty() && !m_Keys.contains(key))
        Log::Error("{}: there is no text \"{}\"", place, key);
}

} // namespace game
