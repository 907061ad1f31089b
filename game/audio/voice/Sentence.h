// One sentence of a talk as the voice reads it: its words, where they stand in the text, and what its tags ask for.
//
//   <r=NAME>text</r>   a reaction is heard in place of the text     <t=150>text</t>   the tempo, in per cent
//   <?> and </?>       the word before is a rising, a falling question     <p=250>    a pause, in milliseconds
//
// "<", ">" and what stands between them count as words too.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace game {

class Sentence {
public:
    struct Word {
        std::u32string letters; // small
        size_t start = 0;       // in the text
        bool isRisingQuestion = false, isFallingQuestion = false;

        // For the "<" of a tag.
        std::optional<std::string> reaction;
        std::optional<float> tempo;
        std::optional<float> pause; // s
        bool endsTempo = false;

        bool OpensTag() const { return letters == U"<"; }
    };
    // What is shown when a word's time comes.
    struct Chunk {
        std::u32string text; // without tags
        size_t lastWord;     // that it covers
    };

    static std::vector<std::u32string> Split(std::u32string_view text);

    // With `splitsUnknownCharacters`, each character beyond Latin-1 is a word: for scripts without blanks.
    Sentence(std::u32string text, bool splitsUnknownCharacters);

    const std::u32string& Text() const { return m_Text; }
    const std::vector<Word>& Words() const { return m_Words; }
    // Nothing, and a line in the log, at a tag that doesn't end.
    std::optional<Chunk> ChunkAt(size_t word) const;

private:
    void FindWords(std::u32string_view lowered, bool splitsUnknownCharacters);
    void FindStarts(std::u32string_view lowered);
    void FindTags();
    void ReadTag(size_t word, const std::string& tag);
    size_t NextWord(size_t from, std::u32string_view letters) const; // the count of words if there is none
    size_t StartOf(size_t word) const { return word < m_Words.size() ? m_Words[word].start : m_Text.size(); }
    std::u32string Between(size_t from, size_t to) const { return from < to ? m_Text.substr(from, to - from) : U""; }

    std::u32string m_Text;
    std::vector<Word> m_Words;
};

} // namespace game
