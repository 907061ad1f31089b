/*
 * Cuts a talk into sentences, and a sentence into words whose tags are turned into flags and
 * numbers on the words. The constructor runs its steps in a fixed order: FindWords fills the list,
 * then FindStarts locates each word in the text and FindTags reads the markup. ChunkAt later uses
 * both results to tell which piece of the text belongs to a word and where the next piece begins.
 */
#include "game/audio/voice/Sentence.h"

#include "engine/core/Unicode.h"
#include "game/Game.h"
#include "game/audio/voice/Phonetics.h"

namespace game {

namespace {

using Phonetics::IsAmong;

bool EndsSentence(char32_t character) {
    return IsOtherPunctuation(character) && !IsAmong(U"،，、,/'\"…", character);
}

// The length of a tag such as "</r>" at the start of a text; 0 if there is none.
size_t ReactionEndLength(std::u32string_view text) {
    const size_t end = text.starts_with(U'<') ? text.find(U'>') : text.npos;
    return end != text.npos && text[end - 1] == U'r' ? end + 1 : 0;
}

// For "<t=150>" the number starts at 3 and ends before the ">" at 6, which gives 150. Infinity and
// NaN count as no number, so they can't get into a tempo or a pause.
std::optional<float> NumberOf(std::string_view tag) {
    const size_t start = tag.find('=') + 1;
    const std::optional<float> number = ParseFloat(tag.substr(start, tag.find('>') - start));
    return number && std::isfinite(*number) ? number : std::nullopt;
}

} // namespace

std::vector<std::u32string> Sentence::Split(std::u32string_view text) {
    std::vector<std::u32string> sentences;
    size_t start = 0;
    bool isInTag = false;
    for (size_t i = 0; i + 1 < text.size(); ++i) {
        // A "?" inside a tag such as "<?>" must not end the sentence.
        isInTag = text[i] == U'<' || (isInTag && text[i] != U'>');
        // An ellipsis is stepped over whole, or its last dot would end the sentence.
        if (text.substr(i).starts_with(U"...")) {
            // Of a run such as "?!", just the last mark splits, so the run stays with its
            // sentence.
            i += 2;
        } else if (!isInTag && EndsSentence(text[i]) && !EndsSentence(text[i + 1])) {
            // In "<r=x>Hi!</r> Bye" the cut would fall before "</r>"; the tag's 4 characters are
            // added, so the reaction keeps its end.
            i += ReactionEndLength(text.substr(i + 1));
            sentences.emplace_back(text.substr(start, i + 1 - start));
            start = i + 1;
        }
    }
    // The rest has no end mark, or has it as its last character, which the loop doesn't test. An
    // empty text still gives one empty sentence.
    if (start < text.size() || sentences.empty())
        sentences.emplace_back(text.substr(start));
    return sentences;
}

Sentence::Sentence(std::u32string text, bool splitsUnknownCharacters) : m_Text(std::move(text)) {
    std::u32string lowered = m_Text;
    // Letters are replaced one for one, so a position found in `lowered` is valid in m_Text too.
    std::ranges::transform(lowered, lowered.begin(), ToSmallLetter);
    FindWords(lowered, splitsUnknownCharacters);
    FindStarts(lowered);
    FindTags();
}

// "Hi<?>" gives "hi", "<", "?" and ">". Gap characters end a word and belong to none, while "?"
// and "!" stay in the letters.
void Sentence::FindWords(std::u32string_view lowered, bool splitsUnknownCharacters) {
    bool isInWord = false;
    for (const char32_t character : lowered) {
        const bool isGap = IsAmong(U" \t\r\n,;.\"", character);
        const bool standsAlone = IsAmong(U"<>", character) || (splitsUnknownCharacters && character >= 256);
        if (!isGap && (standsAlone || !isInWord))
            m_Words.emplace_back();
        if (!isGap)
            m_Words.back().letters += character;
        isInWord = !isGap && !standsAlone;
    }
}

// Each search starts where the last word ended, so the two words of "no no" get 0 and 3. What
// isn't found takes the current position, which keeps the starts in ascending order.
void Sentence::FindStarts(std::u32string_view lowered) {
    size_t position = 0;
    const auto findFromHere = [&](auto wanted) {
        const size_t found = lowered.find(wanted, position);
        return found == lowered.npos ? position : found;
    };
    for (Word& word : m_Words) {
        std::u32string bare, marks;
        // Marks are searched for apart from the letters. The "/" stays with them, so that "/r" is
        // found as written.
        for (const char32_t character : word.letters)
            (IsOtherPunctuation(character) && !IsAmong(U"\"'/", character) ? marks : bare) += character;
        word.start = findFromHere(std::u32string_view(bare));
        // A word that wasn't found could push the position beyond the text, hence the limit.
        position = std::min(word.start + bare.size(), lowered.size());
        for (const char32_t mark : marks)
            position = findFromHere(mark);
    }
}

void Sentence::FindTags() {
    for (size_t i = 0; i < m_Words.size(); ++i) {
        Word& word = m_Words[i];
        if (word.OpensTag()) {
            // Moves `i` on to the closing ">", so that a "?" within the tag isn't taken for a
            // question; without a ">" it becomes the word count and ends the loop.
            const size_t first = std::exchange(i, NextWord(i, U">"));
            std::u32string tag;
            for (size_t inner = first; inner <= i && inner < m_Words.size(); ++inner)
                tag += m_Words[inner].letters;
            ReadTag(first, ToUtf8(tag));
        } else if (word.letters.find_first_of(U"?؟¿⸮？") != word.letters.npos && !IsAmong(word.letters, U'/')) {
            word.isRisingQuestion = true;
        }
    }
}

// The tests look for parts of the tag, and the first that fits wins: "r=" comes before "t=", so a
// reaction's name may contain the latter.
void Sentence::ReadTag(size_t index, const std::string& tag) {
    Word& word = m_Words[index];
    if (Contains(tag, "/?") || (Contains(tag, "?") && !Contains(tag, "/"))) {
        if (index > 0)
            (Contains(tag, "/") ? m_Words[index - 1].isFallingQuestion : m_Words[index - 1].isRisingQuestion) = true;
    } else if (Contains(tag, "r=")) {
        // The tag was built from lowered words, so the name arrives in small letters and without
        // blanks.
        word.reaction = ReplaceAll(ReplaceAll(ReplaceAll(tag, "r=", ""), "<", ""), ">", "");
    } else if (Contains(tag, "t=")) {
        if (const std::optional<float> percent = NumberOf(tag))
            word.tempo = Clamp(*percent, 1, 200) / 100;
    } else if (Contains(tag, "p=")) {
        if (const std::optional<float> milliseconds = NumberOf(tag))
            word.pause = *milliseconds / 1000;
    } else if (Contains(tag, "/t")) {
        // "</r>" passes silently, because ChunkAt looks for the end of a reaction itself.
        word.endsTempo = true;
    } else if (!Contains(tag, "i=") && !Contains(tag, "/r")) {
        Log::Warning("Phoneme System: Wrong formating or tag doesn't exist '{}'", tag);
    }
}

size_t Sentence::NextWord(size_t from, std::u32string_view letters) const {
    while (from < m_Words.size() && m_Words[from].letters != letters)
        ++from;
    return from;
}

std::optional<Sentence::Chunk> Sentence::ChunkAt(size_t word) const {
    // The first word also takes what stands before it, such as an opening quotation mark.
    const size_t from = word == 0 ? 0 : StartOf(word);
    if (!m_Words[word].OpensTag())
        return Chunk{Between(from, StartOf(word + 1)), word};

    // Trace of "<r=ha>hi</r> you": the opening tag ends at word 2, the reaction adds "hi" and
    // moves on to word 6, and the blank after it follows. The result is "hi " with lastWord 6, so
    // the next chunk starts at "you".
    Chunk chunk{Between(from, StartOf(word)), NextWord(word, U">")};
    if (m_Words[word].reaction && chunk.lastWord < m_Words.size()) {
        const size_t closing = NextWord(chunk.lastWord, U"<");
        if (closing == m_Words.size())
            Log::Warning("Phoneme System: Error, no reaction inner content ending tag.");
        chunk.text += Between(StartOf(chunk.lastWord) + 1, StartOf(closing));
        chunk.lastWord = NextWord(closing, U">");
    }
    if (chunk.lastWord == m_Words.size()) {
        Log::Warning("Phoneme System: Error, no ending tag.");
        return std::nullopt;
    }
    chunk.text += Between(StartOf(chunk.lastWord) + 1, StartOf(chunk.lastWord + 1));
    return chunk;
}

} // namespace game
